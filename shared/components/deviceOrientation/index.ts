import { motion } from 'platform/motion';
import { useEffect, useState } from 'react';
import { type DeviceOrientation, readOrientation } from './readOrientation';

export type { DeviceOrientation };

/** How the phone is held, whether or not the screen turns with it. Nothing before the first answer of its sensor. */
export function useDeviceOrientation(): DeviceOrientation | undefined {
  const [orientation, setOrientation] = useState<DeviceOrientation>();
  useEffect(() => motion.watchGravity((gravity) => setOrientation((last) => readOrientation(gravity) ?? last)), []);
  return orientation;
}
