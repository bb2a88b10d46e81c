/*
 * Checks, on plain rows without a store, above which message the unread line stands and at which
 * row somebody who comes back goes on. The messages are made once and shared by the cases, which
 * rely on those made later counting as later.
 */
import 'fake-indexeddb/auto';
import { groupSimilarLogs } from 'shared/core/modules/message';
import { makeLog, makeMessage } from 'shared/core/modules/message/testMessages';
import { nullId } from 'shared/core/runtime/helpers';
import { findFirstUnread, findPlace } from './unreadLine';

const fromBen = { senderId: 'ben', isReply: true } as const;
const [a, b, firstLog, secondLog] = [makeMessage(fromBen), makeMessage(fromBen), makeLog(), makeLog()];
const [c, own, d] = [makeMessage(fromBen), makeMessage(), makeMessage(fromBen)];
/** Written by a phone whose clock is an hour late. */
const waiting = makeMessage({ sendingStatus: 'sending', createdAt: new Date(a.createdAt.getTime() - 3_600_000) });
/**
 * Time zero lies before all the messages here, so none of them counts as read.
 */
const nothing = { id: nullId, createdAt: new Date(0) };

test.each([
  ['the one before', [a, b], a, b],
  ['the newest one', [a, b], b, undefined],
  ['a log that shows together with others', [firstLog, secondLog, c], secondLog, c],
  ['one that only logs follow', [b, firstLog], b, undefined],
  ['one that logs follow before the next message', [b, firstLog, secondLog, c], b, c],
  ['one that an own message follows', [c, own], c, undefined],
  ['one that an own message follows, and others', [c, own, d], c, d],
  ['one that is deleted by now', [a, d], b, d],
  ['nothing at all', [a, b], nothing, a],
  ['nothing of what others wrote', [own, d], nothing, d],
  ['a message, while another waits to be sent', [a, b, waiting], a, b],
  ['nobody knows what', [a, b], undefined, undefined],
])('for whoever had read %s, the line stands above the first unread message by somebody else', (...given) => {
  const [, messages, readUntil, unread] = given;
  const rows = { messagesToDisplay: groupSimilarLogs(messages), firstChunkIsInView: true, lastChunkIsInView: true };
  expect(findFirstUnread(rows, readUntil)).toBe(unread?.id);
});

// Both rows are later than a and earlier ones may be missing, so an unread message older than c
// can't be ruled out.
test('there is no line while the first unread message may not be loaded', () => {
  const rows = { messagesToDisplay: [d, c], firstChunkIsInView: false, lastChunkIsInView: true };
  expect(findFirstUnread(rows, a)).toBeUndefined();
});

// The place is the row just older than the first unread one. For c, own, d read up to c, the rows
// are d, own, c: d is unread at index 0, so the place is own at index 1.
test.each([
  ['goes on after what they have written since', [c, own, d], c, own],
  ['goes on after the logs since', [c, firstLog, secondLog, d], c, secondLog],
  ['is not led past what they had not read before they wrote', [a, b, own, d], a, a],
  ['and finds nothing new stays', [c, own], c, undefined],
])('whoever comes back %s', (_, messages, readUntil, place) => {
  // Rows run from newest to oldest, while the cases are written in the order of time.
  const rows = { messagesToDisplay: messages.toReversed(), firstChunkIsInView: true, lastChunkIsInView: true };
  expect(findPlace(rows, readUntil)).toBe(place?.id);
});
