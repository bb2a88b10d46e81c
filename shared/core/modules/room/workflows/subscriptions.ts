/*
 * Turns Firestore listeners into store updates for one room, for the rooms of a pool and for the
 * members of a room. For each of the three, a saga gives takeCountedDeep the actions that start
 * and stop it, a follower, a closing step and a key. The follower opens its channels, registers
 * how to close them and then stays in readQuietly until they end or fail. Each delivery goes to a
 * receiving saga, which puts the result in the store.
 */
import { buffers, type EventChannel, eventChannel, type TakeableChannel } from 'redux-saga';
import { call, put, select, spawn } from 'typed-redux-saga';
import { Firestore } from '../../../backend/documents';
import type { Identified } from '../../../backend/normalisers/reading';
import type { RawRoom } from '../../../backend/raw';
import type { Room, RoomMember, UserRoom } from '../../../domain/room';
import { ZSchemaRemarkableColumns } from '../../../domain/schema/columnTypes';
import { i18n } from '../../../localisation';
import { navigationService } from '../../../runtime/navigationService';
import { takeCountedDeep, takeFirstAndDebounce, waitFor } from '../../../runtime/sagaHelpers';
import { showInfo } from '../../alert/actions';
import { clearLoader, setLoader } from '../../loader/actions';
import { LoaderStatus } from '../../loader/types';
import { findAndFetchUnknownUsers } from '../../message/utils';
import { startOnPool } from '../../pool/actions';
import { selectCurrentPoolId, selectFetchedPoolOnce, selectOnePool } from '../../pool/selectors';
import { RoomSchemaVisibilityActions } from '../../roomSchemaVisibility/actions';
import { selectCurrentUserId, selectCurrentUserIsSuperadmin, selectCurrentUserPools } from '../../user/selectors';
import {
  firstRoomsLoaded,
  RoomStateActions,
  setRoom,
  setRoomMembers,
  subscribeToPoolRooms,
  subscribeToRoom,
  subscribeToRoomUsers,
  unsubscribeFromPoolRooms,
  unsubscribeFromRoom,
  unsubscribeFromRoomUsers,
  updateRoomsLoading,
} from '../actions';
import { computeRoomSubscriptionFilterId } from '../subscriptionFilterId';
import type { PoolRoomsQuery } from '../types';
import { getExistingRoomRecordField, getSubscribeToRoomLoaderId } from '../utils';
import { combineLatestChannels } from './combineLatestChannels';
import { toRooms } from './toRooms';

/** A message changes several documents, each of which comes with a snapshot of its own. */
const QUIET_MS = 300;

type RoomDocument = Identified<RawRoom>;
/**
 * A channel takes no undefined as a value, so a userHistory that may be missing travels inside an
 * object.
 */
type OwnView = { userHistory?: UserRoom };

/** Of what waits for the reader only the newest is kept: each delivery has all there is to know. */
const openChannel = <Value extends NonNullable<unknown> | null>(
  subscribe: (deliver: (value: Value) => void, fail: (error: Error) => void) => () => void,
): EventChannel<Value> =>
  eventChannel<Value>(
    (deliver) => subscribe(deliver, deliver as unknown as (error: Error) => void),
    buffers.sliding(1),
  );

/** Lasts until the channel ends. A failure of it, or of the worker, is the caller's to catch. */
function* readQuietly<Value>(channel: TakeableChannel<Value>, worker: (value: Value) => unknown) {
  // A generator run through call ends only when the forks attached to it have ended, and it passes
  // their errors on. A fork attached directly to the follower would abort it on failure, past its
  // own try and catch.
  yield* call(function* () {
    yield* takeFirstAndDebounce(channel, QUIET_MS, (value) => {
      // openChannel delivers a failure like any other value, so it has to be turned back into a
      // throw here. Otherwise the worker would get an Error where it expects documents.
      if (value instanceof Error) throw value;
      return worker(value);
    });
  });
}

/**
 * Makes the room's pool the current one, as when a link or a notification has opened the room. False when the user
 * doesn't belong there any more.
 */
function* enterPoolSaga(poolId: string) {
  // Nothing is switched or announced when the pool is already the current one, which is also how
  // later snapshots of the same room pass through.
  if ((yield* waitFor(selectCurrentPoolId)) === poolId) return true;
  yield* waitFor(selectFetchedPoolOnce);
  // While the user's own pools are unknown, nobody counts as a member, and only a superadmin gets
  // past the check below.
  const isMember = poolId in ((yield* select(selectCurrentUserPools)) ?? {});
  const isSuperadmin = yield* select(selectCurrentUserIsSuperadmin);
  // Of the user's own pools, the first ones may have come without this one.
  const pool = isMember ? yield* waitFor(selectOnePool(poolId)) : yield* select(selectOnePool(poolId));
  if (!isMember && !isSuperadmin) {
    yield* put(showInfo({ title: i18n.t('notMemberAnymore') }));
    navigationService.navigate('Home');
    return false;
  }
  // For a superadmin the pool is only looked up, not waited for. When it isn't in the store, the
  // current pool stays, but the answer is still true and the room is received.
  if (pool) {
    yield* put(startOnPool({ poolId }));
    yield* put(showInfo({ title: i18n.t('poolChanged', { name: pool.name }) }));
  }
  return true;
}

function* receiveRoomSaga(roomId: string, document: RoomDocument | null, { userHistory }: OwnView) {
  // A null document means that the room is no longer there. The store hears of it first; the throw
  // then ends the reading, and the catch in followRoomSaga marks the loader as failed.
  if (!document) {
    yield* put(RoomStateActions.roomLeft({ roomId }));
    throw new Error(`The room ${roomId} has gone`);
  }
  const { poolId } = document;
  // The room is not stored when its pool can't be entered. That alone doesn't end the
  // subscription, so a later snapshot goes through the same check.
  if (!(yield* enterPoolSaga(poolId))) return;
  // toRooms works on lists, so the single document goes in as a list of one. If nothing comes
  // back, the store keeps what it has.
  const [room] = yield* toRooms(poolId, [document]);
  if (room) yield* put(setRoom({ room, userHistory }));
}

function* followRoomSaga(register: (close: () => void) => void, { payload }: ReturnType<typeof subscribeToRoom>) {
  const { roomId } = payload;
  try {
    const userId = yield* select(selectCurrentUserId);
    if (!userId) throw new Error('no currentUserid');
    const room = openChannel<RoomDocument | null>((deliver, fail) => Firestore.subscribeToRoom(roomId, deliver, fail));
    const ownView = openChannel<OwnView>((deliver, fail) =>
      Firestore.subscribeToUserRoom({ userId, roomId }, (userHistory) => deliver({ userHistory }), fail),
    );
    // Has to come before the reading, which lasts as long as the channels do. One function closes
    // both, so that neither listener outlives the other.
    register(() => {
      room.close();
      ownView.close();
    });
    yield* put(RoomSchemaVisibilityActions.subscribe({ roomId }));
    yield* readQuietly(
      combineLatestChannels<readonly [RoomDocument | null, OwnView]>(room, ownView),
      ([document, view]) => receiveRoomSaga(roomId, document, view),
    );
  } catch (error) {
    console.error('error in room subscribeSaga', error);
    // The failure stays under the room's loader id until the closing step in subscribeToRoomSaga
    // clears it.
    yield* put(setLoader({ id: getSubscribeToRoomLoaderId(roomId), status: LoaderStatus.FAILURE, error }));
  }
}

/** Keeps one room live, with the signed-in user's own view of it and the schemas that it offers. */
export function* subscribeToRoomSaga() {
  yield* takeCountedDeep(
    subscribeToRoom,
    unsubscribeFromRoom,
    followRoomSaga,
    function* (close, { payload: { roomId } }) {
      yield* put(clearLoader(getSubscribeToRoomLoaderId(roomId)));
      // followRoomSaga registers its close function just before it subscribes to the schema
      // visibility. Without one, as when no user was signed in, there is no such subscription to
      // give back.
      if (!close) return;
      close();
      yield* put(RoomSchemaVisibilityActions.unsubscribe({ roomId }));
    },
    ({ payload }) => payload.roomId,
  );
}

/**
 * The column holds a list of user ids, of which the first counts. A missing column or an empty
 * list gives undefined.
 */
const responsibleOf = ({ record }: Room) =>
  getExistingRoomRecordField<readonly string[]>(record.properties, ZSchemaRemarkableColumns.ROOM_RESPONSIBLE)?.[0];

/** Rooms name people who may have left the pool. */
export const checkUserFromLoadedRooms = ({ data }: ReturnType<typeof firstRoomsLoaded>['payload']) =>
  findAndFetchUnknownUsers(
    data.flatMap(({ room }) =>
      room ? [room.creatorUserId, responsibleOf(room) ?? '', room.lastMessage?.senderId ?? ''] : [],
    ),
  );

/**
 * Each delivery is the whole list, not a difference, so it becomes one complete page: three rooms
 * read give three ids, and hasMore is false.
 */
function* receivePoolRoomsSaga(query: PoolRoomsQuery, documents: readonly RoomDocument[]) {
  const rooms = yield* toRooms(query.poolId, documents);
  const page = {
    data: rooms.map((room) => ({ room })),
    filterId: computeRoomSubscriptionFilterId(query),
    pageResults: { ids: rooms.map(({ id }) => id), hasMore: false },
  };
  yield* put(firstRoomsLoaded(page));
  // It waits for all members of the workspace, for which nobody else should.
  yield* spawn(checkUserFromLoadedRooms, page);
}

function* followPoolRoomsSaga(
  register: (close: () => void) => void,
  { payload: query }: ReturnType<typeof subscribeToPoolRooms>,
) {
  // Checked before the loading flag is set, so that a list nobody can load doesn't appear to be
  // loading.
  const userId = yield* select(selectCurrentUserId);
  if (!userId) {
    console.error('no userid');
    return;
  }
  yield* put(
    updateRoomsLoading({ filterId: computeRoomSubscriptionFilterId(query), isLoading: true, hasError: false }),
  );
  const channel = openChannel<readonly RoomDocument[]>((deliver) =>
    Firestore.subscribeToRooms(userId, query.poolId, undefined, undefined, deliver),
  );
  register(channel.close);
  try {
    yield* readQuietly(channel, (documents) => receivePoolRoomsSaga(query, documents));
  } catch (error) {
    console.error('Cannot follow the rooms of a pool', error);
  }
}

/** Keeps all rooms of a pool live that the user may see. */
export function* subscribeToPoolRoomsSaga() {
  yield* takeCountedDeep(
    subscribeToPoolRooms,
    unsubscribeFromPoolRooms,
    followPoolRoomsSaga,
    function* (close, { payload }) {
      // The follower and the key below compute the same id from the query. An unsubscribe action
      // therefore has to carry a query that gives the same id as the one that subscribed.
      const filterId = computeRoomSubscriptionFilterId(payload);
      // Also covers a list that is given up before its first delivery, which would otherwise go on
      // loading.
      yield* put(updateRoomsLoading({ filterId, isLoading: false, hasError: false }));
      close?.();
    },
    ({ payload }) => computeRoomSubscriptionFilterId(payload),
  );
}

function* receiveRoomMembersSaga(roomId: string, members: readonly RoomMember[]) {
  // The members are shown at once. Spawned, the search for unknown users neither holds up the next
  // delivery nor ends the subscription when it fails.
  yield* put(setRoomMembers({ roomId, members }));
  yield* spawn(
    findAndFetchUnknownUsers,
    members.map(({ userId }) => userId),
  );
}

/** Keeps live who is in a room, and how far each has read. */
export function* subscribeToRoomUsersSaga() {
  yield* takeCountedDeep(
    subscribeToRoomUsers,
    unsubscribeFromRoomUsers,
    function* (register: (close: () => void) => void, { payload: { roomId } }) {
      const channel = openChannel<readonly RoomMember[]>((deliver) =>
        Firestore.subscribeToRoomMembers(roomId, deliver),
      );
      register(channel.close);
      try {
        yield* readQuietly(channel, (members) => receiveRoomMembersSaga(roomId, members));
      } catch (error) {
        console.error('chatConnect err', error);
      }
    },
    (close) => close?.(),
    ({ payload }) => payload.roomId,
  );
}
