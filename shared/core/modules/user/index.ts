export * from './actions';
export * from './selectors';
export { userReducers } from './state';
export type * from './types';
export { userSagas, waitForCurrentUserPools } from './workflows';
