export * from './actions';
export * as MiniMediaSelectors from './selectors';
export { miniMediaReducers, PhotoTabSelectors, PhotoTabSlice } from './state';
export type * from './types';
export { miniMediaSagas } from './workflows';
