export { NeedCameraPermission } from './NeedCameraPermission';
export { useRequestCameraPermissions } from './useRequestCameraPermissions';
export { useWatchGeolocationWithinCamera } from './useWatchGeolocationWithinCamera';
