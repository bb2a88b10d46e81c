export { CameraDebugger } from './CameraDebugger';
