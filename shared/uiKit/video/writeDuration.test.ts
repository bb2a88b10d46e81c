/*
 * Checks that both ways of writing a duration cut off the remainder instead of rounding, and that
 * minutes run on past 60.
 */
import { millisecondsToSecondsAndCentiseconds, writeDuration } from './writeDuration';

test.each([
  [0, '0:00'],
  [5_999, '0:05'],
  [65_000, '1:05'],
  [3_725_000, '62:05'],
])('%i ms are written %s', (milliseconds, text) => expect(writeDuration(milliseconds)).toBe(text));

test.each([
  [0, '0.00'],
  [12_059, '12.05'],
  [75_320, '75.32'],
])('a stopwatch shows %i ms as %s', (milliseconds, text) =>
  expect(millisecondsToSecondsAndCentiseconds(milliseconds)).toBe(text),
);
