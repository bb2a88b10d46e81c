/*
 * Checks the three decisions about a finger on the pages: what a drag is for, whether letting go
 * closes, and which page comes to rest.
 */
import { decideDrag, decidePage, isDismissed } from './drag';

// Direction beats distance: 6 px aside alone is paging, but with 60 px down it's a dismissal.
test.each([
  [0, 9, undefined],
  [1, 10, 'dismissal'],
  [-6, 60, 'dismissal'],
  [6, 10, 'paging'],
  [-6, 0, 'paging'],
  [5, 2, undefined],
  [0, -10, 'neither'],
])('a finger that went %i px aside and %i px down: %s', (x, y, drag) => expect(decideDrag({ x, y })).toBe(drag));

test.each([
  [350, 0, true],
  [250, 0, false],
  [500, 600, false],
  [500, -600, false],
  [-900, 0, false],
])('let go at %i px/s down and %i px/s aside it closes: %s', (y, x, result) =>
  expect(isDismissed({ x, y })).toBe(result),
);

test.each([
  ['a slow drag over less than half', 2.4, 0.4, 0, 2],
  ['a slow drag over more than half', 2.6, 0.6, 0, 3],
  ['a flick onwards', 2.1, 0.1, -800, 3],
  ['a hard flick', 2.9, 0.9, -9000, 3],
  ['a flick against the drag', 2.6, 0.6, 800, 2],
  ['a flick while the pages are still on their way', 1.4, 0.1, -800, 3],
])('%s ends on the right page', (_, position, moved, velocity, page) => {
  // The drag began from page 2, so a flick onwards from 1.4 still ends on 3, not on the page
  // nearest to 1.4. With 2 as the last page, each row has to stop there.
  const turn = { position, moved, from: 2, velocity, width: 400 };
  expect(decidePage({ ...turn, last: 9 }).page).toBe(page);
  expect(decidePage({ ...turn, last: 2 }).page).toBe(2);
});
