export { uploadSagas } from './preparation';
export { uploadReducers } from './state';
export type * from './types';
