/*
 * Checks that exactly 1600 pixels is still standard, and one more on either side isn't.
 */
import { imageHelper } from './imageHelper';

test.each([
  [1600, 1600, 'standard'],
  [1601, 900, 'hd'],
  [900, 1601, 'hd'],
])('a picture of %i × %i pixels is sent as %s', (width, height, quality) => {
  expect(imageHelper.getQualityFromDimension({ width, height })).toBe(quality);
});
