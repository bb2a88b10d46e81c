/*
 * Compares and moves spans of time, to the millisecond.
 */
import type { Timespan } from './types';

export const TimespanUtils = {
  // Made of times and not of `Date` objects, so separate objects with the same times share a key.
  // A span from 0 to 1000 ms gives "0-1000".
  buildKey: ({ start, end }: Timespan): string => `${start.getTime()}-${end.getTime()}`,

  /** Spans that only touch do. */
  intersects: (a: Timespan, b: Timespan): boolean =>
    (b.start >= a.start && b.start <= a.end) ||
    (b.end >= a.start && b.end <= a.end) ||
    (b.start < a.start && b.end > a.end),

  equals: (a: Timespan, b: Timespan): boolean => TimespanUtils.buildKey(a) === TimespanUtils.buildKey(b),

  /** The same length, from another time on. */
  startAt: ({ start, end }: Timespan, newStart: Date): Timespan => ({
    start: new Date(newStart),
    end: new Date(end.getTime() + newStart.getTime() - start.getTime()),
  }),
};
