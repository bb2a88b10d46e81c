/*
 * Checks the theme's colour and style helpers through its index, with expected values written out
 * in full.
 */
import { alphaHex, omitFromStyle, opacify, resolveColor, webOnlyStyle, ZColors } from '.';

// The lookup goes letter for letter: the yellow in small letters isn't found and gets the default
// white.
test.each([
  ['#F1CB46', '#000000'],
  ['#CBCBCD', '#000000'],
  ['#EC5F4F', '#FFFFFF'],
  ['#84848B', '#FFFFFF'],
  ['#f1cb46', '#FFFFFF'],
  ['transparent', '#FFFFFF'],
])('on %s a text is %s', (background, text) => {
  expect(ZColors.textColorFromBackgroundColor(background)).toBe(text);
});

// Red in the first row: 255 - 0.75 * (255 - 37) = 91.5, rounded down to 91, which is 5b. A factor
// of 2 counts as 1.
test.each([
  ['#2546CF', 0.75, '#5b74db'],
  ['#000000', 0, '#ffffff'],
  ['#00000A', 2, '#00000a'],
  ['transparent', 0.5, 'transparent'],
])('%s at %d over white is %s', (color, factor, result) => {
  expect(opacify(color, factor)).toBe(result);
});

test('colours go by their name, their purpose or as they are', () => {
  expect([resolveColor('ACTION_CTA'), resolveColor('BLUE_ZELFOR'), resolveColor('#292929')]).toEqual([
    '#2546CF',
    '#2546CF',
    '#292929',
  ]);
  expect(alphaHex('#292929', 0.6)).toBe('#29292999');
});

test('styles of web pages stay away from the phone', () => {
  expect({ margin: 1, ...webOnlyStyle({ cursor: 'pointer' }) }).toEqual({ margin: 1 });
  expect(omitFromStyle({ margin: 1, padding: 2 }, ['padding', 'gap'])).toEqual({ margin: 1 });
});
