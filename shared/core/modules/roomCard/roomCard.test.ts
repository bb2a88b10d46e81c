/*
 * Checks the rules for what a room list shows, without a saga or a back end. The first group puts
 * single cards through the filter; the others build a state by running actions through the reducer
 * and read it with the selectors, as a screen would. They cover the room just read, the identity
 * of unchanged rows, the move between pinned and ordinary lists, and edits of a record that show
 * on the card.
 */
import { nullId } from '../../runtime/helpers';
import { DEFAULT_ROOM_FILTERS, type RoomFilters } from '../filter';
import { RoomStateActions, updateRoomRecord } from '../room/actions';
import { makeMemberCard, makePoolCard } from '../room/testRooms';
import {
  type RoomCard,
  RoomCardStateActions,
  RoomCardUtils,
  roomCardReducers,
  selectFilteredPinnedRoomCards,
  selectFilteredRoomCards,
} from '.';

jest.mock('platform/identity', () => ({ identity: { onIdentityChange() {}, currentIdentity() {} } }));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => undefined, setItem: async () => {} } }));

const contextOf = (filters: Partial<RoomFilters> = {}) => ({
  poolId: 'site',
  userId: 'ann',
  filters: { ...DEFAULT_ROOM_FILTERS, ...filters },
});

describe('the list shows', () => {
  // The differences between these cards decide the cases: "public" and "hidden" aren't the
  // member's own, and only the superadmin's list shows the private one. "pinned" turns up in no
  // case, because the filter is asked for cards without a pin.
  const cards: readonly RoomCard[] = [
    makeMemberCard('read', { title: 'École', labelIds: ['a', 'b'], statusId: 'open' }),
    makeMemberCard('unread', { unread: true, labelIds: ['c'], responsibleId: 'bob' }),
    makeMemberCard('archived', { archived: true }),
    makeMemberCard('pinned', { pinned: true }),
    makePoolCard('public', { responsibleId: nullId }),
    makePoolCard('hidden', { visibility: 'private' }),
  ];
  test.each<[Partial<RoomFilters>, string]>([
    [{}, 'read unread'],
    [{ visibility: 'all' }, 'read unread public'],
    [{ visibility: 'superadmin' }, 'read unread public hidden'],
    [{ showArchived: true }, 'archived'],
    [{ labelIds: ['b', 'c'] }, 'read unread'],
    [{ labelIds: ['a'] }, 'read'],
    [{ statusId: 'open' }, 'read'],
    [{ responsibleId: 'bob' }, 'unread'],
    [{ visibility: 'all', responsibleId: nullId }, 'public'],
    [{ searchText: 'ecole' }, 'read'],
    [{ visibility: 'all', readingStatus: 'read' }, 'read public'],
    [{ visibility: 'all', readingStatus: 'unread' }, 'unread'],
  ])('with %j: %s', (filters, ids) => {
    // Nothing is sorted here, so the expected ids stand in the order of the cards above.
    const isShown = RoomCardUtils.filter({ ...contextOf(filters), pinned: false });
    expect(cards.filter(isShown).map(({ id }) => id)).toEqual(ids.split(' '));
  });
});

const setCards = (...cards: readonly RoomCard[]) =>
  cards.map((roomCard) => RoomCardStateActions.setRoomCard({ roomId: roomCard.roomId, roomCard }));
/**
 * The explicit undefined makes the reducer start from its initial state; without it, the first
 * action would be taken for the state. With no actions at all, the result would stay undefined,
 * hence the fallback.
 */
const reduce = (...actions: readonly Parameters<typeof roomCardReducers>[1][]) => ({
  roomCard: actions.reduce(roomCardReducers, undefined) ?? roomCardReducers(undefined, { type: '' }),
});

test('the room just read stays in the list of unread ones', () => {
  const queryContext = contextOf({ readingStatus: 'unread' });
  const filterId = RoomCardUtils.computeSubscriptionFilterId(queryContext);
  // justRead and read are stored but on no page. Neither shows by itself; only the id handed to
  // the selector brings justRead in, while read stays out.
  const state = reduce(
    RoomCardStateActions.setPageInitialState({ filterId, queryContext }),
    ...setCards(makeMemberCard('justRead'), makeMemberCard('read')),
    RoomCardStateActions.setFromSubscription({
      filterId,
      roomCards: { unread: makeMemberCard('unread', { unread: true }) },
    }),
  );
  const idsWith = (justReadRoomId?: string) =>
    selectFilteredRoomCards(queryContext, justReadRoomId)(state).map(({ id }) => id);
  expect([idsWith(), idsWith('justRead')]).toEqual([['unread'], ['justRead', 'unread']]);
});

test('a list keeps its rows, and itself, while nothing in it changes', () => {
  const queryContext = contextOf();
  const filterId = RoomCardUtils.computeSubscriptionFilterId(queryContext);
  // Each call builds new card objects with the same content, so the identity checks below fail if
  // the reducer just replaces what it has.
  const receive = (title: string) =>
    RoomCardStateActions.setFromSubscription({
      filterId,
      roomCards: { pier: makeMemberCard('pier', { title }), deck: makeMemberCard('deck') },
    });
  const before = reduce(RoomCardStateActions.setPageInitialState({ filterId, queryContext }), receive('Pier'));
  const select = selectFilteredRoomCards(queryContext);
  const same = { roomCard: roomCardReducers(before.roomCard, receive('Pier')) };
  // An equal context made afresh must find the same selector, or its memory would be lost with
  // every render that builds one.
  expect(selectFilteredRoomCards(contextOf())).toBe(select);
  expect(select(same)).toBe(select(before));
  const renamed = { roomCard: roomCardReducers(before.roomCard, receive('Pier 2')) };
  // Only pier has a new title. The list is a new one, but the row for deck must be the same
  // object.
  expect(select(renamed)[1]).toBe(select(before)[1]);
});

test('pinned rooms stand apart, the last pinned first, and come back to every list', () => {
  const queryContext = contextOf();
  const filterId = RoomCardUtils.computeSubscriptionFilterId(queryContext);
  const pin = (roomId: string, time: number) =>
    RoomCardStateActions.setPinned({ poolId: 'site', roomId, at: new Date(time) });
  // The pins are set out of order, to show that their times decide: b at 2 comes before a at 1.
  // The card for everybody isn't listed, though its pin is the latest.
  const state = reduce(
    RoomCardStateActions.setPageInitialState({ filterId, queryContext }),
    ...setCards(makeMemberCard('a'), makeMemberCard('b'), makePoolCard('public')),
    pin('b', 2),
    pin('a', 1),
    pin('public', 3),
  );
  const pinnedIds = (of = state) => selectFilteredPinnedRoomCards(queryContext)(of).map(({ id }) => id);
  expect(pinnedIds()).toEqual(['b', 'a']);
  const unpinned = {
    roomCard: roomCardReducers(state.roomCard, RoomCardStateActions.setUnpinned({ poolId: 'site', roomId: 'b' })),
  };
  // No subscription has brought b to this page. Unpinning alone must put it there, or it would be
  // in neither list.
  expect([pinnedIds(unpinned), selectFilteredRoomCards(queryContext)(unpinned).map(({ id }) => id)]).toEqual([
    ['a'],
    ['b'],
  ]);

  // Of a pinned room, lists may bring the card for everybody as well. It counts once the room is pinned no more.
  const publicCard = { a: makePoolCard('a') };
  const bring = RoomCardStateActions.setFromSubscription({ filterId, roomCards: publicCard });
  const brought = roomCardReducers(state.roomCard, bring);
  expect(brought.roomCards.a?.type).toBe('member');
  // Losing the pin doesn't bring the card for everybody by itself; it's accepted when the list
  // delivers it again.
  const lost = roomCardReducers(brought, RoomCardStateActions.setPinnedRoomCards({ poolId: 'site', roomCards: {} }));
  expect(roomCardReducers(lost, bring).roomCards.a?.type).toBe('pool');
});

test('an edit of the record shows in those fields that it is about', () => {
  const card = makeMemberCard('pier', { statusId: 'open', labelIds: ['a'], responsibleId: 'bob' });
  const update = {
    status: { columnType: 'selectSingle', value: null },
    labels: { columnType: 'selectMultiple', value: ['b'] },
  } as const;
  const { roomCard } = reduce(
    ...setCards(card),
    updateRoomRecord({ roomId: 'pier', update }),
    RoomStateActions.setRoomEmoji({ roomId: 'unknown', emoji: '🚧' }),
  );
  // An emptied status becomes nullId, while responsibleId, which the update doesn't name, keeps
  // "bob". The whole record is compared, so the emoji for an unknown room must not create a card
  // either.
  expect(roomCard.roomCards).toEqual({
    pier: { ...card, statusId: nullId, labelIds: ['b'], properties: { ...card.properties, ...update } },
  });
});
