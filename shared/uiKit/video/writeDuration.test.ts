import { writeDuration } from './writeDuration';

test.each([
  [0, '0:00'],
  [5_999, '0:05'],
  [65_000, '1:05'],
  [3_725_000, '62:05'],
])('%i ms are written %s', (milliseconds, text) => expect(writeDuration(milliseconds)).toBe(text));
