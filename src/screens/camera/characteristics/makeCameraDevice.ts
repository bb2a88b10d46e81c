import type { CameraDevice } from 'platform/camera';
import type { CameraPosition } from 'shared/core/modules/memory';

/** A lens for tests, as phones have it. */
export const makeCameraDevice = (position: CameraPosition, changes: Partial<CameraDevice> = {}): CameraDevice => ({
  id: position,
  name: position,
  position,
  formats: [
    { photoWidth: 4032, photoHeight: 3024 },
    { photoWidth: 3840, photoHeight: 2160 },
  ],
  minZoom: 0.5,
  maxZoom: 8,
  neutralZoom: 1,
  hasFlash: position === 'back',
  supportsFocus: true,
  ...changes,
});
