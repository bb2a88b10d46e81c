export { RotateWithDevice } from './RotateWithDevice';
export type * from './types';
export { useCameraOrientationFromDeviceOrientation, useDeviceOrientationFromSensors } from './useCameraOrientation';
