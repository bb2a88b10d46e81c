/*
 * Pins the limits and the rounding of the colour helpers. #C9C9C9 has a brightness of 201 and gets
 * dark text, while #C8C8C8 has exactly 200 and gets white.
 */
import { alpha, getContrastColorFromColor, shadeColor } from '.';

test.each([
  ['#F3F3F7', '#292929'],
  ['#C9C9C9', '#292929'],
  ['#C8C8C8', '#FFFFFF'],
  ['#E9824F', '#FFFFFF'],
  ['transparent', '#292929'],
  ['#fff', '#292929'],
  ['#E9824F80', '#292929'],
])('on %s people read %s', (background, text) => {
  expect(getContrastColorFromColor(background)).toBe(text);
});

test.each([
  ['#000000', 0.6, '#00000099', 0],
  ['#000000', 0, '#00000000', 0],
  ['#00000080', 0.5, '#0000007f', 1],
])('%s at an opacity of %d is %s', (color, opacity, expected, warnings) => {
  const warn = jest.spyOn(console, 'warn').mockReset().mockImplementation();
  expect(alpha(color, opacity)).toBe(expected);
  expect(warn).toHaveBeenCalledTimes(warnings);
});

// The red channel is 233: a fifth more is 279.6, capped at 255 or ff, and a fifth less is 186.4,
// cut to 186 or ba.
test.each([
  [-0.2, '#ba683f'],
  [0.2, '#ff9c5e'],
  [-1, '#000000'],
])('an orange shaded by %d is %s', (percent, expected) => {
  expect(shadeColor('#E9824F', percent)).toBe(expected);
});
