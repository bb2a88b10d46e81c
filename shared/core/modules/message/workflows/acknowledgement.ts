import { call, delay, fork, select, takeEvery } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import { HttpError } from '../../../backend/errors';
import { updateNetworkState } from '../../app/actions';
import { focusRoom, seeMessage } from '../../room/actions';
import { selectIsCurrentUserRoomMember } from '../../room/selectors';
import { selectCurrentUserId } from '../../user/selectors';

type SeenMessage = ReturnType<typeof seeMessage>['payload'];

/** Whoever reads on quickly is not followed message by message. */
const PAUSE_MS = 300;

/** Answers whether the back end has heard of it, be it to refuse. */
function* acknowledgeReading({ roomId, messageId }: SeenMessage) {
  if (!(yield* select(selectIsCurrentUserRoomMember(roomId)))) return true;
  try {
    yield* call(Api.acknowledgeReading, { roomId, messageId });
  } catch (error) {
    return !HttpError.isWorthRepeating(error);
  }
  return true;
}

/** Tells the back end how far the user has read. */
export function* acknowledgeReadingMessageSaga() {
  /** By user, since the next one of this phone hasn't read what the one before has; then by room. */
  const untold = new Map<string, Map<string, SeenMessage>>();
  const roomsUnderway = new Set<string>();

  /** What was seen without network is told when there is one again. */
  function* tell(userId: string, roomId: string) {
    const key = `${roomId}@${userId}`;
    if (roomsUnderway.has(key)) return;
    roomsUnderway.add(key);
    try {
      for (;;) {
        const seen = untold.get(userId)?.get(roomId);
        if (!seen || (yield* select(selectCurrentUserId)) !== userId) return;
        if (!(yield* acknowledgeReading(seen))) return;
        if (untold.get(userId)?.get(roomId) === seen) untold.get(userId)?.delete(roomId);
        yield* delay(PAUSE_MS);
      }
    } finally {
      roomsUnderway.delete(key);
    }
  }

  yield* takeEvery(seeMessage, function* ({ payload }) {
    const userId = yield* select(selectCurrentUserId);
    if (!userId) return;
    const rooms = untold.get(userId) ?? new Map<string, SeenMessage>();
    untold.set(userId, rooms);
    const known = rooms.get(payload.roomId);
    if (!known || known.createdAt < payload.createdAt) rooms.set(payload.roomId, payload);
    yield* tell(userId, payload.roomId);
  });
  yield* takeEvery(focusRoom, function* ({ payload }) {
    const userId = yield* select(selectCurrentUserId);
    if (userId) yield* tell(userId, payload.roomId);
  });
  yield* takeEvery(updateNetworkState, function* ({ payload: { isInternetReachable } }) {
    const userId = yield* select(selectCurrentUserId);
    if (!userId || !isInternetReachable) return;
    for (const roomId of untold.get(userId)?.keys() ?? []) yield* fork(tell, userId, roomId);
  });
}
