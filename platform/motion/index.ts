import Accelerometer from 'expo-sensors/build/Accelerometer';
import { readingIntervalMs, shareSensor } from './shareSensor';

export type * from './contract';

/** Every phone has this sensor. In a hand that takes a picture it feels little but gravity. */
export const motion = shareSensor((onReading) => {
  Accelerometer.setUpdateInterval(readingIntervalMs);
  const subscription = Accelerometer.addListener(onReading);
  return () => subscription.remove();
});
