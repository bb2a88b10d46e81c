export { CameraLayout } from './CameraLayout';
