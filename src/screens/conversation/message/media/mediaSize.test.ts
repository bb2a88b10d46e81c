/*
 * Checks getResizedDimensions for several shapes and list widths, with the sides rounded so that
 * fractions don't matter.
 */
import { getResizedDimensions } from './mediaSize';

// The very tall photo is 0.6 × 400 = 240 wide. Its full height would be 720, but 240 ÷ (2 / 3)
// cuts it to 360.
test.each([
  ['a photo', 400, { width: 4000, height: 3000 }, { width: 320, height: 240 }],
  ['an upright one', 400, { width: 3000, height: 4000 }, { width: 240, height: 320 }],
  ['a very tall one', 400, { width: 1000, height: 3000 }, { width: 240, height: 360 }],
  ['a panorama', 400, { width: 8000, height: 1000 }, { width: 320, height: 40 }],
  ['one of unknown size', 400, { width: 0, height: 0 }, { width: 320, height: 224 }],
  ['one without a size', 400, undefined, { width: 240, height: 240 }],
  ['a photo on a wide screen', 1000, { width: 4000, height: 3000 }, { width: 500, height: 375 }],
])('%s in a list of %i', (_name, listWidth, size, expected) => {
  const { width, height } = getResizedDimensions(size, listWidth);
  expect({ width: Math.round(width), height: Math.round(height) }).toEqual(expected);
});
