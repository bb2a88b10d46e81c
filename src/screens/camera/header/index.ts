export { CameraLayoutHeader } from './CameraLayoutHeader';
export { CameraLayoutHeaderButton } from './CameraLayoutHeaderButton';
export { HEADER_HEIGHT } from './geometry';
