export { useCameraFormat, withCameraDevice } from './cameraDevices';
export { cycleAspectRatio, cycleCameraPosition, cycleFlashMode, getIconFromFlashMode } from './cycles';
export type * from './types';
export { useListenAppFocused, useShouldActivateCamera } from './useShouldActivateCamera';
