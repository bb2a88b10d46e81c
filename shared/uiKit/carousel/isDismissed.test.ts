/*
 * Pins that letting go counts as a throw only above 300 px/s downwards, and only when down is
 * faster than sideways.
 */
import { isDismissed } from './isDismissed';

test.each([
  [350, 0, true],
  [250, 0, false],
  [500, 600, false],
  [500, -600, false],
  [-900, 0, false],
])('let go at %i px/s down and %i px/s sideways: %s', (y, x, result) => expect(isDismissed({ x, y })).toBe(result));
