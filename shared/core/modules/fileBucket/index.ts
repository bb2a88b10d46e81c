export * from './actions';
export * from './selectors';
export { fileBucketReducers } from './state';
export type * from './types';
export { fileBucketSagas } from './workflows';
