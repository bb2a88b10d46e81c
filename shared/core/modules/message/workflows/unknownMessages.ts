/*
 * Reads messages by their ids from Firestore and puts them in the store. Both exported sagas go
 * through fetchAndAddMessages, which reads chunk by chunk and adds everything in one action at the
 * end.
 */
import { call, put, select } from 'typed-redux-saga';
import { Firestore } from '../../../backend/documents';
import type { Message } from '../../../domain/message';
import { toChunks } from '../../../runtime/helpers';
import { selectCurrentUserId } from '../../user/selectors';
import { addUnknownMessages, fetchingUnknownMessages, type fetchUnknownMessages } from '../actions';
import type { Messages } from '../order';
import { selectAreMessagesBeingLoaded } from '../selectors';

/** Answers those that exist. */
export function* fetchAndAddMessages(roomId: string, messageIds: readonly string[]) {
  if (messageIds.length === 0) return undefined;
  const userId = yield* select(selectCurrentUserId);
  const messages: Record<string, Message> = {};
  for (const ids of toChunks(messageIds)) {
    Object.assign(messages, yield* call(Firestore.getUnknownMessages, ids, roomId, userId ?? '', false));
  }
  // They belong to the user who asked.
  if ((yield* select(selectCurrentUserId)) !== userId) return undefined;
  // Names all the ids that were asked for, as some may have brought no message.
  yield* put(addUnknownMessages({ messages, roomId, initialMessageIds: messageIds }));
  return messages as Messages;
}

/** Messages that are being fetched already are not fetched again. */
export function* fetchUnknownMessagesSaga({
  payload: { roomId, messageIds },
}: ReturnType<typeof fetchUnknownMessages>) {
  const areLoading = yield* select(selectAreMessagesBeingLoaded(roomId, messageIds));
  const missingIds = messageIds.filter((_, at) => !areLoading[at]);
  // Marks them as loading before the read starts, so that a second request finds the mark. The
  // flags match the ids by position: for ids a and b with flags true and false, only b is read.
  yield* put(fetchingUnknownMessages({ roomId, messageIds: missingIds }));
  yield* call(fetchAndAddMessages, roomId, missingIds);
}

export function* fetchAndAddUnknownMessage({ roomId, messageId }: { roomId: string; messageId: string }) {
  const messages = yield* call(fetchAndAddMessages, roomId, [messageId]);
  return messages?.[messageId];
}
