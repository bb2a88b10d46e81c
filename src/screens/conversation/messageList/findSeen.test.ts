import 'fake-indexeddb/auto';
import { makeMessage } from 'shared/core/modules/message/testMessages';
import { findSeen } from './findSeen';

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

test('whoever looks at nothing but what waits to be sent has seen none of the others', () => {
  const rows = { messagesToDisplay: [sending, a], firstChunkIsInView: true, lastChunkIsInView: true };
  expect(findSeen(rows, sending, { all: [a], shown: [a] }, () => false)).toBeUndefined();
});
