/*
 * Checks how many reads the loader needs for a page, when it reports the room's end, and that it
 * refuses answers from the cache. `kinds` describes the room, one character per message, and
 * `mockRead` serves slices of it in place of the database while noting the size of each request.
 * The position in the string is the message's id, so a higher id is an older message.
 */
import type { MessageDocument } from '../../backend/documents';
import { settle } from '../../offline/testStorage';
import { byId, makeLog, makeMessage } from '../message/testMessages';
import { splitIntoRuns } from './keptOrder';
import { MessageLoader } from './messageLoader';

/** The room, newest message first: texts, logs, and "?" for a kind that this version doesn't know. */
let kinds = '';
let isOffline = false;
/** The network goes after so many answers. */
let answersLeft = Infinity;
let reads: number[] = [];

const mockRead = async (start: number, count: number) => {
  reads.push(count);
  const numbers = [...kinds].map((_, at) => at).slice(start, start + count);
  const allDocs = numbers.map((at) => ({ id: String(at) }) as MessageDocument);
  const shown = numbers.filter((at) => kinds[at] !== '?');
  const messages = shown.map((at) => {
    const given = { id: String(at), createdAt: new Date(1e12 - at * 1000) };
    return kinds[at] === 'l' ? makeLog(given) : makeMessage(given);
  });
  // `allDocs` also holds the unknown kinds, which `messages` leaves out. With `answersLeft` at 1
  // the first answer counts as the server's and the next as the cache's.
  return { allDocs, messages: byId(...messages), isFromCache: isOffline || answersLeft-- <= 0 };
};
jest.mock('platform/storage', () => ({ storage: new (jest.requireActual('../../offline/testStorage').TestStorage)() }));
jest.mock('../../backend/documents', () => ({
  Firestore: {
    fetchRoomLastMessages: (_: string, count: number) => mockRead(0, count),
    // Ids grow with age, so the messages before one start at the next number.
    fetchMessagesBefore: (_: string, { id }: MessageDocument, count: number) => mockRead(Number(id) + 1, count),
  },
}));

const load = () => MessageLoader.fetchRoomLastMessages('site', MessageLoader.PAGE_SIZE, 'ann');

beforeEach(() => {
  reads = [];
  isOffline = false;
  answersLeft = Infinity;
});

// Each row gives the room, the number of messages loaded, the sizes of the reads and whether the
// end was reached. Of the 35 logs, the first 30 make one row, so 29 more are asked for: 5 logs and
// 24 texts, 59 messages in all. Thirty unknown ones fill a read exactly, and only the empty second
// read shows the end.
test.each([
  ['a short room is read at once', 't'.repeat(10), 10, [30], true],
  ['of a long one, a page', 't'.repeat(100), 30, [30], false],
  ['logs that make one row are no page yet', 'l'.repeat(35) + 't'.repeat(65), 59, [30, 29], false],
  ['nor is what nobody can see', '?'.repeat(70) + 't'.repeat(20), 20, [30, 30, 30], false],
  ['an end that is also the end of a page', '?'.repeat(30), 0, [30, 30], true],
  ['a room without messages', '', 0, [30], true],
])('%s', async (_case, room, count, expectedReads, end) => {
  kinds = room;
  const page = await load();
  expect([Object.keys(page.messages).length, reads, page.end]).toEqual([count, expectedReads, end]);
});

// An empty answer from the cache must fail too, or an unread room would pass for one without
// messages.
test.each(['ttt', ''])('what the device happens to keep of a room is no page of it ("%s")', async (room) => {
  kinds = room;
  isOffline = true;
  await expect(load()).rejects.toThrow();
});

test('what has come before the network goes is still known to be without a gap', async () => {
  kinds = 'l'.repeat(100);
  answersLeft = 1;
  await expect(load()).rejects.toThrow();
  // `noteWhole` doesn't let its caller wait for the order to be stored, so the write gets time to
  // finish here.
  await settle();
  // Ids 29 down to 0 are the first read, oldest first. New logs will do, since `splitIntoRuns`
  // compares nothing but ids.
  const oldestFirst = Array.from({ length: 30 }, (_, at) => makeLog({ id: String(29 - at) }));
  expect(await splitIntoRuns('site', oldestFirst)).toEqual([oldestFirst]);
});
