export * from './actions';
export * from './selectors';
export { DEFAULT_ROOM_FILTERS, filterReducers, initialFilterState } from './state';
export * from './types';
export { filterSagas } from './workflows';
