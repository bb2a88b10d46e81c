export * from './actions';
export * as MiniMediaSelectors from './selectors';
export { miniMediaReducers, photoTabSlice } from './state';
export type * from './types';
export { miniMediaSagas } from './workflows';
