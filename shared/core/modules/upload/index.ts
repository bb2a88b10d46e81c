export { uploadSagas } from './preparation';
export { selectIsPreparing, selectSentPaths } from './selectors';
export { UPLOAD_STORAGE_KEY, uploadReducers } from './state';
export type * from './types';
