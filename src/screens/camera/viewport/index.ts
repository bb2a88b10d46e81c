export { CameraWithBounds } from './CameraWithBounds';
export type * from './types';
export { withAspectRatioLabel, withCameraPosition } from './withCameraSelection';
