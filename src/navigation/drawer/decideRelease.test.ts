/*
 * Checks whether a released drawer closes, by its speed or by how much is still in sight.
 */
import { decideRelease } from './decideRelease';

// At a width of 300 the limit is 200 in sight: 60 pixels in 1000 ms, with 240 left, is too slow
// and too little.
test.each([
  ['pushed most of the way', { travel: 150, rest: 150, elapsed: 1000 }, true],
  ['flicked', { travel: 60, rest: 240, elapsed: 100 }, true],
  ['pushed a little', { travel: 60, rest: 240, elapsed: 1000 }, false],
  ['pulled back', { travel: 0, rest: 300, elapsed: 100 }, false],
  ['caught on its way in and thrown back', { travel: 40, rest: 120, elapsed: 60 }, true],
  ['caught on its way in and helped on', { travel: -80, rest: 280, elapsed: 100 }, false],
])('a drawer of 300 pixels, %s', (_, release, closes) => {
  expect(decideRelease({ ...release, width: 300 }).closes).toBe(closes);
});
