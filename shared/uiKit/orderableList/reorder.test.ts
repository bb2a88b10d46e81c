/*
 * Checks the arithmetic of reordering without drawing a list: which row the moved one then
 * follows, which rows get a new index, and which way the others make room. Each move is also
 * applied to the rows, which are sorted again, so the changed indexes alone must give the expected
 * order.
 */
import { getDirectionFromIndexes, getReorderDetails, type OrderableRows, orderList } from './reorder';

/**
 * The first index goes to A, the next to B: (0, 5, 10) makes A 0, B 5 and C 10.
 */
const build = (...indexes: number[]): OrderableRows =>
  Object.fromEntries(indexes.map((index, place) => ['ABCD'.charAt(place), { index }]));

// A after C takes index 2. B and C, which it passes, go from 1 and 2 to 0 and 1, and D keeps 3, so
// it isn't listed.
test.each([
  ['A after C', 'C', { A: 2, B: 0, C: 1 }, 'BCAD'],
  ['A before C', 'B', { A: 1, B: 0 }, 'BACD'],
  ['D before A', undefined, { D: 0, A: 1, B: 2, C: 3 }, 'DABC'],
  ['D after A', 'A', { D: 1, B: 2, C: 3 }, 'ADBC'],
  ['A after D', 'D', { A: 3, B: 0, C: 1, D: 2 }, 'BCDA'],
  ['B after A', 'A', { B: 1 }, 'ABCD'],
  ['B before C', 'A', { B: 1 }, 'ABCD'],
  ['B after B', 'A', { B: 1 }, 'ABCD'],
  ['A before A', undefined, { A: 0 }, 'ABCD'],
])('%s', (move, afterId, reorderedIds, order) => {
  const [source = '', placement, target = ''] = move.split(' ');
  const rows = build(0, 1, 2, 3);
  const details = getReorderDetails(rows, source, placement as 'before' | 'after', target);
  expect(details).toEqual({ afterId, reorderedIds });
  const moved = Object.entries(details.reorderedIds).map(([key, index]) => [key, { index }]);
  expect(orderList({ ...rows, ...Object.fromEntries(moved) }).map(({ key }) => key)).toEqual([...order]);
});

// A takes C's index 10. B and C each lose one, 5 to 4 and 10 to 9, so the indexes stay distinct.
test('numbers that the indexes leave out do no harm', () => {
  expect(getReorderDetails(build(0, 5, 10), 'A', 'after', 'C').reorderedIds).toEqual({ A: 10, B: 4, C: 9 });
  expect(() => getReorderDetails(build(0), 'A', 'after', 'B')).toThrow('getReorderDetails : target is missing');
});

/** The way of each of four rows: up, down or none. */
const readWays = (dragged: number | undefined, hovered: number, placement: 'before' | 'after') =>
  [0, 1, 2, 3]
    .map((row) => getDirectionFromIndexes(row, dragged, hovered, placement, 3, dragged === undefined))
    .map((way) => ({ up: '↑', down: '↓', none: '·' })[way ?? 'none'])
    .join('');

// With row 0 held after row 2, rows 1 and 2 fill its place; held before row 2, only row 1 does. A
// row from elsewhere leaves no place to fill.
test.each([
  [0, 2, 'after', '·↑↑·'],
  [0, 2, 'before', '·↑··'],
  [3, 1, 'before', '·↓↓·'],
  [3, 1, 'after', '··↓·'],
  [1, 1, 'after', '····'],
  [1, 1, 'before', '····'],
  [undefined, 1, 'before', '·↓↓↓'],
  [undefined, 1, 'after', '··↓↓'],
  [undefined, 3, 'after', '↑↑↑↑'],
] as const)('row %s held %i %s makes the rows go %s', (dragged, hovered, placement, ways) => {
  expect(readWays(dragged, hovered, placement)).toBe(ways);
});
