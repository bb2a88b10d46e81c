/*
 * Checks which rows a span finds and how far a list has to scroll after its rows have moved. Each
 * letter is a row 10 pixels high, so in `abcdefghij` the row `e` starts at 40.
 */
import { findRows, findShift, placeRows } from './placement';

const place = (names: string) =>
  placeRows(
    [...names],
    (name) => name,
    () => 10,
  );

test.each([
  [0, 30, 'abc'],
  [5, 31, 'abcd'],
  [10, 20, 'b'],
  [95, 500, 'j'],
  [200, 300, ''],
])('from %d to %d there are the rows %j', (from, to, expected) => {
  const rows = findRows(place('abcdefghij'), { from, to });
  expect(rows.map(({ row }) => row).join('')).toBe(expected);
});

// In view are `e` to `h`. When `h` moves up it goes by -70, but the other three by 10, so 10 wins.
test.each([
  ['a row comes from below', 'jabcdefghi', 10],
  ['a row from above the view moves up', 'bacdefghij', 0],
  ['the first row in view moves up', 'eabcdfghij', 0],
  ['the last row in view moves up', 'habcdefgij', 10],
  ['rows above the view go', 'cdefghij', -20],
  ['other rows take the place of all', 'klm', 0],
])('%s', (_case, after, expected) => {
  expect(findShift(place('abcdefghij'), place(after), { from: 40, to: 80 })).toBe(expected);
});
