/*
 * Checks how fragments are merged into a list and how single items are found in it or taken out.
 * Lists are written as strings: the letters are ids, oldest first, `?` is an unknown end and `|` a
 * finished one. `listOf` builds a list from such strings, and `chainsOf` turns the result back
 * into them for comparison.
 */
import { nullId } from '../../runtime/helpers';
import { CursorState, LinkedListHelpers } from './linkedList';
import { chainsOf, listOf } from './testLists';

const { FINISHED } = CursorState;

test.each([
  ['a page before the oldest item', ['?de|'], '|abcd?', ['|abcde|']],
  ['a page that reaches another chain', ['?ab?', '?ef|'], '?bcde?', ['?abcdef|']],
  ['a page that lies within a chain', ['?abcd|'], '?bc?', ['?abcd|']],
  ['a page of another place', ['?fg|'], '?ab?', ['?fg|', '?ab?']],
  ['newer messages than those that seemed the newest', ['?ab|'], '?de|', ['?ab?', '?de|']],
  ['a page read before the newest message came', ['?abc|'], '?ab|', ['?abc|']],
  ['a page read after a message was deleted', ['?abc|'], '?ac?', ['?ac|', '?b?']],
])('%s', (_case, stored, fragment, expected) => {
  const list = LinkedListHelpers.insert(listOf(...stored), listOf(fragment));
  expect(chainsOf(list)).toEqual(expected);
  // The same fragment a second time tells nothing new, so the very same object has to come back,
  // not an equal copy.
  expect(LinkedListHelpers.insert(list, listOf(fragment))).toBe(list);
});

test('the placeholder of an empty room gives way to whatever is loaded, and never comes back', () => {
  const list = listOf('?a|');
  expect(LinkedListHelpers.insert(LinkedListHelpers.empty(), list)).toBe(list);
  expect(LinkedListHelpers.insert(list, LinkedListHelpers.empty())).toBe(list);
  expect(LinkedListHelpers.getLatest(LinkedListHelpers.empty(), FINISHED)?.itemId).toBe(nullId);
});

test('an item is found along its own chain', () => {
  const list = listOf('?ab?', '|cde|');
  const [b, d] = [list.get('b'), list.get('d')] as const;
  if (!b || !d) throw new Error('missing');
  expect(LinkedListHelpers.getEarliest(list)?.itemId).toBe('a');
  expect(LinkedListHelpers.getLatest(list)?.itemId).toBe('b');
  expect(LinkedListHelpers.getEarliestAnchored(list, d)?.itemId).toBe('c');
  // The chain of b begins with a, whose earlier side is unknown. The finished start of the other
  // chain must not be taken for it.
  expect(LinkedListHelpers.getEarliestAnchored(list, b, FINISHED)).toBeUndefined();
  expect(LinkedListHelpers.containsLatestAnchored(list, 'd')).toBe(true);
  expect(LinkedListHelpers.containsLatestAnchored(list, 'b')).toBe(false);
  // Counted from c, the start of d's chain: c is 0 and e is 2, while a belongs to the other chain.
  expect(['c', 'e', 'a'].map((id) => LinkedListHelpers.positionOfAnchored(list, 'd', id))).toEqual([0, 2, -1]);
  expect([...LinkedListHelpers.buildEarlier(list, 'd').keys()]).toEqual(['d', 'c']);
  expect([...LinkedListHelpers.crawl(list, { direction: 'backward' })].map(({ item }) => item.itemId)).toEqual([
    'b',
    'a',
  ]);
});

test('a deleted item leaves its neighbours joined', () => {
  // `deleteReference` changes the map it is given, hence the copy. Once b is gone, a and c name
  // each other; when c goes too, a takes over its finished end.
  const list = new Map(listOf('?abc|'));
  LinkedListHelpers.deleteReference(list, 'b');
  LinkedListHelpers.deleteReference(list, 'c');
  expect(chainsOf(list)).toEqual(['?a|']);
});

test('the checks tell of items that claim the same neighbour', () => {
  const assert = jest.spyOn(console, 'assert').mockImplementation();
  // The second a replaces the first and now leads to d, while b still names a as the one before
  // it. So b and d are rivals on the earlier side only.
  const list = new Map([...listOf('?abc|'), ...listOf('?ad?')]);
  LinkedListHelpers.checkSanity(list);
  expect(assert.mock.calls).toEqual([[false, expect.stringMatching(/^Early: /)]]);
});
