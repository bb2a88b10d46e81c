/*
 * Pins the arithmetic of zooming around a point and of holding a picture within its page.
 */
import { keepInPage, unzoomed, zoomAt } from './zoom';

const page = { width: 400, height: 800 };

test('what is between the fingers stays there', () => {
  const once = zoomAt(unzoomed, 2, { x: 100, y: -50 });
  expect(once).toEqual({ scale: 2, x: -100, y: 50 });
  // Growth is 2 again: x is 10 - (0 + 100) * 2 = -190.
  expect(zoomAt(once, 4, { x: 0, y: 0 }, { x: 10, y: 0 })).toEqual({ scale: 4, x: -190, y: 100 });
});

test.each([
  ['a wide picture moves sideways only', { scale: 2, x: 500, y: 90 }, { width: 4000, height: 1000 }, { x: 200, y: 0 }],
  ['one as large as the page moves both ways', { scale: 2, x: -500, y: 90 }, undefined, { x: -200, y: 90 }],
  ['none moves at its own size', { scale: 1, x: 30, y: 30 }, undefined, { x: 0, y: 0 }],
])('%s', (_, zoom, media, expected) => {
  // The wide picture fits at 0.1, so at scale 2 it measures 800 by 200: 200 of room sideways, none
  // up or down.
  expect(keepInPage(zoom, page, media)).toMatchObject(expected);
});
