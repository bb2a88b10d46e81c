/*
 * Runs the real room card reducers and saga in a store against a make-believe back end, and checks
 * that the list shown has no gaps. A test fills mockServer through open, then changes cards with
 * makeCard, sends the live page again with announce, or asks for an older page with loadMore. What
 * selectFilteredRoomCards shows afterwards is compared with the server's own order. The store, the
 * clock and mockServer are shared by the tests, so each begins with open, which empties the server
 * and subscribes anew.
 */
import type { RawRoomCard } from '../../backend/raw';
import { makeSection } from '../../domain/schema/testSchema';
import type { RoomSchema } from '../../domain/schema/types';
import { nullId } from '../../runtime/helpers';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { DEFAULT_ROOM_FILTERS } from '../filter';
import { type SchemaSlice, schemaReducers } from '../schema';
import { OfflineSchemaStateActions } from '../schema/offlineBundle';
import {
  RoomCardActions,
  type RoomCardCursor,
  type RoomCardQueryContext,
  type RoomCardSlice,
  RoomCardUtils,
  roomCardReducers,
  roomCardSaga,
  selectFilteredRoomCards,
} from '.';

type Stored = Omit<RawRoomCard, 'lastEventAt'> & { lastEventAt: Date };

/** The documents at the back end, and the list that follows them. */
const mockServer = {
  cards: new Map<string, Stored>(),
  deliver: (_documents: readonly Stored[]) => {},
  deliverPinned: (_documents: readonly Stored[]) => {},
  /** Holds back the answer to the next load. */
  gate: Promise.resolve(),
  loads: 0,
  search: undefined as string | undefined,

  // Latest first, without pinned cards. Both cursors are exclusive: of cards at the times 5, 4, 3
  // and 2, startAfter 5 and endBefore 2 leave 4 and 3. At most 50 come back, whatever limit the
  // caller asks for.
  read(startAfter?: RoomCardCursor, endBefore?: RoomCardCursor): Stored[] {
    // Positive where card is the later one, negative where it is the earlier. The sort swaps the
    // arguments to put the latest first.
    const isAfter = (card: RoomCardCursor, other: RoomCardCursor) =>
      Number(card.lastEventAt) - Number(other.lastEventAt) || (card.id < other.id ? -1 : Number(card.id > other.id));
    return [...this.cards.values()]
      .filter(({ title, pinned }) => title.includes(this.search ?? '') && !pinned)
      .sort((one, other) => isAfter(other as never, one as never))
      .filter((card) => !startAfter || isAfter(card as never, startAfter) < 0)
      .filter((card) => !endBefore || isAfter(card as never, endBefore) > 0)
      .slice(0, 50);
  },
  async load(startAfter?: RoomCardCursor, endBefore?: RoomCardCursor) {
    this.loads += 1;
    // The answer is fixed before the wait, so a held load brings what the server had when it was
    // asked, not what has changed since.
    const answer = this.read(startAfter, endBefore);
    const { gate } = this;
    // A gate holds back or fails a single load; the next one finds it open.
    this.gate = Promise.resolve();
    await gate;
    return answer;
  },
};

// Jest lifts these calls above the imports and lets their factories refer to mockServer because
// its name begins with "mock". The factories touch it only inside functions that run later, once
// it has its value.
jest.mock('platform/identity', () => ({ identity: { onIdentityChange() {}, currentIdentity() {} } }));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => undefined, setItem: async () => {} } }));
jest.mock('../../backend/api', () => ({
  Api: {
    async getRoomCards(search: { filters: { searchText: string }; startAfter: RoomCardCursor }) {
      mockServer.search = search.filters.searchText;
      const data = mockServer.load(search.startAfter);
      // load has read the cards before its first await, so the text can go at once and doesn't
      // narrow a later load.
      mockServer.search = undefined;
      return { data: await data };
    },
  },
}));
jest.mock('./queries', () => ({
  MAX_ROOM_CARDS_PER_PAGE: 50,
  firestoreLoadRoomCards: (
    _pool: string,
    _user: string,
    _filters: object,
    start?: RoomCardCursor,
    end?: RoomCardCursor,
  ) => mockServer.load(start, end),
  firestoreSubscribeToRoomCards(...[, , , , deliver]: unknown[]) {
    mockServer.deliver = deliver as typeof mockServer.deliver;
    // The first page arrives during the call itself; later ones wait for announce.
    mockServer.deliver(mockServer.read());
    return () => {};
  },
  firestoreSubscribeToPinnedRoomCards(_pool: string, _user: string, deliver: typeof mockServer.deliver) {
    // Nothing is delivered on subscribing: a test sends the pinned cards itself.
    mockServer.deliverPinned = deliver;
    return () => {};
  },
}));

const store = getStore<RoomCardSlice & SchemaSlice>();
const context: RoomCardQueryContext = { poolId: 'site', userId: 'ann', filters: DEFAULT_ROOM_FILTERS };
const filterId = RoomCardUtils.computeSubscriptionFilterId(context);
/**
 * Promise callbacks that are ready run before setImmediate fires, so the sagas can take in an
 * answer. Tests with fake timers must leave setImmediate real, or this would hang.
 */
const settle = () => new Promise(setImmediate);
const page = () => store.getState().roomCard.pages[filterId];
const shownIds = (searchText?: string) =>
  selectFilteredRoomCards({ ...context, filters: { ...context.filters, searchText } })(store.getState()).map(
    ({ id }) => id,
  );

let clock = 0;
/**
 * Each call takes a newer time, so a second call for the same room replaces its card and moves it
 * to the top. Fields in `more` win over the defaults, the time and the document id included.
 */
const makeCard = (roomId: string, more: Partial<Stored> = {}) => {
  const id = `${roomId}@ann`;
  clock += 1;
  const card = {
    type: 'member',
    id,
    roomId,
    poolId: 'site',
    userId: 'ann',
    title: roomId,
    visibility: 'pool',
    labelIds: [],
    properties: {},
    archived: false,
    pinned: false,
    unread: false,
    lastEventAt: new Date(clock),
    ...more,
  };
  mockServer.cards.set(card.id, card as unknown as Stored);
};
const open = async (count: number) => {
  mockServer.cards.clear();
  // The highest number is the latest room: of 120, the live page holds 120 to 71.
  for (let number = 1; number <= count; number += 1) makeCard(`${number}`);
  store.dispatch(RoomCardActions.unsubscribe(context));
  await new Promise((resolve) => setTimeout(resolve, 1));
  store.dispatch(RoomCardActions.subscribe(context));
};
const loadMore = async () => {
  store.dispatch(RoomCardActions.loadMore({ filterId }));
  await settle();
};
const announce = async () => {
  mockServer.deliver(mockServer.read());
  await settle();
};
/**
 * Call it before the load that is to wait, since load takes the gate as it begins.
 */
const hold = () => {
  let release = () => {};
  mockServer.gate = new Promise((resolve) => {
    release = resolve;
  });
  return async () => {
    release();
    await settle();
  };
};
/** Every room down to the last one shown, each once. */
const expectNoGap = () => {
  // Only as many rooms as are shown get compared, so a list that is too short would pass. Its
  // length needs a check of its own.
  const expected = [...mockServer.cards.values()].sort(
    (one, other) => Number(other.lastEventAt) - Number(one.lastEventAt),
  );
  expect(shownIds()).toEqual(expected.slice(0, shownIds().length).map(({ roomId }) => roomId));
};

beforeAll(() => {
  injectReducer('schema', schemaReducers);
  injectReducer('roomCard', roomCardReducers);
  injectSaga(roomCardSaga);
  const schema: RoomSchema = {
    id: 'rooms',
    collection: 'room',
    poolId: 'site',
    name: 'Rooms',
    icon: '',
    roomCardDisplayColumns: [],
    rootSection: makeSection('root', []),
    updatedAt: new Date(0),
  };
  store.dispatch(OfflineSchemaStateActions.set({ aggregates: { rooms: schema } }));
});

test('a list goes on page by page to its end', async () => {
  await open(120);
  expect([shownIds().length, page()?.cursorContext.hasMore]).toEqual([50, true]);
  await loadMore();
  await loadMore();
  expectNoGap();
  expect([shownIds().length, page()?.cursorContext.hasMore]).toEqual([120, false]);
});

test('rooms that move up while the list is open leave no gap behind, however many', async () => {
  await open(120);
  await loadMore();
  // A phone that was asleep gets them all with one snapshot.
  for (let number = 1; number <= 70; number += 1) makeCard(`${number}`);
  // Shown so far are 120 to 21. The new live page is 70 to 21, and rooms 20 to 1, which come next,
  // were on no page. They have to be fetched to make 120.
  await announce();
  await settle();
  expectNoGap();
  expect(shownIds()).toHaveLength(120);
});

test('nor do rooms that took the places of archived ones and lost them again', async () => {
  await open(120);
  await loadMore();
  for (const number of [118, 110, 100]) mockServer.cards.delete(`${number}@ann`);
  // 70, 69 and 68 fill the three free places on the live page, and the next snapshot pushes them
  // off again. They must still count as loaded: 100 - 3 + 3 rooms.
  await announce();
  for (const number of [1, 2, 3]) makeCard(`${number}`);
  await announce();
  expectNoGap();
  expect(shownIds()).toHaveLength(100);
});

test('nor does one that took such a place while it was loaded', async () => {
  await open(120);
  const release = hold();
  await loadMore();
  mockServer.cards.delete('118@ann');
  await announce();
  await release();
  // Room 70 has come onto the live page while the held answer was on its way, and now drops off.
  // The list is room 1, the 49 left of 120 to 71, and 70 to 21.
  makeCard('1');
  await announce();
  expectNoGap();
  expect(shownIds()).toHaveLength(100);
});

test('nor does a room that moves up while the first cards after the live page are on their way', async () => {
  await open(120);
  const release = hold();
  await loadMore();
  // This pushes 71 off the live page, while the answer on its way begins after it. Rooms 3 and 120
  // to 21 make 101.
  makeCard('3');
  await announce();
  await release();
  expectNoGap();
  expect(shownIds()).toHaveLength(101);
});

test('a list that was at its end gets longer', async () => {
  await open(50);
  await loadMore();
  expect(page()?.cursorContext.hasMore).toBe(false);
  // The live page is full, so the new room pushes out room 1, although the list had already
  // reached its end.
  makeCard('new');
  await announce();
  await loadMore();
  expectNoGap();
  expect(shownIds()).toHaveLength(51);
});

test('a room that is unpinned on another device comes back to its page', async () => {
  await open(120);
  store.dispatch(RoomCardActions.subscribeToPinned(context));
  // Time 0 is before any that the clock gives, so the room belongs at the very end, on a page that
  // is loaded before it's unpinned.
  makeCard('old', { pinned: true, lastEventAt: new Date(0) });
  mockServer.deliverPinned([...mockServer.cards.values()].filter(({ pinned }) => pinned));
  await loadMore();
  await loadMore();
  expect(shownIds()).toHaveLength(120);
  makeCard('old', { lastEventAt: new Date(0) });
  mockServer.deliverPinned([]);
  await loadMore();
  await loadMore();
  expectNoGap();
  expect(shownIds()).toHaveLength(121);
});

test('what was asked for another text changes nothing any more', async () => {
  await open(200);
  const search = (value?: string) => store.dispatch(RoomCardActions.updateSearchText({ filterId, value }));
  const release = hold();
  search('12');
  await loadMore();
  // The answer for "12" is still held back here. It must neither add its rooms nor end the list
  // when it arrives after the text has been cleared.
  search();
  await loadMore();
  await release();
  expect([shownIds().length, page()?.cursorContext.hasMore]).toEqual([100, true]);
  expectNoGap();

  search('12');
  await loadMore();
  expect(shownIds('12')).toEqual(['129', '128', '127', '126', '125', '124', '123', '122', '121', '120', '112', '12']);
});

test('nor does what was still missing from a search as rooms moved up', async () => {
  await open(200);
  const search = (value?: string) => store.dispatch(RoomCardActions.updateSearchText({ filterId, value }));
  search('5');
  await loadMore();
  // The gate is set before the snapshot, so that a load which the snapshot sets off is the one
  // held until the search is over.
  const release = hold();
  for (let number = 1; number <= 10; number += 1) makeCard(`${number}`);
  await announce();
  search();
  await release();
  expectNoGap();
});

test('a load that fails is tried again, but not in a hurry', async () => {
  await open(60);
  jest.spyOn(console, 'error').mockImplementation();
  mockServer.gate = Promise.reject(new Error('offline'));
  await loadMore();
  expect(page()).toMatchObject({ isLoadingMore: false, cursorContext: { hasError: true, hasMore: true } });
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  const { loads } = mockServer;
  await loadMore();
  // The list counts as loading at once, but no request goes out until the timers move on. The
  // failed gate was used up by the first try, so the second succeeds.
  expect([page()?.isLoadingMore, mockServer.loads]).toEqual([true, loads]);
  await jest.advanceTimersByTimeAsync(3000);
  jest.useRealTimers();
  expect(page()).toMatchObject({ isLoadingMore: false, cursorContext: { hasError: false, hasMore: false } });
  expect(shownIds()).toHaveLength(60);
});

test('rooms pushed off the live page without network come back with it', async () => {
  await open(120);
  await loadMore();
  jest.spyOn(console, 'error').mockImplementation();
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  mockServer.gate = Promise.reject(new Error('offline'));
  makeCard('1');
  await announce();
  // Room 71 is missing for now: room 1, 120 to 72, and 70 to 21 make 100. The repeated load brings
  // it back as the 101st.
  expect(shownIds()).toHaveLength(100);
  await jest.advanceTimersByTimeAsync(3000);
  jest.useRealTimers();
  expectNoGap();
  expect(shownIds()).toHaveLength(101);
});

test('a member sees the own card of a room, also where both of its cards are on different pages', async () => {
  await open(49);
  const lastEventAt = new Date(0);
  makeCard('last', { lastEventAt, unread: true });
  // With the same time, the two cards come after the 49 other rooms, in places 50 and 51, so the
  // end of the live page falls between them. The card for everybody must not replace the member's
  // own, whichever arrives last.
  makeCard('last', { id: `last@${'0'.repeat(20)}`, type: 'pool', userId: nullId, lastEventAt });
  await announce();
  await loadMore();
  expect(store.getState().roomCard.roomCards.last).toMatchObject({ type: 'member', unread: true });
});
