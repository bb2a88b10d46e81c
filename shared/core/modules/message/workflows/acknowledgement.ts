import { call, select, spawn } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import { HttpError } from '../../../backend/errors';
import type { Message } from '../../../domain/message';
import { takeLatestDeep, waitFor } from '../../../runtime/sagaHelpers';
import { selectIsActive } from '../../app/selectors';
import { MessageDataStateActions } from '../../messageData/actions';
import { focusRoom } from '../../room/actions';
import { selectIsCurrentUserRoomMember, selectRoom, selectRoomUserHistory } from '../../room/selectors';
import { selectCurrentUserId } from '../../user/selectors';
import { MessageHelper } from '../messageHelper';
import { sortMessagesFn } from '../order';

/** Answers whether the back end has heard of it, be it to refuse. */
function* acknowledgeReading(roomId: string, messageId: string) {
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
  // Both by room and user: the next user of this phone hasn't read what the one before has.
  /** The time of the newest message that was acknowledged. Older pages say nothing new. */
  const acknowledgedAt = new Map<string, number>();
  /** What came while nobody was looking, and what was read without network. */
  const untold = new Map<string, readonly Message[]>();

  function* tell(key: string, message: Message) {
    if (yield* acknowledgeReading(message.roomId, message.id)) return;
    untold.set(key, [...(untold.get(key) ?? []), message]);
  }

  function* acknowledgeNewest(roomId: string, arrived: readonly Message[]) {
    if (!(yield* select(selectIsCurrentUserRoomMember(roomId)))) return;
    const key = `${roomId}@${yield* select(selectCurrentUserId)}`;
    const newest = [...arrived, ...(untold.get(key) ?? [])].sort(sortMessagesFn).at(-1);
    if (!newest) return;
    untold.set(key, [newest]);
    yield* waitFor(selectIsActive);
    untold.delete(key);
    const createdAt = newest.createdAt.getTime();
    if (createdAt < (acknowledgedAt.get(key) ?? 0)) return;
    acknowledgedAt.set(key, createdAt);
    // The next messages don't end it: its failure would go unnoticed.
    yield* spawn(tell, key, newest);
  }

  function* acknowledgeArrived({ payload }: ReturnType<typeof MessageDataStateActions.addMessages>) {
    yield* acknowledgeNewest(payload.roomId, Object.values(payload.messages).filter(MessageHelper.isPersisted));
  }

  /** A room that the user had marked as unread is read again as soon as it's on screen. */
  function* acknowledgeOnFocus({ payload: { roomId } }: ReturnType<typeof focusRoom>) {
    if (!(yield* select(selectRoomUserHistory(roomId)))?.isMarkedUnread) {
      yield* acknowledgeNewest(roomId, []);
      return;
    }
    const lastMessage = (yield* select(selectRoom(roomId)))?.lastMessage;
    if (lastMessage) yield* call(acknowledgeReading, roomId, lastMessage.id);
  }

  yield* takeLatestDeep(MessageDataStateActions.addMessages, acknowledgeArrived, ({ payload }) => payload.roomId);
  yield* takeLatestDeep(focusRoom, acknowledgeOnFocus, ({ payload }) => payload.roomId);
}
