export { cycleAspectRatio, cycleCameraPosition, cycleFlashMode, getIconFromFlashMode } from './cycles';
export type * from './types';
