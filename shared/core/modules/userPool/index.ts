export * from './actions';
export * from './selectors';
export { userPoolReducers } from './state';
export type * from './types';
export { userPoolSagas } from './workflows';
