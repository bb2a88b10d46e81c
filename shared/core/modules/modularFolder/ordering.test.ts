/*
 * Checks how records are ordered and which new indexes a move hands out. Each move is applied to
 * the records and ordered again, so the cases compare visible orders and the number of changed
 * records, not the indexes themselves.
 */
import { makeModularFolder } from '../../domain/record/testRecord';
import type { ModularFolder } from '../../domain/record/types';
import { orderFolders, placeFolder } from './ordering';

const make = (id: string, index: number, incrementalId = 1) => makeModularFolder({ id, index, incrementalId });
/** Made on this device, in this order. */
const [first, second] = [make('first', -1, -1), make('second', -1, -1)];
const names = (records: readonly ModularFolder[]) => records.map(({ id }) => id).join(' ');

test('what was made here comes first, the newest at the top, where the back end will put it', () => {
  expect(names(orderFolders([make('b', 1), first, make('earlier', -2), second, make('a', 0)]))).toBe(
    'second first earlier a b',
  );
});

/**
 * An index of -1 alone doesn't make a record unplaced: this one has an incrementalId of 1, so it
 * sorts by its index like the others.
 */
const received = [make('new', -1), make('a', 0), make('b', 1), make('c', 2)];

// Going down, new lands between 1 and 2 and gets 1.5, one change. Putting b between second and
// first gives all three an index, -5, -4 and -3, below the -1 of new.
test.each([
  ['down', received, 'new', 'b', 'a b new c', 1],
  ['to the end', received, 'a', 'c', 'new b c a', 1],
  ['to the top', received, 'c', undefined, 'c new a b', 1],
  ['from the top of what was made here', [first, second, ...received], 'second', 'a', 'first new a second b c', 1],
  ['between those that were made here', [first, second, ...received], 'b', 'second', 'second b first new a c', 3],
  ['behind the last of them', [first, second, ...received], 'second', 'first', 'first second new a b c', 2],
])('a record goes %s, and as few others as possible with it', (_, records, id, afterId, expected, changes) => {
  const places = placeFolder(orderFolders(records), id, afterId);
  const moved = records.map((record) => ({ ...record, index: places[record.id] ?? record.index }));
  expect(names(orderFolders(moved))).toBe(expected);
  expect(Object.keys(places)).toHaveLength(changes);
});
