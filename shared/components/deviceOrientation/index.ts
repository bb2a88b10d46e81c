import { useState } from 'react';
import { SensorType, useAnimatedReaction, useAnimatedSensor } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { type DeviceOrientation, readOrientation } from './readOrientation';

export type { DeviceOrientation };

const config = { interval: 100, adjustToInterfaceOrientation: false };

/** How the phone is held, whether or not the screen turns with it. Nothing before the first answer of its sensor. */
export function useDeviceOrientation(): DeviceOrientation | undefined {
  const { sensor } = useAnimatedSensor(SensorType.GRAVITY, config);
  const [orientation, setOrientation] = useState<DeviceOrientation>();
  useAnimatedReaction(
    () => readOrientation(sensor.get()),
    (current, previous) => {
      if (current && current !== previous) scheduleOnRN(setOrientation, current);
    },
  );
  return orientation;
}
