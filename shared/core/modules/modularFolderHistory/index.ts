export * from './actions';
export { normalizeModularFolderHistoryEntries } from './normalisation';
export { firestoreSubscribeToMoldularFolderHistory } from './queries';
export { modularFolderHistoryReducers } from './state';
export type * from './types';
export { modularFolderHistorySagas } from './workflows';
