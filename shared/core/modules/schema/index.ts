export * from './actions';
export { OfflineSchemaActions, OfflineSchemaSelectors, OfflineSchemaStateActions } from './offlineBundle';
export * from './selectors';
export { schemaReducers } from './state';
export type * from './types';
export { schemaSagas } from './workflows';
