/*
 * Checks the zoom at several finger heights for drags that begin at 700 points. The full way is
 * then 700 * 0.6 = 420, so from zoom 1 of 10 a finger at 490 has gone half of it: 1 + 0.5 * 9 =
 * 5.5.
 */
import { getDragZoom, startDragZoom } from './dragZoom';

test.each([
  [
    'from the neutral zoom',
    { minZoom: 1, neutralZoom: 1, maxZoom: 10 },
    1,
    { 800: 1, 700: 1, 490: 5.5, 280: 10, 100: 10 },
  ],
  ['from half way', { minZoom: 1, neutralZoom: 1, maxZoom: 10 }, 5.5, { 910: 1, 700: 5.5, 490: 10, 280: 10 }],
  ['from below the neutral zoom', { minZoom: 0.5, neutralZoom: 1, maxZoom: 8 }, 0.5, { 700: 0.5, 280: 8 }],
  ['with a lens that cannot zoom', { minZoom: 1, neutralZoom: 1, maxZoom: 1 }, 1, { 700: 1, 280: 1 }],
])('a drag %s follows the finger', (_name, boundaries, zoom, zoomByHeight) => {
  const context = startDragZoom(700, zoom, boundaries);
  for (const [y, expected] of Object.entries(zoomByHeight))
    expect(getDragZoom(Number(y), context, boundaries)).toBeCloseTo(expected);
});
