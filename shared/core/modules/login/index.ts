export * from './selectors';
export { LoginActions, LoginSlice, loginReducer } from './state';
export type * from './types';
