/*
 * Checks the edges: nothing, zero, one, the highest plain count and beyond.
 */
import { getPillCountLabel } from './getPillCountLabel';

test.each([
  [undefined, undefined],
  [0, undefined],
  [1, '1'],
  [99, '99'],
  [100, '99+'],
])('%s photos are counted as %s', (count, label) => {
  expect(getPillCountLabel(count)).toBe(label);
});
