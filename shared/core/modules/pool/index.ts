export * from './actions';
export { rainbowColors } from './colors';
export { createWorkspace } from './createWorkspace';
export * from './selectors';
export { poolReducers } from './state';
export * from './types';
export { poolSagas } from './workflows';
export { CREATE_POOL_FROM_POOL_FAKE_LOADING_MS, CREATE_POOL_FROM_POOL_LOADER_ID } from './workflows/creation';
