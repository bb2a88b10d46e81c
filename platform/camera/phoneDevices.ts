/*
 * Tells the app which cameras the phone has, through one factory that `find` creates. Until `find`
 * has resolved, the list is empty and no camera can be chosen or looked up. Descriptions are kept
 * by camera id until the phone reports a change, which empties them before the listeners are told,
 * so that these read fresh ones.
 */
import {
  type CameraDeviceFactory,
  getCameraDevice,
  type CameraDevice as PhoneCamera,
  VisionCamera,
} from 'react-native-vision-camera';
import { createListeners } from '../internal/listeners';
import type { CameraDevice, CameraDevices } from './contract';

let factory: CameraDeviceFactory | undefined;
const listeners = createListeners();

/** Each answer comes from the phone itself: it's asked once for each camera. */
const known = new Map<string, CameraDevice>();

/**
 * The same id gives the same object until the cameras change. A camera's neutral zoom never lies
 * below its minimum: 0.5 gives 1, but 2 gives 2.
 */
function describe(camera: PhoneCamera): CameraDevice {
  const device = known.get(camera.id) ?? {
    id: camera.id,
    name: camera.localizedName,
    position: camera.position,
    formats: camera
      .getSupportedResolutions('photo')
      .map(({ width, height }) => ({ photoWidth: width, photoHeight: height })),
    minZoom: camera.minZoom,
    maxZoom: camera.maxZoom,
    // Zoom factors count from the main lens.
    neutralZoom: Math.max(1, camera.minZoom),
    hasFlash: camera.hasFlash,
    supportsFocus: camera.supportsFocusMetering,
  };
  known.set(camera.id, device);
  return device;
}

export const findPhoneCamera = (id: string): PhoneCamera | undefined => factory?.getCameraForId(id);

export const cameraDevices: CameraDevices = {
  async find() {
    if (factory) return;
    factory = await VisionCamera.createDeviceFactory();
    factory.addOnCameraDevicesChangedListener(() => {
      known.clear();
      listeners.notify();
    });
  },
  list: () => factory?.cameraDevices.map(describe) ?? [],
  choose(position) {
    if (!factory || (position !== 'front' && position !== 'back')) return undefined;
    // One that joins these lenses zooms from one to the next.
    const camera = getCameraDevice(factory, position, {
      physicalDevices: ['ultra-wide-angle', 'wide-angle', 'telephoto'],
    });
    return camera && describe(camera);
  },
  subscribe: listeners.add,
};
