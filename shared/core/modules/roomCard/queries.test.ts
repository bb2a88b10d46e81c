/*
 * Runs the real queries against a back end started for the test, signed in as a member of half of
 * the rooms. Eight rooms are made once and only read afterwards, so the cases don't affect each
 * other. Each case walks through all pages of two cards by passing the last card on as the cursor,
 * then asks for a range between two cursors.
 */
import 'fake-indexeddb/auto';
import { type BackEnd, startBackEnd } from '../../../../testing/backEnd';
import { makeDocuments } from '../../../../testing/makeDocuments';
import type { RoomCardCursor } from './types';

let backEnd: BackEnd;
let queries: typeof import('./queries');
let filter: typeof import('../filter');

/**
 * Eight become rooms, but all twenty serve as labels. With two user ids that makes 40
 * combinations, still above the limit of 30, so the label filter is dropped.
 */
const numbers = Array.from({ length: 20 }, (_, index) => `${index}`);

beforeAll(async () => {
  backEnd = await startBackEnd();
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'site' });
    make.makeUser({ id: 'ann', pools: { site: 'owner' } });
    make.makeUser({ id: 'bob', pools: { site: 'owner' } });
    for (const number of numbers.slice(0, 8)) {
      const memberIds = [Number(number) % 2 ? 'ann' : 'bob'] as const;
      // Two of them at a time.
      const createdAt = new Date(2026, 0, 1 + Math.floor(Number(number) / 2));
      const values = { labels: [number] };
      make.makeRoom({ id: number, poolId: 'site', memberIds, visibility: 'pool', createdAt, values });
    }
  });
  await backEnd.createAccount({ userId: 'ann' });
  process.env.EXPO_PUBLIC_BACK_END = backEnd.url;
  // Loaded only now, after the address is set; the imports above bring in nothing but types.
  queries = require('./queries');
  filter = require('../filter');
  const { identity } = require('platform/identity');
  await identity.signInWithCustomToken(await backEnd.customToken('ann'));
}, 60_000);
afterAll(() => backEnd.stop());

test.each([
  ['member', [], '7 5 3 1'],
  ['member', ['1', '2', '5'], '5 1'],
  ['all', ['1', '4'], '4 1'],
  ['all', numbers.slice(0, 6), '5 4 3 2 1 0'],
  // More labels than the database can look for. The list itself leaves out the others.
  ['all', numbers, '7 6 5 4 3 2 1 0'],
] as const)(
  'the rooms of "%s" with the labels %j come page by page, from either end',
  async (visibility, labelIds, ids) => {
    const filters = { ...filter.DEFAULT_ROOM_FILTERS, visibility, labelIds };
    const load = (startAfter?: RoomCardCursor, endBefore?: RoomCardCursor) =>
      queries.firestoreLoadRoomCards('site', 'ann', filters, startAfter, endBefore, 2);
    const cards = [];
    for (let page = await load(); page.length > 0; page = await load(page.at(-1))) cards.push(...page);
    // A room may come with both a member's card and one for everybody.
    expect([...new Set(cards.map(({ roomId }) => roomId))].join(' ')).toBe(ids);
    // Both cursors are exclusive, which leaves just the second card.
    expect(await load(cards[0], cards[2])).toEqual(cards.slice(1, 2));
  },
);
