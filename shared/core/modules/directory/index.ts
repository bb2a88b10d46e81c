export * as actions from './actions';
export { DirectoryActions } from './actions';
export { useSubscribeToDirectories } from './hooks';
export * as selectors from './selectors';
export * as DirectorySelectors from './selectors';
export { directoryReducers } from './state';
export type * from './types';
export { directorySagas } from './workflows';
