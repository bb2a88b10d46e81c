/*
 * Keeps the stored card of a room in step with what the current user is to that room. A Firestore
 * document for one room, a join, a leave and a switch of pool are watched separately, and these
 * watchers meet only in the stored cards. Apart from the pool switch, which resets the state, they
 * first read the card that is known, because its being a member card or not decides whether they
 * may replace it.
 */
import { put, select, takeEvery } from 'typed-redux-saga';
import type { RawRoomCard } from '../../../backend/raw';
import { ZSchemaUtils } from '../../../domain/schema';
import { takeCountedDeep } from '../../../runtime/sagaHelpers';
import { PoolActions } from '../../pool/actions';
import { RoomStateActions } from '../../room/actions';
import { selectRoomSchema } from '../../schema/selectors';
import { UserActions } from '../../user/actions';
import { follow } from '../../user/follow';
import { selectCurrentUserId } from '../../user/selectors';
import { RoomCardActions, RoomCardStateActions } from '../actions';
import { normalizeRoomCard } from '../normalisers';
import { firestoreSubscribeToRoomMemberCard } from '../queries';
import { selectRoomCard } from '../selectors';
import { isMemberCard } from '../utils';

function* receiveMemberCardSaga(roomId: string, document: RawRoomCard | null) {
  const known = yield* select(selectRoomCard(roomId));
  // Whoever has just left the room has the card that others have of it, which counts.
  if (known && !isMemberCard(known)) return;
  if (!document) {
    if (known) yield* put(RoomCardStateActions.deleteRoomCard({ roomId }));
    return;
  }
  // The columns come from the room schema of the document's pool, so a document that arrives
  // before that schema is stored is skipped and the known card stays.
  const schema = yield* select(selectRoomSchema(document.poolId));
  if (!schema) return;
  const roomCard = normalizeRoomCard(document, ZSchemaUtils.flattenColumnsDict(schema.rootSection));
  yield* put(RoomCardStateActions.setRoomCard({ roomId, roomCard }));
}

/** For a room that its list doesn't cover, such as the one just read among the unread ones, or one opened by a link. */
export function* subscribeToRoomMemberCardSaga() {
  yield* takeCountedDeep(
    RoomCardActions.subscribeToRoomMemberCard,
    RoomCardActions.unsubscribeFromRoomMemberCard,
    function* (_, { payload: { roomId } }) {
      // The user is read once, when the subscription starts, and the query stays with that id.
      const userId = yield* select(selectCurrentUserId);
      if (!userId) return;
      yield* follow<RawRoomCard | null>(
        (deliver) => firestoreSubscribeToRoomMemberCard(userId, roomId, deliver),
        (document) => receiveMemberCardSaga(roomId, document),
      );
    },
    // The subscription ends with the workflow that follows it.
    () => {},
    ({ payload }) => payload.roomId,
  );
}

export function* roomJoinedSaga() {
  yield* takeEvery(RoomStateActions.roomJoined, function* ({ payload: { roomId } }) {
    const userId = yield* select(selectCurrentUserId);
    const roomCard = yield* select(selectRoomCard(roomId));
    // A member card already holds the user's own flags, which the defaults below would overwrite.
    // Without a card there is nothing to convert.
    if (!userId || !roomCard || isMemberCard(roomCard)) return;
    const own = {
      type: 'member',
      userId,
      isArchivedForUser: false,
      unread: false,
      notificationSource: 'inherit',
    } as const;
    // The own fields are spread last, so that type 'member' replaces the type the card had.
    yield* put(RoomCardStateActions.setRoomCard({ roomId, roomCard: { ...roomCard, ...own } }));
  });
}

export function* roomLeftSaga() {
  yield* takeEvery(RoomStateActions.roomLeft, function* ({ payload: { roomId } }) {
    const roomCard = yield* select(selectRoomCard(roomId));
    if (!isMemberCard(roomCard)) return;
    // Takes off what belongs to the membership, so that only fields any viewer may have go into
    // the pool card. From then on receiveMemberCardSaga ignores documents for this room, a null
    // one included.
    const { userId, isArchivedForUser, unread, notificationSource, pinnedAt, ...common } = roomCard;
    yield* put(RoomCardStateActions.setRoomCard({ roomId, roomCard: { ...common, type: 'pool', pinned: false } }));
  });
}

export function* onSwitchPoolSaga() {
  // Shared by both watchers below. Switching to pool a twice resets the lists once; after a
  // disconnect it is undefined again, so the next switch to a resets them anew.
  let currentPoolId: string | undefined;
  yield* takeEvery(PoolActions.switchPool, function* ({ payload: { poolId } }) {
    // With another role in the same pool, the lists stay open: nobody would fill them again.
    if (poolId === currentPoolId) return;
    currentPoolId = poolId;
    yield* put(RoomCardStateActions.resetState());
  });
  yield* takeEvery(UserActions.userDisconnectedFromFirebase, () => {
    currentPoolId = undefined;
  });
}
