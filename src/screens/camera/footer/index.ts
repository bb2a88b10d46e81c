export { CameraLayoutFooter } from './CameraLayoutFooter';
export { AudioRecordingPermissionIndicator, LocationPermissionIndicator } from './permissionIndicators';
export { RecordingTimer } from './RecordingTimer';
