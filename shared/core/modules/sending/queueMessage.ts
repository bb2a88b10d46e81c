import type { PayloadAction } from '@reduxjs/toolkit';
import { call, put, select } from 'typed-redux-saga';
import { addOfflineMessage } from '../offlineMessage/actions';
import { waitForRestoredQueue } from '../offlineMessage/storedQueue';
import type { OfflineMessageContent } from '../offlineMessage/types';
import { selectCurrentUserId } from '../user/selectors';
import type { NewMessage } from './actions';

export function* getSenderId() {
  const userId = yield* select(selectCurrentUserId);
  if (!userId) throw new Error('no currentUserId');
  return userId;
}

/**
 * From here on the message is safe: it is sent whenever that becomes possible. Who sent it must be given if it took a
 * while to prepare: somebody else may have signed in since.
 */
export function* queueMessage(
  { roomId, optimisticId, answerTo, senderId: knownSenderId }: NewMessage & { senderId?: string },
  content: OfflineMessageContent,
) {
  const senderId = knownSenderId ?? (yield* getSenderId());
  const writtenAt = Date.now();
  yield* waitForRestoredQueue();
  yield* put(addOfflineMessage({ senderId, roomId, optimisticId, writtenAt, answerTo, ...content }));
}

/** Makes of a workflow one that handles each message once: a double tap may bring the same one again. */
export function oncePerMessage<Payload extends NewMessage>(workflow: (action: PayloadAction<Payload>) => Generator) {
  const handledIds = new Set<string>();
  return function* (action: PayloadAction<Payload>) {
    const { optimisticId } = action.payload;
    if (handledIds.has(optimisticId)) return;
    handledIds.add(optimisticId);
    yield* call(workflow, action);
  };
}
