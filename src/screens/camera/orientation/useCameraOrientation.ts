/*
 * Offers two hooks that a caller can chain: one follows the motion sensor and gives a device
 * orientation, the other translates a device orientation into the camera's own names.
 */
import { motion } from 'platform/motion';
import { useEffect, useState } from 'react';
import type { DeviceOrientation } from 'shared/components/deviceOrientation';
import { readHeldOrientation } from './readHeldOrientation';
import type { CameraOrientation } from './types';
import { useProcessDeviceOrientation } from './useProcessDeviceOrientation';

/** How the phone is held by whoever takes a picture. Nothing before the first answer of its sensor. */
export function useDeviceOrientationFromSensors(): DeviceOrientation | undefined {
  const [orientation, setOrientation] = useState<DeviceOrientation>();
  // An unclear reading keeps the last answer: after a roll of 90 gave LANDSCAPE-LEFT, a roll of
  // 140 with no pitch changes nothing. What watchGravity returns becomes the effect's cleanup.
  useEffect(() => motion.watchGravity((gravity) => setOrientation((last) => readHeldOrientation(gravity) ?? last)), []);
  return orientation;
}

/**
 * The Record type makes the compiler ask for an entry for every device orientation.
 */
const cameraOrientations: Readonly<Record<DeviceOrientation, CameraOrientation>> = {
  PORTRAIT: 'portrait',
  'PORTRAIT-UPSIDEDOWN': 'portrait-upside-down',
  'LANDSCAPE-LEFT': 'landscape-left',
  'LANDSCAPE-RIGHT': 'landscape-right',
};

/**
 * Passes undefined on, so that the processing hook can tell a missing orientation from a known
 * one.
 */
const getCameraOrientationType = (orientation: DeviceOrientation | undefined) =>
  orientation && cameraOrientations[orientation];

export const useCameraOrientationFromDeviceOrientation = (deviceOrientation: DeviceOrientation | undefined) =>
  useProcessDeviceOrientation<CameraOrientation>({
    deviceOrientation,
    processor: getCameraOrientationType,
    defaultValue: 'portrait',
  });
