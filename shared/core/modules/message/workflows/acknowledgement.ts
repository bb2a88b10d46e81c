import { storage } from 'platform/storage';
import { call, delay, fork, put, select, takeEvery } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import { HttpError } from '../../../backend/errors';
import { updateNetworkState } from '../../app/actions';
import { focusRoom, seeMessage, setRoom } from '../../room/actions';
import { selectIsCurrentUserRoomMember, selectRoomUserHistory } from '../../room/selectors';
import { UserActions } from '../../user/actions';
import { selectCurrentUserId } from '../../user/selectors';

type SeenMessage = ReturnType<typeof seeMessage>['payload'];

/** By user, since the next one of this phone hasn't read what the one before has; then by room. */
type Untold = Record<string, Record<string, SeenMessage>>;

const STORAGE_KEY = 'untoldReading';

/** Whoever reads on quickly is not followed message by message. */
const PAUSE_MS = 300;

/** Answers whether the back end has heard of it, be it to refuse. */
async function acknowledgeReading({ roomId, messageId }: SeenMessage): Promise<boolean> {
  try {
    await Api.acknowledgeReading({ roomId, messageId });
  } catch (error) {
    return !HttpError.isWorthRepeating(error);
  }
  return true;
}

/** Tells the back end how far the user has read. */
export function* acknowledgeReadingMessageSaga() {
  const untold: Untold = {};
  const roomsUnderway = new Set<string>();
  let isKept = false;

  /** Phones end an app in the pocket of somebody who is still in the basement. */
  function keep(): void {
    isKept = Object.values(untold).some((rooms) => Object.keys(rooms).length > 0);
    storage.setItem(STORAGE_KEY, untold).catch(console.error);
  }

  function note(userId: string, seen: SeenMessage): void {
    const rooms = untold[userId] ?? {};
    untold[userId] = rooms;
    const known = rooms[seen.roomId];
    if (!known || known.createdAt < seen.createdAt) rooms[seen.roomId] = seen;
  }

  function* tell(userId: string, roomId: string) {
    const key = `${roomId}@${userId}`;
    if (roomsUnderway.has(key)) return;
    roomsUnderway.add(key);
    try {
      for (;;) {
        const seen = untold[userId]?.[roomId];
        if (!seen || (yield* select(selectCurrentUserId)) !== userId) return;
        if (!(yield* call(acknowledgeReading, seen))) {
          keep();
          return;
        }
        if (untold[userId]?.[roomId] === seen) delete untold[userId][roomId];
        if (isKept) keep();
        yield* delay(PAUSE_MS);
      }
    } finally {
      roomsUnderway.delete(key);
    }
  }

  /** What was seen without network is told when there is one again. */
  function* tellAll() {
    const userId = yield* select(selectCurrentUserId);
    if (!userId) return;
    for (const roomId of Object.keys(untold[userId] ?? {})) yield* fork(tell, userId, roomId);
  }

  yield* takeEvery(seeMessage, function* ({ payload }) {
    const userId = yield* select(selectCurrentUserId);
    if (!userId || !(yield* select(selectIsCurrentUserRoomMember(payload.roomId)))) return;
    note(userId, payload);
    yield* tell(userId, payload.roomId);
  });
  // After a restart in the same basement only this device knows of it.
  yield* takeEvery(setRoom, function* ({ payload: { room } }) {
    const seen = untold[(yield* select(selectCurrentUserId)) ?? '']?.[room.id];
    const known = yield* select(selectRoomUserHistory(room.id));
    if (seen && known && known.lastReadMessageCreatedAt < seen.createdAt) yield* put(seeMessage(seen));
  });
  yield* takeEvery(focusRoom, function* ({ payload }) {
    const userId = yield* select(selectCurrentUserId);
    if (userId) yield* tell(userId, payload.roomId);
  });
  yield* takeEvery(updateNetworkState, function* ({ payload: { isInternetReachable } }) {
    if (isInternetReachable) yield* tellAll();
  });
  yield* takeEvery(UserActions.userConnectedToFirebase, tellAll);

  const kept = yield* call(() => storage.getItem<Untold>(STORAGE_KEY).catch(console.error));
  for (const [userId, rooms] of Object.entries(kept ?? {})) {
    for (const seen of Object.values(rooms)) note(userId, { ...seen, createdAt: new Date(seen.createdAt) });
    isKept = true;
  }
  yield* tellAll();
}
