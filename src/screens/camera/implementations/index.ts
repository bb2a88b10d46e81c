export type * from './types';
export { useCameraImplementation } from './useCameraImplementation';
export { usePinchZoom } from './usePinchZoom';
export { withCameraImplementation } from './withCameraImplementation';
