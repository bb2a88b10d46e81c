export * from './actions';
export {
  RoomSchemaVisibilityOptimisticActions,
  RoomSchemaVisibilityOptimisticOperations,
  RoomSchemaVisibilityOptimisticSelector,
} from './optimisticBundle';
export * from './selectors';
export * as RoomSchemaVisibilitySelectors from './selectors';
export { roomSchemaVisibilityReducers } from './state';
export type * from './types';
export { roomSchemaVisibilitySagas } from './workflows';
