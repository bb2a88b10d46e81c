export * from './actions';
export * from './selectors';
export { permissionRequestStrategyReducers } from './state';
export type * from './types';
export { permissionRequestStrategySagas } from './workflows';
