/*
 * Checks how buildColorGrid splits the palette and spaces it, down to a width too small for two
 * dots.
 */
import { ZColors } from '../theme';
import { buildColorGrid, TOGGLE } from './colorGrid';

// 40 pixels have room for one dot, but a line holds at least two: (40 - 48) / 1 / 2 gives -4.
test.each([
  [320, [10, 2], 80 / 9 / 2],
  [384, [12], 96 / 11 / 2],
  [700, [12], 196 / 20 / 2],
  [40, [2, 2, 2, 2, 2, 2], -4],
])('in %i pixels the colours and the toggle stand in lines of %j', (width, lengths, margin) => {
  const { lines, ...grid } = buildColorGrid(ZColors.Colors, width);
  expect(lines.map((line) => line.length)).toEqual(lengths);
  expect(lines[0]?.at(-1)).toBe(TOGGLE);
  expect(lines.flat().filter((item) => item !== TOGGLE)).toEqual(ZColors.Colors);
  expect(grid.margin).toBeCloseTo(margin);
});
