export * from './actions';
export * as actions from './actions';
export { MapOverlayOptimisticActions, MapOverlayOptimisticOperations } from './optimisticBundle';
export * as selectors from './selectors';
export * as MapOverlaySelectors from './selectors';
export { mapOverlayReducers } from './state';
export type * from './types';
export { mapOverlaySagas } from './workflows';
