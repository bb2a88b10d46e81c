/*
 * Runs the signed-in room features against a test back end, with a real store, its reducers and
 * its sagas, and checks what the selectors show. Setup seeds users, rooms and one visibility
 * document, then loads the app's modules and starts the store. Each test signs somebody in,
 * dispatches actions or calls the back end as another user, and polls the state until the expected
 * result is there. Store and back end are shared and never reset, so the tests depend on their
 * order: members removed or rooms archived in one are still so in the next.
 */
import 'fake-indexeddb/auto';
import type { Store } from '@reduxjs/toolkit';
import { type BackEnd, startBackEnd } from '../../../../testing/backEnd';
import { callAs } from '../../../../testing/caller';
import { makeDocuments } from '../../../../testing/makeDocuments';
import { type Network, startNetwork } from '../../../../testing/network';
import type { FilterSlice, RoomFilters } from '../filter';
import type { LoaderSlice } from '../loader';
import type { RoomCardSlice } from '../roomCard';
import type { RoomSchemaVisibilitySlice } from '../roomSchemaVisibility';
import type { SchemaSlice } from '../schema';
import type { State as SignedInState } from '../user/testApp';
import type { RoomSlice } from '.';

/**
 * The app's signed-in state together with the slices that are injected in beforeAll, so that
 * selectors of all of them accept it.
 */
type State = SignedInState &
  FilterSlice &
  LoaderSlice &
  RoomCardSlice &
  RoomSchemaVisibilitySlice &
  RoomSlice &
  SchemaSlice;

let backEnd: BackEnd;
let network: Network;
let store: Store<State>;
/**
 * These hold modules that are loaded with require in beforeAll. The typeof imports are types only
 * and load nothing, so no module reads the back end's address before it is set.
 */
let api: typeof import('../../backend/api').Api;
let filter: typeof import('../filter');
let identity: typeof import('platform/identity').identity;
let room: typeof import('.');
let roomCard: typeof import('../roomCard');
let visibility: typeof import('../roomSchemaVisibility');

/** Resolves with the first truthy value. */
async function until<Value>(read: (state: State) => Value): Promise<NonNullable<Value>> {
  // There is no limit in here: a condition that never comes true ends with the timeout of the
  // test. An empty string, 0 and false count as not yet, so waiting for an empty list has to be
  // written as a comparison, as in `pinned(state) === ''`.
  for (;;) {
    const value = read(store.getState());
    if (value) return value;
    await new Promise((resolve) => setTimeout(resolve, 5));
  }
}

beforeAll(async () => {
  backEnd = await startBackEnd();
  // Bob is in every room and ann in all but office. Gil, an external user, is only in pier. Kim
  // belongs to the pool but to no room, and sue to no pool at all. The tests rely on these
  // differences.
  await makeDocuments(backEnd, (make, { collection }) => {
    make.makePool({ id: 'bridge', name: 'Bridge' });
    make.makePool({ id: 'tower', name: 'Tower' });
    make.makeSchema({ id: 'defects', poolId: 'bridge' });
    make.makeUser({ id: 'ann', pools: { bridge: 'standard', tower: 'standard' } });
    make.makeUser({ id: 'bob', pools: { bridge: 'administrator', tower: 'owner' } });
    make.makeUser({ id: 'gil', pools: { bridge: 'external' } });
    make.makeUser({ id: 'kim', username: 'Kim', pools: { bridge: 'external' } });
    make.makeUser({ id: 'sue', username: 'Sue', superRole: 'administrator' });
    make.makeRoom({ id: 'pier', poolId: 'bridge', memberIds: ['bob', 'ann', 'gil'], title: 'Pier' });
    make.makeRoom({ id: 'office', poolId: 'bridge', memberIds: ['bob'], title: 'Office', visibility: 'pool' });
    make.makeRoom({ id: 'deck', poolId: 'bridge', memberIds: ['bob', 'ann'], title: 'Deck' });
    // This document has no whitelist, which is the case that the test about a room without a list
    // of schemas needs.
    collection('roomSchemaVisibilities-projection-41').set('deck', { updatedAt: new Date() });
    make.makeRoom({ id: 'crane', poolId: 'tower', memberIds: ['bob', 'ann'], title: 'Crane' });
  });
  for (const userId of ['ann', 'bob', 'gil', 'kim', 'sue']) await backEnd.createAccount({ userId });

  // These read the back end's address as they load.
  network = await startNetwork(backEnd.url);
  process.env.EXPO_PUBLIC_BACK_END = network.url;
  ({ identity } = require('platform/identity'));
  ({ Api: api } = require('../../backend/api'));
  filter = require('../filter');
  room = require('.');
  roomCard = require('../roomCard');
  visibility = require('../roomSchemaVisibility');
  const { loaderReducers } = require('../loader');
  const { schemaReducers, schemaSagas } = require('../schema');
  const { injectReducer, injectSaga } = require('../../runtime/store');
  const reducers = {
    filter: filter.filterReducers,
    loader: loaderReducers,
    room: room.roomReducers,
    roomCard: roomCard.roomCardReducers,
    roomSchemaVisibility: visibility.roomSchemaVisibilityReducers,
    schema: schemaReducers,
  };
  for (const [key, reducer] of Object.entries(reducers)) injectReducer(key, reducer);
  // The reducers are injected before the app starts and the sagas after it, all of them before a
  // test dispatches its first action.
  store = require('../user/testApp').startApp().store;
  const workflows = [
    room.roomSagas,
    schemaSagas,
    filter.filterSagas,
    visibility.roomSchemaVisibilitySagas,
    roomCard.roomCardSaga,
  ];
  for (const workflow of workflows) injectSaga(workflow);
}, 60_000);
afterAll(async () => {
  // The network was started on top of the back end's address, so it stops before the back end
  // does.
  await network.stop();
  await backEnd.stop();
});

const query = (userId: string, filters: Partial<RoomFilters> = {}) => ({
  poolId: 'bridge',
  userId,
  filters: { ...filter.DEFAULT_ROOM_FILTERS, ...filters },
});
/**
 * Joins the ids in list order, so one string comparison checks both which rooms are listed and how
 * they are sorted: 'deck pier' isn't 'pier deck'.
 */
const idsOf = (list: readonly { id: string }[]) => list.map(({ id }) => id).join(' ');
/**
 * The default context is built at each call rather than once, because `filter` is only loaded when
 * beforeAll has run.
 */
const listed = (state: State, context = query('ann')) => idsOf(roomCard.selectFilteredRoomCards(context)(state));
const pinned = (state: State) => idsOf(roomCard.selectFilteredPinnedRoomCards(query('ann'))(state));
/**
 * Without a context, undefined is passed on and listed falls back to ann's default query.
 */
const untilListed = (ids: string, context?: ReturnType<typeof query>) =>
  until((state) => listed(state, context) === ids);

async function signInAs(userId: string) {
  await identity.signInWithCustomToken(await backEnd.customToken(userId));
  // Waits for the pool as well as for the user, since the queries here are for bridge and one test
  // leaves the user in tower.
  await until(({ user, pool }) => user.currentUser?.id === userId && pool.currentLocation?.poolId === 'bridge');
}

/** The home screen. */
async function openList(context: ReturnType<typeof query>) {
  const { poolId, userId } = context;
  store.dispatch(roomCard.RoomCardActions.subscribeToPinned({ poolId, userId }));
  store.dispatch(roomCard.RoomCardActions.subscribe(context));
  // Only the pinned cards are waited for. The filtered list may still be on its way, so callers go
  // on with untilListed or a condition of their own.
  await until((state) => !roomCard.selectArePinnedRoomCardsLoading(state));
}

// Goes through creating, searching, messaging, pinning, archiving and losing rooms as ann, with
// bob acting from outside. It leaves ann out of pier and deck, which later tests build on.
test('the home list follows what two people do with their rooms', async () => {
  await signInAs('ann');
  await openList(query('ann'));
  await untilListed('deck pier');

  const recordProperties = { title: { columnType: 'shortText', value: 'Ramp' } } as const;
  const roomId = await api.createRoomFromRecord({ poolId: 'bridge', members: ['ann'], recordProperties });
  await untilListed(`${roomId} deck pier`);
  store.dispatch(room.changeRoomUsersRequest({ roomId, addedUserIds: ['bob'] }));
  const search = { poolId: 'bridge', filters: { ...filter.DEFAULT_ROOM_FILTERS, searchText: 'RÂ' }, limit: 50 };
  // Bob's card may become searchable some time after the request, so the search is repeated until
  // it turns up. 'RÂ' has to find 'Ramp', so neither case nor accents may matter. Card ids are
  // made of the room and the user, joined by @.
  for (;;) {
    const { result } = await callAs(backEnd, 'bob', 'getRoomCards', search);
    if (idsOf(result as []) === `${roomId}@bob`) break;
  }

  const text = [{ type: 'text', content: 'The crane is here' }];
  await callAs(backEnd, 'bob', 'addTextMessage', { roomId: 'pier', text, optimisticId: 'crane' });
  // Bob's message moves pier from last place to first. It is also the only room with something
  // unread for ann, as the next list shows.
  await untilListed(`pier ${roomId} deck`);
  const unread = query('ann', { readingStatus: 'unread' });
  await openList(unread);
  await untilListed('pier', unread);

  store.dispatch(room.RoomActions.pin({ roomId: 'deck' }));
  // Read right after the dispatch, without waiting: the pin has to show at once, and it moves deck
  // from the plain list to the pinned one.
  expect([pinned(store.getState()), listed(store.getState())]).toEqual(['deck', `pier ${roomId}`]);
  // Loops until the back end has stored the pin. The check after it makes sure that the pin is
  // still shown by then.
  while (!(await backEnd.read('roomCard-1n/deck@ann'))?.pinned);
  expect(pinned(store.getState())).toBe('deck');

  await api.setArchive({ roomId, isArchived: true });
  await untilListed('pier');

  // Pier is in the plain list and deck in the pinned one, so losing both rooms shows that each
  // list drops a room the user was removed from.
  for (const lostId of ['pier', 'deck'])
    await callAs(backEnd, 'bob', 'changeRoomUsers', { roomId: lostId, removedUserIds: ['ann'] });
  await untilListed('');
  await until((state) => pinned(state) === '');
});

test('an open room is live, and a change that is refused goes away again', async () => {
  await signInAs('gil');
  await openList(query('gil', { visibility: 'all' }));
  await untilListed('pier', query('gil', { visibility: 'all' }));
  store.dispatch(room.subscribeToRoom({ roomId: 'pier' }));
  store.dispatch(room.subscribeToRoomUsers({ roomId: 'pier' }));
  // The two members are bob and gil. Pier was made with three, but the first test took ann out.
  // The room and its member list arrive separately, so both are waited for.
  await until((state) => room.selectRoomMembers('pier')(state).length === 2 && room.selectRoom('pier')(state));
  const title = (state: State) => room.RoomSelectors.selectRoomTitle('pier')(state);
  const rename = (value: string) => ({ title: { columnType: 'shortText', value } }) as const;

  await callAs(backEnd, 'bob', 'editRoomRecord', { roomId: 'pier', properties: rename('Pier 2') });
  // The title is kept twice, in the room and in its card, so a rename has to reach both.
  await until((state) => title(state) === 'Pier 2' && state.roomCard.roomCards.pier?.title === 'Pier 2');

  jest.spyOn(console, 'warn').mockImplementation();
  store.dispatch(room.updateRoomRecord({ roomId: 'pier', update: rename('Mine') }));
  // Gil's own rename shows in both places before the back end has answered. After the refusal both
  // have to return to 'Pier 2', the last title that was accepted, and not to the seeded 'Pier'.
  expect([title(store.getState()), store.getState().roomCard.roomCards.pier?.title]).toEqual(['Mine', 'Mine']);
  await until((state) => title(state) === 'Pier 2' && state.roomCard.roomCards.pier?.title === 'Pier 2');

  const search = { poolId: 'bridge', filters: { ...filter.DEFAULT_ROOM_FILTERS, visibility: 'all' }, limit: 50 };
  // Gil gets only pier although he asks for all rooms: office is visible to the pool, but he is an
  // external user and no member of it.
  expect(idsOf((await callAs(backEnd, 'gil', 'getRoomCards', search)).result as [])).toBe('pier@gil');
  store.dispatch(room.unsubscribeFromRoom({ roomId: 'pier' }));
});

// Names have to be known for writers who aren't in the member list: kim has left again before gil
// signs in, and sue was never a member.
test('whoever wrote has a name, also a guest who has left and somebody from outside the workspace', async () => {
  await callAs(backEnd, 'bob', 'changeRoomUsers', { roomId: 'pier', addedUserIds: ['kim'] });
  const write = (userId: string) => {
    const text = [{ type: 'text', content: 'Hello' }];
    return callAs(backEnd, userId, 'addTextMessage', { roomId: 'pier', text, optimisticId: userId });
  };
  await write('kim');
  // Kim leaves after writing, so when gil signs in only the message still points to her.
  await callAs(backEnd, 'kim', 'changeRoomUsers', { roomId: 'pier', removedUserIds: ['kim'] });
  await signInAs('gil');
  await openList(query('gil'));
  await until(({ user }) => user.users.kim?.username === 'Kim');
  // Sue writes while gil's list is already open, so her name has to arrive with a live update and
  // not with the first load.
  await write('sue');
  await until(({ user }) => user.users.sue?.username === 'Sue');
});

test('what the back end did stays done, though its answers get lost', async () => {
  await signInAs('bob');
  await openList(query('bob'));
  await until((state) => state.roomCard.roomCards.deck);
  const roomId = 'deck';
  // Kept to be compared by identity at the end: the very same alert object means that no new alert
  // was raised in between.
  const { alert } = store.getState();
  // Has to be set before the actions are dispatched, so that it hits exactly the two calls they
  // cause.
  for (const name of ['changeRoomNotificationSource', 'setArchive']) network.loseNextAnswer(name);
  store.dispatch(room.RoomActions.changeNotificationFilter({ roomId, notificationFilter: 'only_mentions' }));
  store.dispatch(room.RoomActions.changeArchived({ roomId, isArchived: true }));
  // Collects each distinct state that a screen could have drawn. Recording starts after both
  // dispatches, so a single entry is expected; a moment back at the old values would add a second
  // one.
  const seen = new Set<string>();
  const look = () => {
    const roomCard = store.getState().roomCard.roomCards.deck;
    seen.add(`${roomCard?.archived} ${roomCard?.type === 'member' && roomCard.notificationSource}`);
  };
  // Screens are drawn once all that a snapshot brings about has happened.
  const stop = store.subscribe(() => queueMicrotask(look));
  // Leaves two seconds for late answers, retries or rollbacks to show up, since their absence
  // can't be waited for.
  await new Promise((resolve) => setTimeout(resolve, 2000));
  stop();
  expect([...seen]).toEqual(['true only_mentions']);
  expect(store.getState().alert).toBe(alert);
  // Reads the stored card too, as the store alone could show values that never reached the back
  // end.
  const card = await backEnd.read('roomCard-1n/deck@bob');
  expect(card).toMatchObject({ archived: true, notificationSource: 'only_mentions' });
});

test('a room that can not be read says why', async () => {
  await signInAs('ann');
  const { documentDatabase } = require('platform/documents') as typeof import('platform/documents');
  jest.spyOn(console, 'error').mockImplementation();
  jest.spyOn(console, 'warn').mockImplementation();
  // Only the next watch fails; later ones go to the real database again. The error is reported
  // before the function that ends the watch has been returned, so the subscription has to cope
  // with an error that comes at once.
  jest.spyOn(documentDatabase, 'watchDocument').mockImplementationOnce((_path, { error }) => {
    error?.(new Error('denied'));
    return () => {};
  });
  store.dispatch(room.subscribeToRoom({ roomId: 'pier' }));
  const loader = await until((state) => state.loader[room.getSubscribeToRoomLoaderId('pier')]);
  expect(loader).toMatchObject({ status: 'failure', error: new Error('denied') });
  store.dispatch(room.unsubscribeFromRoom({ roomId: 'pier' }));
});

test('a room of another pool takes the user there', async () => {
  await signInAs('ann');
  const isOfferKnown = (state: State) => visibility.selectRoomSchemaVisibilities(state).crane;
  store.dispatch(visibility.RoomSchemaVisibilityActions.subscribe({ roomId: 'crane' }));
  await until(isOfferKnown);
  store.dispatch(room.subscribeToRoom({ roomId: 'crane' }));
  // Signing in leaves ann in bridge, while crane belongs to tower. Opening the room has to switch
  // the pool and still deliver the room, and the info alert tells the user about the switch.
  await until((state) => state.pool.currentLocation?.poolId === 'tower' && room.selectRoom('crane')(state));
  expect(store.getState().alert.type).toBe('info');
  // The switch forgets what the rooms of the pool before offered.
  await until(isOfferKnown);
});

test('a room that has no list of schemas offers them all', async () => {
  await signInAs('bob');
  store.dispatch(visibility.RoomSchemaVisibilityActions.subscribe({ roomId: 'deck' }));
  await until((state) => visibility.selectRoomSchemaVisibilities(state).deck);
  const offered = visibility.selectPoolFolderSchemasEnabledForRoom('bridge', 'deck');
  // Defects is the only schema in bridge, so a list of just that one means that nothing is held
  // back.
  await until((state) => idsOf(offered(state)) === 'defects');
});

test('a schema is hidden in a room at once, and stays hidden', async () => {
  await signInAs('bob');
  const { RoomSchemaVisibilityOptimisticActions: actions, RoomSchemaVisibilityOptimisticOperations: operations } =
    visibility;
  const offered = (state: State) => idsOf(visibility.selectPoolFolderSchemasEnabledForRoom('bridge', 'pier')(state));
  store.dispatch(visibility.RoomSchemaVisibilityActions.subscribe({ roomId: 'pier' }));
  await until((state) => visibility.selectRoomSchemaVisibilities(state).pier && offered(state) === 'defects');

  store.dispatch(actions.addOperation(operations.hide.create({ targetId: 'pier', schemaId: 'defects' })));
  // Hidden straight after the dispatch, while the operation is still pending.
  expect(offered(store.getState())).toBe('');
  // Once no operation is pending, the list comes from the stored visibility alone, so it must
  // still be empty then. A whitelist of size 0 offers nothing, whereas a missing one offers every
  // schema.
  await until((state) => visibility.selectOptimisticState(state).operations.length === 0);
  expect(offered(store.getState())).toBe('');
  expect(visibility.selectRoomSchemaVisibilities(store.getState()).pier?.whitelist?.size).toBe(0);
});

test('a room that is deleted while it is open is out of reach', async () => {
  await signInAs('bob');
  jest.spyOn(console, 'error').mockImplementation();
  store.dispatch(room.subscribeToRoom({ roomId: 'office' }));
  // Waits until room and membership are both there, so that the false at the end is a change and
  // not just something that never loaded.
  await until((state) => room.selectIsCurrentUserRoomMember('office')(state) && room.selectRoom('office')(state));
  await callAs(backEnd, 'bob', 'deleteRoom', { roomId: 'office' });
  // The deleted room makes its subscription fail, and the error in that loader is what this
  // selector reads.
  await until(room.selectIsRoomOutOfReach('office'));
  expect(room.selectIsCurrentUserRoomMember('office')(store.getState())).toBe(false);
});
