/*
 * Checks findSeen and findSeenOfKept against small lists of rows, which run from the newest to the
 * oldest. The first import provides an IndexedDB where the test environment has none, and stands
 * before the modules that might want one.
 */
import 'fake-indexeddb/auto';
import { makeMessage } from 'shared/core/modules/message/testMessages';
import { findSeen, findSeenOfKept } from './findSeen';

/**
 * The cases need each of these to be later than the one before: `fromBlocked` lies between `b` and
 * `c`.
 */
const [a, b, fromBlocked, c] = [makeMessage(), makeMessage(), makeMessage(), makeMessage()];
const sending = makeMessage({ sendingStatus: 'sending' });

test.each([
  ['the row itself, further up', [b, a], a, [a, b], a],
  ['at the end also what has no row', [b, a], b, [a, b], fromBlocked],
  ['nothing that has arrived and is not drawn yet', [b, a], b, [a, b, c], fromBlocked],
  ['nothing that waits to be sent', [sending, a], sending, [a, b, c], a],
])('whoever sees a row has seen %s', (_case, messagesToDisplay, inView, shown, seen) => {
  const rows = { messagesToDisplay, firstChunkIsInView: true, lastChunkIsInView: true };
  expect(findSeen(rows, inView, { all: [...shown, fromBlocked], shown }, () => true)).toBe(seen);
});

const [read, next, last] = ['ben', 'ben', 'ben'].map((senderId) => makeMessage({ senderId, isReply: true }));
const sent = makeMessage();

test('whoever looks at nothing but what waits to be sent has seen none of the others', () => {
  const heard = makeMessage({ senderId: 'ben', isReply: true });
  const rows = { messagesToDisplay: [sending, heard, a], firstChunkIsInView: true, lastChunkIsInView: true };
  expect(findSeen(rows, sending, { all: [a, heard], shown: [a, heard] }, () => false)).toBeUndefined();
  expect(findSeenOfKept(rows, sending, a, () => false)).toBeUndefined();
});

test.each([
  ['has seen them, but not what may have come before their own answer', undefined, last],
  ['has seen nothing for sure where others may be missing in between', next, undefined],
  ['has seen those after a gap further back', read, last],
])('whoever reads on without network %s', (_case, afterGap, seen) => {
  const messagesToDisplay = [sent, last, next, read].flatMap((message) => message ?? []);
  const idsAfterGap = new Set(afterGap && [afterGap.id]);
  const rows = { messagesToDisplay, firstChunkIsInView: false, lastChunkIsInView: true, idsAfterGap };
  // With `sent` in view, `last` is at 1 and `read` at 3, so only rows 1 and 2 are checked for
  // gaps. A gap before `next` spoils the result, while one before `read` lies outside and does no
  // harm.
  expect(findSeenOfKept(rows, sent, read, () => false)).toBe(seen);
});
