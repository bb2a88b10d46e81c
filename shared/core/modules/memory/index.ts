export * from './actions';
export * from './cameraPreferences';
export * from './selectors';
export { memoryMigrations, memoryReducers } from './state';
export type * from './types';
export { memorySagas } from './workflows';
