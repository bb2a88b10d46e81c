/*
 * Runs the room sagas and reducers in one store that the tests share, with a back end that only
 * notes what it is asked. A change shows in the state as soon as it is dispatched, and the tests
 * then decide when and how the answer comes, and what lists or rooms arrive before it. What counts
 * is what is left afterwards, in the open room as well as in its card in the lists. Before each
 * test ann is connected again, pier is put back with its card, and the noted calls are dropped.
 */
import type { UnknownAction } from '@reduxjs/toolkit';
import { documentDatabase } from 'platform/documents';
import { reachability } from 'platform/network';
import type { ReachabilityReport } from 'platform/network/contract';
import { eventually } from '../../../../testing/eventually';
import { NetworkError } from '../../backend/errors';
import type { UserRoom } from '../../domain/room';
import { BatchActions } from '../../runtime/batching';
import { nullId } from '../../runtime/helpers';
import { getStore, injectReducer, injectSaga } from '../../runtime/store';
import { type AlertSlice, alertReducers } from '../alert';
import { DEFAULT_ROOM_FILTERS } from '../filter';
import { type LoaderSlice, loaderReducers } from '../loader';
import { poolReducers } from '../pool';
import {
  type RoomCardSlice,
  RoomCardStateActions,
  RoomCardUtils,
  roomCardReducers,
  selectFilteredRoomCards,
} from '../roomCard';
import { schemaReducers } from '../schema';
import { UserActions, userReducers } from '../user';
import {
  changeRoomUsersRequest,
  connectRoomToExternal,
  firstRoomsLoaded,
  geolocationContextHover,
  importRooms,
  markRoomRead,
  markRoomUnread,
  RoomActions,
  RoomOrCardSelectors,
  type RoomSlice,
  RoomStateActions,
  roomReducers,
  roomSagas,
  seeMessage,
  selectAllRoomsOfPoolAlphaSorted,
  selectIsCurrentUserRoomMember,
  selectRoom,
  selectRoomMembers,
  selectRoomsByPool,
  selectRoomTitle,
  selectRoomUserHistory,
  setRoom,
  setRoomMembers,
  updateRoomRecord,
  updateRoomVisibility,
} from '.';
import { makeMemberCard, makePoolCard, makeRoom } from './testRooms';

/**
 * Holds pairs of method name and payload in the order of the calls. The prefix mock lets the
 * hoisted jest.mock factory below refer to it.
 */
const mockCalls: unknown[] = [];
/**
 * One answer for whatever method is called. A test that needs different answers for successive
 * calls queues them with the Once variants.
 */
const mockAnswer = jest.fn<Promise<unknown>, []>();
jest.mock('platform/identity', () => ({ identity: { onIdentityChange() {}, currentIdentity() {} } }));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => undefined, setItem: async () => {} } }));
jest.mock('../../backend/api', () => ({
  Api: new Proxy(
    {},
    {
      // Any name that is read yields a function, so methods need no listing here. The call is
      // noted before the answer is made, so refused and unanswered requests count too.
      get: (_, name) => (payload: object) => {
        mockCalls.push([name, payload]);
        return mockAnswer();
      },
    },
  ),
}));

const store = getStore<RoomSlice & RoomCardSlice & AlertSlice & LoaderSlice>();
/**
 * Lets promise callbacks that are already due run, with what they set off in turn. Fake timers
 * replace setImmediate as well, so tests that use them advance the clock instead of waiting for
 * this.
 */
const settle = () => new Promise(setImmediate);
/**
 * What the user has of pier, read up to the earliest date used here. A later date, such as new
 * Date(5), therefore counts as having read more.
 */
const ownView: UserRoom = {
  id: 'pier',
  isArchived: false,
  isMarkedUnread: false,
  lastEventAt: new Date(0),
  lastReadMessageCreatedAt: new Date(0),
  notificationFilter: 'all',
};
/**
 * Puts in a single card directly. Tests about lists that arrive dispatch setFromSubscription or
 * setPinnedRoomCards instead, because there the merge with pending changes is what matters.
 */
const setCard = (roomCard: ReturnType<typeof makeMemberCard> | ReturnType<typeof makePoolCard>) =>
  store.dispatch(RoomCardStateActions.setRoomCard({ roomId: roomCard.roomId, roomCard }));

// Reducers and sagas are injected once, as the store lasts for the whole run. Reading a document
// fails unless a test queues one with mockResolvedValueOnce.
beforeAll(() => {
  jest.spyOn(console, 'error').mockImplementation();
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(documentDatabase, 'readDocument').mockRejectedValue(new Error('no network'));
  const reducers = {
    alert: alertReducers,
    loader: loaderReducers,
    pool: poolReducers,
    room: roomReducers,
    roomCard: roomCardReducers,
    schema: schemaReducers,
    user: userReducers,
  };
  for (const [key, reducer] of Object.entries(reducers)) injectReducer(key, reducer);
  injectSaga(roomSagas);
});
// The user is disconnected before being connected again, so that a test does not start with rooms
// of the one before. Clearing the calls and the answer comes last: whatever the setup itself asks
// for is not counted, and answers left in the queue are gone.
beforeEach(() => {
  store.dispatch(UserActions.userDisconnectedFromFirebase());
  store.dispatch(RoomCardStateActions.resetState());
  const userAuth = { uid: 'ann', email: null, phoneNumber: null };
  store.dispatch(UserActions.userConnectedToFirebase({ userAuth }));
  store.dispatch(setRoom({ room: makeRoom('pier'), userHistory: ownView }));
  const lastMessageInfo = { id: 'm', senderId: 'bob', createdAt: new Date(0), type: 'text', text: '' } as const;
  setCard(makeMemberCard('pier', { unread: true, notificationSource: 'all', lastMessageInfo }));
  mockCalls.length = 0;
  mockAnswer.mockReset().mockResolvedValue({});
});

// Both the room and the card start without an emoji, so there is no old value that the change
// could lean on. The selector would take the emoji of the card if the room had none.
test('a room gets its first emoji', () => {
  store.dispatch(setRoom({ room: makeRoom('pier', { emoji: undefined }), userHistory: ownView }));
  setCard(makeMemberCard('pier', { emoji: undefined }));
  store.dispatch(RoomActions.changeRoomEmoji({ roomId: 'pier', emoji: '🚧' }));
  expect(RoomOrCardSelectors.selectRoomEmoji('pier')(store.getState())).toBe('🚧');
});

// The second column is what arrives in cards before the answer, the third what must be left after
// it. In the last row the new emoji comes back once, so the old one that follows is a real change
// by somebody else; in the first row the old one is merely late.
test.each([
  ['a list that was on its way brings the old one', ['🏠'], '🚧'],
  ['a colleague chooses another one', ['🌉'], '🌉'],
  ['a colleague takes it back', ['🚧', '🏠'], '🏠'],
])('the emoji of a room is the one that the back end has, also when %s before the answer', async (_, news, last) => {
  // After the answer ten seconds of fake time pass, so that work delayed by less than that is done
  // before the last check.
  jest.useFakeTimers();
  const receive = (emoji?: string) => setCard(makeMemberCard('pier', { emoji }));
  const emoji = () => RoomOrCardSelectors.selectRoomEmoji('pier')(store.getState());
  store.dispatch(setRoom({ room: makeRoom('pier', { emoji: '🏠' }), userHistory: ownView }));
  receive('🏠');
  let answer = () => {};
  // A promise runs its executor at once, so answer already holds the real resolver when the action
  // is dispatched.
  mockAnswer.mockReturnValue(new Promise((resolve) => (answer = () => resolve({}))));
  store.dispatch(RoomActions.changeRoomEmoji({ roomId: 'pier', emoji: '🚧' }));
  for (const each of news) receive(each);
  // Until the answer the user's own choice stays on the screen, even in the row where a
  // colleague's emoji has arrived.
  expect(emoji()).toBe('🚧');
  answer();
  await jest.advanceTimersByTimeAsync(10_000);
  jest.useRealTimers();
  expect(emoji()).toBe(last);
});

// The room arrives with a read date of new Date(0), older than the new Date(5) just seen. The
// later date and its message id must survive, while isArchived is taken from what arrived: the two
// are merged by field, not replaced as a whole.
test('on a slow network nobody has read less than a moment before', () => {
  const seen = { messageId: 'news', createdAt: new Date(5) };
  store.dispatch(seeMessage({ roomId: 'pier', ...seen }));
  store.dispatch(setRoom({ room: makeRoom('pier'), userHistory: { ...ownView, isArchived: true } }));
  expect(selectRoomUserHistory('pier')(store.getState())).toEqual({
    ...ownView,
    isArchived: true,
    lastReadMessageId: seen.messageId,
    lastReadMessageCreatedAt: seen.createdAt,
  });
});

/**
 * Builds the update for a name. The const assertion keeps shortText a literal type, which the
 * typed properties ask for.
 */
const title = (value: string) => ({ title: { columnType: 'shortText', value } }) as const;

// Each row gives a name, a function that makes the action, a reader for the state and the value
// expected after the change. pier must start with a different value, or the row proves nothing:
// its card is unread, for instance, so that false can only come from the action. Most rows read
// the card, but members are kept on the room, so readers get both slices.
describe.each<[string, () => UnknownAction, (state: RoomSlice & RoomCardSlice) => unknown, unknown]>([
  [
    'the emoji',
    () => RoomActions.changeRoomEmoji({ roomId: 'pier', emoji: '🚧' }),
    ({ roomCard }) => roomCard.roomCards.pier?.emoji,
    '🚧',
  ],
  [
    'the notifications',
    () => RoomActions.changeNotificationFilter({ roomId: 'pier', notificationFilter: 'only_mentions' }),
    RoomOrCardSelectors.selectRoomNotificationFilter('pier'),
    'only_mentions',
  ],
  [
    'the visibility',
    () => updateRoomVisibility({ roomId: 'pier', visibility: 'pool' }),
    ({ roomCard }) => roomCard.roomCards.pier?.visibility,
    'pool',
  ],
  [
    'the record',
    () => updateRoomRecord({ roomId: 'pier', update: title('Pier 2') }),
    ({ roomCard }) => roomCard.roomCards.pier?.title,
    'Pier 2',
  ],
  [
    'the mark of a read room',
    () => markRoomRead({ roomId: 'pier', currentValue: true }),
    ({ roomCard }) => (roomCard.roomCards.pier as { unread?: boolean }).unread,
    false,
  ],
  [
    'who is in the room',
    () => changeRoomUsersRequest({ roomId: 'pier', addedUserIds: ['ann', 'cara'], removedUserIds: ['bob'] }),
    (state) => Object.keys(selectRoom('pier')(state)?.members ?? {}).join(),
    'ann,cara',
  ],
  ['a pin', () => RoomActions.pin({ roomId: 'pier' }), ({ roomCard }) => roomCard.roomCards.pier?.pinned, true],
])('%s', (_what, change, read, changed) => {
  // The first look comes before any await, so the value can not be due to the answer. The second
  // shows that a good answer does not disturb it. One call is expected even where people are both
  // added and removed.
  test('changes at once', async () => {
    store.dispatch(change());
    expect(read(store.getState())).toBe(changed);
    await settle();
    expect(read(store.getState())).toBe(changed);
    expect(mockCalls).toHaveLength(1);
  });

  // The slices are taken before the change and compared by value, since an undone change may leave
  // new objects with the old content. The alert is compared by identity: any new one will do,
  // whatever it says.
  test('is as it was when the back end refuses, and people learn of it', async () => {
    const { alert, room, roomCard } = store.getState();
    mockAnswer.mockRejectedValue(new Error('refused'));
    store.dispatch(change());
    await settle();
    expect(store.getState().room).toEqual(room);
    expect(store.getState().roomCard.roomCards).toEqual(roomCard.roomCards);
    expect(store.getState().alert).not.toBe(alert);
  });
});

// The mark goes from true to false and back to true before either answer. If the second refusal
// merely restored what it had seen when it was made, false, the room would end as read.
test('an unread room stays one when it was marked as read and again as unread, and both are refused', async () => {
  const { room, roomCard } = store.getState();
  mockAnswer.mockRejectedValue(new Error('refused'));
  store.dispatch(markRoomRead({ roomId: 'pier', currentValue: true }));
  store.dispatch(markRoomUnread({ roomId: 'pier', currentValue: false }));
  await settle();
  expect(store.getState().room).toEqual(room);
  expect(store.getState().roomCard.roomCards).toEqual(roomCard.roomCards);
});

// Only the first call is refused, the one with the status. Restoring the whole record from before
// it would lose Pier 2, which was accepted. The status had no value earlier, so it goes back to a
// column without one, and the card to nullId.
test('a refused edit of the record takes back its own values, also first ones, and no others', async () => {
  mockAnswer.mockRejectedValueOnce(new Error('refused'));
  const status = { columnType: 'selectSingle', value: ['open'] } as const;
  store.dispatch(updateRoomRecord({ roomId: 'pier', update: { status } }));
  store.dispatch(updateRoomRecord({ roomId: 'pier', update: title('Pier 2') }));
  await settle();
  const { room, roomCard } = store.getState();
  const { record } = room.data.roomEntities.entities.pier ?? makeRoom('');
  expect(record.properties).toEqual({ ...title('Pier 2'), status: { columnType: 'selectSingle' } });
  expect(roomCard.roomCards.pier).toMatchObject({ title: 'Pier 2', statusId: nullId });
});

// The second case relies on beforeEach having emptied the rooms, because the first leaves shed in
// the store.
test.each([
  ['the room comes as it was', true],
  ['nobody knows the room yet', false],
])('a new name stays on the screen while %s, and a refusal is told', async (_, isKnown) => {
  // Kept outside the promise so that the test can look at the name while the request is still
  // open.
  let refuse = () => {};
  mockAnswer.mockReturnValue(
    new Promise((_resolve, reject) => {
      refuse = () => reject(new Error('refused'));
    }),
  );
  const nameOf = () => selectRoomTitle('shed')(store.getState());
  const comeAsItWas = () => store.dispatch(setRoom({ room: makeRoom('shed') }));
  if (isKnown) comeAsItWas();
  store.dispatch(updateRoomRecord({ roomId: 'shed', update: title('Store') }));
  await settle();
  // The back end has not taken the change yet and sends the room under its old name, shed. The
  // pending name has to be laid over it again.
  if (isKnown) comeAsItWas();
  // Without a room or a card there is nothing that could show a name, so it stays undefined. The
  // request is made all the same, and its refusal must still raise an alert.
  expect(nameOf()).toBe(isKnown ? 'Store' : undefined);
  const toldBefore = store.getState().alert;
  refuse();
  await settle();
  expect(nameOf()).toBe(isKnown ? 'shed' : undefined);
  expect(store.getState().alert).not.toBe(toldBefore);
});

// The room that is opened brings notificationFilter all, as the back end still has it. The pending
// only_mentions must win over it.
test('a room that was muted without network is still muted for whoever opens it before there is one', async () => {
  let answer = () => {};
  mockAnswer.mockReturnValue(new Promise<void>((resolve) => (answer = resolve)));
  store.dispatch(RoomActions.changeNotificationFilter({ roomId: 'pier', notificationFilter: 'only_mentions' }));
  store.dispatch(setRoom({ room: makeRoom('pier'), userHistory: ownView }));
  expect(RoomOrCardSelectors.selectRoomNotificationFilter('pier')(store.getState())).toBe('only_mentions');
  // Ends the open request here, so that it does not reach into the next test.
  answer();
  await settle();
});

// A list that shows the new emoji proves that the back end has it. The rejection that follows
// would otherwise undo the change, as in the tests of refusals above, and so must find nothing
// left to take back.
test('a change that comes back with the home list was made, whatever becomes of the answer', async () => {
  let loseAnswer = () => {};
  mockAnswer.mockReturnValue(new Promise((_, reject) => (loseAnswer = () => reject(new Error('lost')))));
  store.dispatch(RoomActions.changeRoomEmoji({ roomId: 'pier', emoji: '🚧' }));
  const roomCards = { pier: makeMemberCard('pier', { emoji: '🚧' }) };
  store.dispatch(RoomCardStateActions.setFromSubscription({ filterId: 'home', roomCards }));
  loseAnswer();
  await settle();
  expect(RoomOrCardSelectors.selectRoomEmoji('pier')(store.getState())).toBe('🚧');
});

// Two kinds of list arrive while the pin is open: the home list with a card that is not pinned,
// and then an empty list of pinned rooms. Neither may make the room jump, but the refusal takes it
// out of both places, the card and the ids of the pool.
test('a room just pinned stays where it is while lists arrive that know nothing of it', async () => {
  let refuse = () => {};
  mockAnswer.mockReturnValue(new Promise((_, reject) => (refuse = () => reject(new Error('refused')))));
  store.dispatch(RoomActions.pin({ roomId: 'pier' }));
  const seen = new Set<boolean | undefined>();
  // The state is read in a microtask, after the dispatches that follow in the same turn. A value
  // that is put right at once is thus not noted, only one that could stay on the screen. Listening
  // starts after the pin, so the value from before it is not in the set.
  const stop = store.subscribe(() => queueMicrotask(() => seen.add(store.getState().roomCard.roomCards.pier?.pinned)));
  store.dispatch(
    RoomCardStateActions.setFromSubscription({ filterId: 'home', roomCards: { pier: makeMemberCard('pier') } }),
  );
  await settle();
  store.dispatch(RoomCardStateActions.setPinnedRoomCards({ poolId: 'site', roomCards: {} }));
  await settle();
  // A set keeps distinct values, so a single false in between would show up here. The refusal
  // comes later and does add one.
  expect([...seen]).toEqual([true]);
  refuse();
  await settle();
  stop();
  expect(store.getState().roomCard).toMatchObject({
    roomCards: { pier: { pinned: false } },
    pinnedRoomCardIds: { site: [] },
  });
});

// No list is dispatched here, so the final false can only come from the document, which is not
// from the cache. Right after the dispatch pinned is true, hence the repeated check.
test('a room that is pinned here, and unpinned on another device before any list has it, is pinned nowhere', async () => {
  const document = { id: '', exists: true, metadata: { fromCache: false }, data: () => ({ pinned: false }) };
  jest.spyOn(documentDatabase, 'readDocument').mockResolvedValueOnce(document);
  store.dispatch(RoomActions.pin({ roomId: 'pier' }));
  await eventually(() => expect(store.getState().roomCard.roomCards.pier?.pinned).toBe(false), 3000);
});

// The document says that the room no longer exists. Undoing the pin in the usual way would put the
// old card back, and the list would show a room that is gone.
test('a pin refused because the room is gone does not bring it back', async () => {
  const document = { id: '', exists: false, metadata: { fromCache: false }, data: () => undefined };
  jest.spyOn(documentDatabase, 'readDocument').mockResolvedValueOnce(document);
  mockAnswer.mockRejectedValue(new Error('not found'));
  store.dispatch(RoomActions.pin({ roomId: 'pier' }));
  await settle();
  expect(store.getState().roomCard.roomCards.pier).toBeUndefined();
});

// Both requests share one promise, so a single answer ends them together.
test('a room put away or marked as read comes back with a new message, however late the answer', async () => {
  let answer = () => {};
  mockAnswer.mockReturnValue(new Promise<void>((resolve) => (answer = resolve)));
  store.dispatch(RoomActions.changeArchived({ roomId: 'pier', isArchived: true }));
  store.dispatch(markRoomRead({ roomId: 'pier', currentValue: true }));
  // Sends pier in the home list as unread, with the given last message. The date is the same for
  // any id, so only the id tells a new message from the known one.
  const receive = (id: string) => {
    const lastMessageInfo = { id, senderId: 'bob', createdAt: new Date(0), type: 'text', text: '' } as const;
    const roomCards = { pier: makeMemberCard('pier', { unread: true, lastMessageInfo }) };
    store.dispatch(RoomCardStateActions.setFromSubscription({ filterId: 'home', roomCards }));
    return store.getState().roomCard.roomCards.pier;
  };
  // m is the message that the card had when the user acted, so this list is merely late and the
  // two changes hold.
  expect(receive('m')).toMatchObject({ archived: true, unread: false });
  // Another message id means that something came in after the user had acted. The room then
  // returns to the list as unread, though the requests are still open.
  expect(receive('newer')).toMatchObject({ archived: false, unread: true });
  answer();
  await settle();
  // The late answer confirms changes that are overtaken by now, and must not apply them once more.
  expect(store.getState().roomCard.roomCards.pier).toMatchObject({ archived: false, unread: true });
});

// The selectors ask the room first, so an old open room would hide what a newer card says. The
// values of the card therefore have to reach the room slice too: archived gives way to false, and
// all to only_mentions.
test('a room that was open before is what its card says by now', () => {
  store.dispatch(setRoom({ room: makeRoom('pier'), userHistory: { ...ownView, isArchived: true } }));
  const roomCards = { pier: makeMemberCard('pier', { emoji: '🚧', notificationSource: 'only_mentions' }) };
  store.dispatch(RoomCardStateActions.setFromSubscription({ filterId: 'home', roomCards }));
  const { selectIsRoomArchivedForUser, selectRoomEmoji, selectRoomNotificationFilter } = RoomOrCardSelectors;
  const selectors = [selectIsRoomArchivedForUser, selectRoomEmoji, selectRoomNotificationFilter];
  expect(selectors.map((select) => select('pier')(store.getState()))).toEqual([false, '🚧', 'only_mentions']);
  const { room } = store.getState();
  store.dispatch(RoomCardStateActions.setFromSubscription({ filterId: 'home', roomCards }));
  // The same list again must leave the very same object, or whatever depends on the slice would be
  // computed anew for nothing.
  expect(store.getState().room).toBe(room);
});

// The refusal has to restore pinnedAt along with the flag. With pinned alone the room would be
// back, but without the date that it was pinned at.
test('a room is unpinned until the back end refuses, and then has its old place', async () => {
  const pinnedAt = new Date(5);
  setCard(makeMemberCard('pier', { pinned: true, pinnedAt }));
  mockAnswer.mockRejectedValue(new Error('refused'));
  store.dispatch(RoomActions.unpin({ roomId: 'pier' }));
  expect(store.getState().roomCard.roomCards.pier?.pinned).toBe(false);
  await settle();
  expect(store.getState().roomCard.roomCards.pier).toMatchObject({ pinned: true, pinnedAt });
});

// A pinned room need not be among the loaded ids of the list. Once unpinned it has to show there,
// although neither the ids nor the cards that arrive mention it: deck comes alone, and pier must
// still follow it.
test('a room just unpinned stays among the others while a list arrives that does not have it yet', async () => {
  const queryContext = { poolId: 'site', userId: 'ann', filters: DEFAULT_ROOM_FILTERS };
  const filterId = RoomCardUtils.computeSubscriptionFilterId(queryContext);
  // Reads the state anew on each call and keeps the ids only, so that order and membership can be
  // compared in one go.
  const listed = () => selectFilteredRoomCards(queryContext)(store.getState()).map(({ id }) => id);
  store.dispatch(RoomCardStateActions.setPageInitialState({ filterId, queryContext }));
  setCard(makeMemberCard('pier', { pinned: true, pinnedAt: new Date(5) }));
  let answer = () => {};
  mockAnswer.mockReturnValue(new Promise<void>((resolve) => (answer = resolve)));
  store.dispatch(RoomActions.unpin({ roomId: 'pier' }));
  expect(listed()).toEqual(['pier']);
  const roomCards = { deck: makeMemberCard('deck', { lastEventAt: new Date() }) };
  // What a list that fits on one page brings about.
  const actions = [
    RoomCardStateActions.setLoadedIds({ filterId, roomCards: {} }),
    RoomCardStateActions.setFromSubscription({ filterId, roomCards }),
  ];
  // Both actions go in one dispatch, the emptied ids first and then the cards, so the list is not
  // seen half done.
  store.dispatch(BatchActions({ actions }));
  await settle();
  expect(listed()).toEqual(['deck', 'pier']);
  // The next pin would wait for it, and leave in the middle of a later test.
  answer();
  await settle();
});

// Four rooms end up with a pin, but a is archived and takes no place. That leaves b, c and pier,
// which makes three, where a fourth is refused in a test below.
test('archived rooms leave their places to other pins', () => {
  for (const roomId of ['a', 'b', 'c']) {
    setCard(makeMemberCard(roomId, { archived: roomId === 'a' }));
    store.dispatch(RoomCardStateActions.setPinned({ poolId: 'site', roomId, at: new Date() }));
  }
  store.dispatch(RoomActions.pin({ roomId: 'pier' }));
  expect(store.getState().roomCard.roomCards.pier?.pinned).toBe(true);
});

// The name is changed with success first, so the one to return to is Pier 2 and not the one from
// the setup. Two blanks are not an empty string, yet they must be refused as well, without a call,
// and both the room and the card get the name back.
test('a blank name is refused, and the old one is back', async () => {
  store.dispatch(updateRoomRecord({ roomId: 'pier', update: title('Pier 2') }));
  await settle();
  mockCalls.length = 0;
  store.dispatch(updateRoomRecord({ roomId: 'pier', update: title('  ') }));
  await new Promise((resolve) => setTimeout(resolve, 10));
  const state = store.getState();
  expect([state.alert.type, mockCalls]).toEqual(['error', []]);
  expect([selectRoomTitle('pier')(state), state.roomCard.roomCards.pier?.title]).toEqual(['Pier 2', 'Pier 2']);
});

// Nothing is awaited between the act and the check: the error has to be there when the dispatch
// returns, and no request may have been made by then.
test.each<[string, () => unknown]>([
  [
    'a fourth pinned room',
    () => {
      // setPinned writes the three pins straight into the state, so they cause no requests that
      // would spoil the empty list of calls. Only the pin of pier goes the way of the user.
      for (const roomId of ['a', 'b', 'c']) {
        setCard(makeMemberCard(roomId));
        store.dispatch(RoomCardStateActions.setPinned({ poolId: 'site', roomId, at: new Date() }));
      }
      store.dispatch(RoomActions.pin({ roomId: 'pier' }));
    },
  ],
  ['a room without a name', () => store.dispatch(updateRoomRecord({ roomId: 'pier', update: title('') }))],
])('%s is refused here already', (_case, act) => {
  act();
  expect([store.getState().alert.type, mockCalls]).toEqual(['error', []]);
});

// office is known by a pool card only, so the user is not in it, and that card brings no message
// that could be read. unknown has neither a room nor a card.
test.each([
  ['a pin of a room that the user is not in', () => RoomActions.pin({ roomId: 'office' })],
  ['a room read without a message', () => markRoomRead({ roomId: 'office', currentValue: true })],
  ['an emoji of an unknown room', () => RoomActions.changeRoomEmoji({ roomId: 'unknown', emoji: '🚧' })],
])('%s asks for nothing', (_case, createAction) => {
  setCard(makePoolCard('office'));
  store.dispatch(createAction());
  expect(mockCalls).toEqual([]);
});

// While the request is open the room arrives with ann and cara: somebody else has added cara and
// removed bob. The refusal may only take back what is still the user's own doing, so dan goes,
// cara stays and bob does not return.
test('a refused change of members takes back nothing that others have changed meanwhile', async () => {
  let refuse = () => {};
  mockAnswer.mockReturnValue(new Promise((_, reject) => (refuse = () => reject(new Error('refused')))));
  store.dispatch(changeRoomUsersRequest({ roomId: 'pier', addedUserIds: ['cara', 'dan'], removedUserIds: ['bob'] }));
  store.dispatch(setRoom({ room: makeRoom('pier', { members: { ann: {}, cara: {} } }), userHistory: ownView }));
  refuse();
  await settle();
  expect(Object.keys(selectRoom('pier')(store.getState())?.members ?? {})).toEqual(['ann', 'cara']);
});

// From ann and bob, the first change adds cara, the second adds dan and removes bob and cara. If
// only the second counts, ann and dan are left; if only the first, ann, bob and cara; if neither,
// the two from the start.
test.each([
  ['the first one is refused', [true, false], 'ann,dan'],
  ['the second one is refused', [false, true], 'ann,bob,cara'],
  ['both are refused', [true, true], 'ann,bob'],
])('of two quick changes of members, what is left is right when %s', async (_, areRefused, expected) => {
  const membersOf = () => Object.keys(selectRoom('pier')(store.getState())?.members ?? {}).sort();
  const answers: (() => void)[] = [];
  for (const isRefused of areRefused) {
    // The promise is not settled here. Its outcome is stored as a function, and the queue gives
    // the first promise to the first call and the second to the next.
    const answer = new Promise((resolve, reject) =>
      answers.push(isRefused ? () => reject(new Error('no')) : () => resolve({})),
    );
    mockAnswer.mockReturnValueOnce(answer);
  }
  store.dispatch(changeRoomUsersRequest({ roomId: 'pier', addedUserIds: ['cara'] }));
  store.dispatch(changeRoomUsersRequest({ roomId: 'pier', addedUserIds: ['dan'], removedUserIds: ['bob', 'cara'] }));
  // A new message brings the room as the back end still has it.
  store.dispatch(setRoom({ room: makeRoom('pier', { members: { ann: {}, bob: {} } }), userHistory: ownView }));
  // Both open changes are applied in order to the room that just came: cara is added and removed
  // again, dan comes and bob goes.
  expect(membersOf()).toEqual(['ann', 'dan']);
  await settle();
  // Asked for again after a lost answer, the first one would undo the second.
  expect(mockCalls).toHaveLength(1);
  // Settling after each answer lets the second request leave and take up its promise before that
  // one is resolved or rejected.
  for (const answer of answers) {
    answer();
    await settle();
  }
  expect(membersOf().join()).toBe(expected);
});

// The list of members holds ann alone, so bob is in the map of the room but not in that list.
// After the change the map has bob and cara, the list only cara. Ann still counts as a member
// until the answer has come, because that is read from what she herself has of the room.
test('who comes and goes shows in the room, and the user by their own card', async () => {
  store.dispatch(setRoomMembers({ roomId: 'pier', members: [{ userId: 'ann', roomId: 'pier' }] }));
  store.dispatch(changeRoomUsersRequest({ roomId: 'pier', addedUserIds: ['cara'], removedUserIds: ['ann'] }));
  expect(Object.keys(selectRoom('pier')(store.getState())?.members ?? {})).toEqual(['bob', 'cara']);
  expect(selectRoomMembers('pier')(store.getState()).map(({ userId }) => userId)).toEqual(['cara']);
  expect(selectIsCurrentUserRoomMember('pier')(store.getState())).toBe(true);
  await settle();
  expect(selectIsCurrentUserRoomMember('pier')(store.getState())).toBe(false);

  // The room comes without a user history. Joining has to make one, and it takes isArchived from
  // the room, which is archived for everybody.
  store.dispatch(setRoom({ room: makeRoom('pier', { isArchivedForAll: true }) }));
  store.dispatch(RoomStateActions.roomJoined({ roomId: 'pier' }));
  expect(store.getState().room.data.roomUserHistoryEntities.entities.pier).toMatchObject({ isArchived: true });
});

// A NetworkError is no refusal: the changes are kept and sent again when the network is back. The
// emoji tests above use fake time for seconds, this one for an hour without network.
test('a whole workspace joins a new room, which keeps its answers, is muted and pinned, though the network is lost right after', async () => {
  jest.useFakeTimers();
  const listeners: ((report: ReachabilityReport) => void)[] = [];
  // The network is said to be lost from the start. Listeners are kept in an array, so the test
  // itself decides when it returns.
  jest.spyOn(reachability, 'read').mockResolvedValue({ isInternetReachable: false });
  jest.spyOn(reachability, 'onReport').mockImplementation((listener) => {
    listeners.push(listener);
    return () => {};
  });
  mockAnswer.mockRejectedValue(new NetworkError('lost', { path: '', elapsedDurationMs: 0, cause: undefined }));
  const addedUserIds = Array.from({ length: 2500 }, (_, index) => `colleague-${index}`);
  store.dispatch(changeRoomUsersRequest({ roomId: 'pier', addedUserIds }));
  store.dispatch(updateRoomRecord({ roomId: 'pier', update: title('Pier 2') }));
  store.dispatch(RoomActions.changeNotificationFilter({ roomId: 'pier', notificationFilter: 'only_mentions' }));
  store.dispatch(RoomActions.pin({ roomId: 'pier' }));
  // Calls made during this hour fail and are dropped from the record next, so that what is counted
  // below was sent after the return of the network.
  await jest.advanceTimersByTimeAsync(3_600_000);
  mockCalls.length = 0;
  mockAnswer.mockResolvedValue({});
  for (const listener of listeners) listener({ isInternetReachable: true });
  await jest.runAllTimersAsync();
  jest.useRealTimers();
  // One request names at most 1000 people. For 2500 that makes parts from 0, 1000 and 2000, where
  // the slice of the last one ends at 500.
  const part = (from: number) => ({ roomId: 'pier', addedUserIds: addedUserIds.slice(from, from + 1000) });
  // Three parts, the name, the notifications and the pin make six. With the number fixed, the
  // comparison below, which leaves the order open, also rules out a request sent twice.
  expect(mockCalls).toHaveLength(6);
  expect(mockCalls).toEqual(
    expect.arrayContaining([
      ['editRoomRecord', { roomId: 'pier', properties: title('Pier 2') }],
      ['changeRoomNotificationFilter', { roomId: 'pier', notificationFilter: 'only_mentions' }],
      ['pinRoom', { roomId: 'pier', poolId: 'site' }],
      ...[0, 1000, 2000].map((from) => ['changeRoomUsers', part(from)]),
    ]),
  );
  expect(Object.keys(selectRoom('pier')(store.getState())?.members ?? {})).toEqual(
    expect.arrayContaining(addedUserIds),
  );
});

// The payload is reshaped on its way: the properties move up into record, and memberIds become
// members. The counter has to return to 0 after a failure too, or the loader would look busy for
// good.
test('an import counts in its loader, and says why it failed', async () => {
  const rooms = [{ record: { properties: title('New') }, memberIds: ['ann'] }];
  store.dispatch(importRooms({ poolId: 'site', rooms }));
  await settle();
  expect(mockCalls).toEqual([
    ['importRoomFromRecords', { poolId: 'site', rooms: [{ record: title('New'), members: ['ann'] }] }],
  ]);
  expect(store.getState().loader.importRooms).toMatchObject({ status: 'success', loadingCounter: 0 });
  mockAnswer.mockRejectedValue(new Error('refused'));
  store.dispatch(importRooms({ poolId: 'site', rooms }));
  await settle();
  expect(store.getState().loader.importRooms).toMatchObject({ status: 'failure', loadingCounter: 0 });
});

// The promise resolves here, and the error is inside the data. The loader is therefore removed and
// not marked as failed, and the alert carries a message of its own for this case.
test('an address that can not be linked is told apart', async () => {
  mockAnswer.mockResolvedValue({ data: { error: 'invalid url' } });
  store.dispatch(connectRoomToExternal({ loaderId: 'link', roomId: 'pier', microsoftStorage: 'https://x' }));
  expect(store.getState().loader.link?.status).toBe('loading');
  await settle();
  expect(store.getState().loader.link).toBeUndefined();
  expect(store.getState().alert).toMatchObject({ message: 'sharepointErrorInvalidUrl' });
});

// The pointer enters b before the leave of a is told. A leave may clear the mark only if it names
// the marker that has it, so the one for a changes nothing and the one for b does.
test('leaving one marker late keeps the mark on the next', () => {
  const hover = (id: string, hovered: boolean) => store.dispatch(geolocationContextHover({ id, hovered }));
  hover('a', true);
  hover('b', true);
  hover('a', false);
  expect(store.getState().room.ui.geolocation.hover).toEqual({ id: 'b' });
  hover('b', false);
  expect(store.getState().room.ui.geolocation.hover).toBeUndefined();
});

// makeRoom is called again on each receipt, so the rooms are equal in content but new as objects.
// The selectors return the same arrays only if the stored rooms are kept when nothing differs.
test('a thousand rooms that come again unchanged change nothing', () => {
  const ids = Array.from({ length: 1000 }, (_, index) => `room-${index}`);
  const receive = () =>
    store.dispatch(
      firstRoomsLoaded({
        data: ids.map((id) => ({ room: makeRoom(id, { lastEventAt: new Date(1) }) })),
        filterId: 'sub-poolId=site',
        pageResults: { ids, hasMore: false },
      }),
    );
  receive();
  const listed = selectRoomsByPool('site')(store.getState());
  const sorted = selectAllRoomsOfPoolAlphaSorted('site')(store.getState());
  expect(listed).toHaveLength(1000);
  receive();
  expect(selectRoomsByPool('site')(store.getState())).toBe(listed);
  expect(selectAllRoomsOfPoolAlphaSorted('site')(store.getState())).toBe(sorted);
});
