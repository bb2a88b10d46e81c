export * from './actions';
export { discardFile } from './discardFile';
export * from './selectors';
export { fileBucketReducers } from './state';
export type * from './types';
export { fileBucketSagas, getKeptId, getStagedClaim } from './workflows';
