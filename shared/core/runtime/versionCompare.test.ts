/*
 * Pins down the order of versions, including those of unequal length and those that can't be
 * compared.
 */
import { versionCompare } from './versionCompare';

test.each([
  ['3.12.0', '3.9.9', 1],
  ['3.12', '3.12.0', -1],
  ['3.12.1', '3.12', 1],
  ['2.0', '10.0', -1],
  ['3.12.0', '3.12.0', 0],
  ['3.12.0', '3.12.0-beta', Number.NaN],
  ['', '1', Number.NaN],
])('%s against %s gives %s', (first, second, expected) => {
  // `toBe` compares like `Object.is`, so an expected NaN matches.
  expect(versionCompare(first, second)).toBe(expected);
});
