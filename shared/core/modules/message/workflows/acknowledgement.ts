import { call, select } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import type { Message } from '../../../domain/message';
import { takeLatestDeep, waitFor } from '../../../runtime/sagaHelpers';
import { selectIsActive } from '../../app/selectors';
import { MessageDataStateActions } from '../../messageData/actions';
import { focusRoom } from '../../room/actions';
import { selectIsCurrentUserRoomMember, selectRoom, selectRoomUserHistory } from '../../room/selectors';
import { MessageHelper } from '../messageHelper';
import { sortMessagesFn } from '../order';

function* acknowledgeReading(roomId: string, messageId: string) {
  if (!(yield* select(selectIsCurrentUserRoomMember(roomId)))) return;
  try {
    yield* call(Api.acknowledgeReading, { roomId, messageId });
  } catch {
    // The next message tells the same again.
  }
}

/** Tells the back end how far the user has read. */
export function* acknowledgeReadingMessageSaga() {
  /** By room id: the time of the newest message that was acknowledged. Older pages say nothing new. */
  const acknowledgedAt = new Map<string, number>();
  /** By room id: what came while nobody was looking. */
  const unseen = new Map<string, readonly Message[]>();

  function* acknowledgeNewest({ payload }: ReturnType<typeof MessageDataStateActions.addMessages>) {
    const { roomId, messages } = payload;
    if (!(yield* select(selectIsCurrentUserRoomMember(roomId)))) return;
    const arrived = Object.values(messages).filter(MessageHelper.isPersisted);
    const newest = [...arrived, ...(unseen.get(roomId) ?? [])].sort(sortMessagesFn).at(-1);
    if (!newest) return;
    unseen.set(roomId, [newest]);
    yield* waitFor(selectIsActive);
    unseen.delete(roomId);
    const createdAt = newest.createdAt.getTime();
    if (createdAt < (acknowledgedAt.get(roomId) ?? 0)) return;
    acknowledgedAt.set(roomId, createdAt);
    yield* call(acknowledgeReading, roomId, newest.id);
  }

  /** A room that the user had marked as unread is read again as soon as it's on screen. */
  function* acknowledgeOnFocus({ payload: { roomId } }: ReturnType<typeof focusRoom>) {
    if (!(yield* select(selectRoomUserHistory(roomId)))?.isMarkedUnread) return;
    const lastMessage = (yield* select(selectRoom(roomId)))?.lastMessage;
    if (lastMessage) yield* call(acknowledgeReading, roomId, lastMessage.id);
  }

  yield* takeLatestDeep(MessageDataStateActions.addMessages, acknowledgeNewest, ({ payload }) => payload.roomId);
  yield* takeLatestDeep(focusRoom, acknowledgeOnFocus, ({ payload }) => payload.roomId);
}
