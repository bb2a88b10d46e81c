export * from './actions';
export * from './selectors';
export { alertReducers } from './state';
export type * from './types';
