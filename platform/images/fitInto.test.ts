/*
 * Checks sizes in a 1600 by 1600 box: 8000 by 2 scales by 0.2 to a height of 0.4, which rounds to
 * nothing and is raised to 1.
 */
import { fitInto } from './fitInto';

test.each([
  ['a large picture is made smaller', [4000, 3000], [1600, 1200]],
  ['an upright one too', [3000, 4000], [1200, 1600]],
  ['a small one stays', [1000, 800], [1000, 800]],
  ['a thin one keeps a pixel', [8000, 2], [1600, 1]],
])('%s', (_, [width = 0, height = 0], [fittedWidth, fittedHeight]) => {
  const fitted = fitInto({ width: 1600, height: 1600 }, { width, height });
  expect(fitted).toEqual({ width: fittedWidth, height: fittedHeight });
});
