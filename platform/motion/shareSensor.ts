import { createListeners } from '../internal/listeners';
import type { Gravity, Motion } from './contract';

export const readingIntervalMs = 100;

/** One sensor for all that listen: every button that stays upright is one of them. It rests when nobody does. */
export function shareSensor(start: (onReading: (gravity: Gravity) => void) => () => void): Motion {
  const readings = createListeners<[Gravity]>();
  let stop: (() => void) | undefined;
  return {
    watchGravity(onReading) {
      const remove = readings.add(onReading);
      stop ??= start(readings.notify);
      return () => {
        remove();
        if (readings.size > 0) return;
        stop?.();
        stop = undefined;
      };
    },
  };
}
