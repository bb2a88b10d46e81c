import 'fake-indexeddb/auto';
import { groupSimilarLogs } from 'shared/core/modules/message';
import { makeLog, makeMessage } from 'shared/core/modules/message/testMessages';
import { nullId } from 'shared/core/runtime/helpers';
import { findUnreadLine } from './unreadLine';

const [a, b, firstLog, secondLog, c] = [makeMessage(), makeMessage(), makeLog(), makeLog(), makeMessage()];
const afterAll = Date.UTC(2027, 0, 1);

test.each([
  ['the last one read', [a, b], a.id, afterAll, { below: a.id }],
  ['the newest one', [a, b], b.id, afterAll, {}],
  ['a log that shows together with others', [firstLog, secondLog, c], secondLog.id, afterAll, { below: firstLog.id }],
  ['one that only logs follow', [b, firstLog], b.id, afterAll, {}],
  ['one that is not there', [a, b], c.id, afterAll, {}],
  ['one before what has just arrived', [a, b], a.id, b.createdAt.getTime(), {}],
  ['nothing at all', [a, b], nullId, afterAll, { above: a.id }],
  ['nothing of a room that was empty', [a, b], nullId, a.createdAt.getTime(), {}],
  ['nobody knows what', [a, b], undefined, afterAll, {}],
])('whoever had read up to %s', (_name, messages, lastReadId, visibleSince, line) => {
  const rows = { messagesToDisplay: groupSimilarLogs(messages), firstChunkIsInView: true, lastChunkIsInView: true };
  expect(findUnreadLine(rows, lastReadId, visibleSince)).toEqual(line);
});
