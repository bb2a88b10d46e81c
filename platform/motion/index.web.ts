import { readingIntervalMs, shareSensor } from './shareSensor';

export type * from './contract';

type GravitySensor = EventTarget & {
  readonly x: number;
  readonly y: number;
  readonly z: number;
  start(): void;
  stop(): void;
};
/** Only phones have it, and only for pages that came encrypted. */
type BrowserSensors = {
  GravitySensor?: new (options: { frequency: number; referenceFrame: 'screen' }) => GravitySensor;
};

export const motion = shareSensor((onReading) => {
  const { GravitySensor } = window as BrowserSensors;
  if (!GravitySensor) return () => {};
  const sensor = new GravitySensor({ frequency: 1000 / readingIntervalMs, referenceFrame: 'screen' });
  sensor.addEventListener('reading', () => onReading({ x: sensor.x, y: sensor.y, z: sensor.z }));
  sensor.start();
  return () => sensor.stop();
});
