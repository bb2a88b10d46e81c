export * from './actions';
export * from './selectors';
export * as LoaderSelectors from './selectors';
export { loaderReducers } from './state';
export * from './types';
export * from './utils';
