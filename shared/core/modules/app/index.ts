export * from './actions';
export * from './selectors';
export { appReducers } from './state';
export type * from './types';
