/*
 * Ties the Camera route to its screen and to the parameters the route takes.
 */
import type { ScreenRecords } from 'src/navigation';
import { CameraScreen } from './CameraScreen';
import type { CameraParams } from './state';

export type { CameraParams };

export type CameraRoutes = { Camera: CameraParams };
export const cameraScreens: ScreenRecords<CameraRoutes> = { Camera: CameraScreen };
