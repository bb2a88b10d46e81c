export { CameraButton } from './CameraButton';
export { MoreButton } from './MoreButton';
export { useOpenCamera } from './useSendingActions';
