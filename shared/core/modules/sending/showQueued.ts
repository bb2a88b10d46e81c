import { put, select } from 'typed-redux-saga';
import { InputPartitionHelper } from '../../domain/inputPartition/inputPartitionHelper';
import type { UserMessage } from '../../domain/message';
import { trackEvent } from '../../runtime/analytics';
import { BatchActions } from '../../runtime/batching';
import { waitForRestored } from '../../runtime/persistence';
import { waitFor } from '../../runtime/sagaHelpers';
import { DraftStateActions } from '../draft/actions';
import { followAnswered } from '../draft/otherTabs';
import { selectDraft, selectKeptAnswered } from '../draft/selectors';
import { DRAFT_STORAGE_KEY } from '../draft/state';
import { MessageDataStateActions } from '../messageData/actions';
import type { addOfflineMessage } from '../offlineMessage/actions';
import { selectOfflineMessage, selectOfflineMessageByOptimisticId, selectParams } from '../offlineMessage/selectors';
import type { OfflineMessage } from '../offlineMessage/types';
import { selectCurrentUserId } from '../user/selectors';
import type { UserSlice } from '../user/types';
import { updateProgressBar } from './backgroundEngine';
import { createOptimisticMessage } from './optimisticMessage';

function prepareOptimisticMessage(message: OfflineMessage): UserMessage | undefined {
  try {
    return createOptimisticMessage(message);
  } catch (error) {
    console.error('error preparing optimistic message', error);
    return undefined;
  }
}

/** Puts the message into its room. Returns what the room shows of it. */
function* showMessage(queued: OfflineMessage) {
  const message = prepareOptimisticMessage(queued);
  if (!message) return undefined;
  const { id, roomId } = message;
  yield* put(
    MessageDataStateActions.addMessages({
      roomId,
      messages: { [id]: message },
      messageDocs: {},
      shouldActAsNewMessage: false,
    }),
  );
  return message;
}

export function* addOptimisticMessageSaga({ payload }: ReturnType<typeof addOfflineMessage>) {
  // A file may be ready only when somebody else has signed in.
  if ((yield* select(selectCurrentUserId)) !== payload.senderId) return;
  const message = yield* showMessage(
    (yield* select(selectOfflineMessageByOptimisticId(payload.optimisticId))) ?? payload,
  );
  if (!message) return;
  const { queue, sentCount } = yield* select(selectParams);
  updateProgressBar({ value: sentCount + 1, max: queue.length + sentCount }, message.type);
  trackEvent({
    eventName: 'Send Message Add Queue',
    room_id: message.roomId,
    request_id: message.id,
    message_type: message.type,
    queue_length: queue.length,
  });
}

/** The store forgets all messages when somebody signs out. Whoever signs in finds their own waiting ones again. */
export function* rehydrateOfflineMessagesSaga() {
  for (;;) {
    const userId = yield* waitFor(selectCurrentUserId);
    const { queue } = yield* select(selectParams);
    for (const message of queue) yield* showMessage(message);
    yield* waitFor((state: UserSlice) => selectCurrentUserId(state) !== userId);
  }
}

/**
 * The app may have ended when words were in the queue already, and still in their field. Nobody is to send them again, nor
 * to answer with the next ones what these have answered.
 */
export function* clearSentDraftsSaga() {
  yield* waitForRestored(DRAFT_STORAGE_KEY);
  for (const message of (yield* select(selectOfflineMessage)).queue) {
    if (message.type !== 'text' || !message.senderId) continue;
    const { senderId: userId, roomId, text, answerTo } = message;
    const draft = InputPartitionHelper.trimInputPartitions(yield* select(selectDraft(userId, roomId)));
    // Something else has been begun since.
    if (draft.length > 0 && JSON.stringify(draft) !== JSON.stringify(text)) continue;
    if (draft.length > 0) yield* put(DraftStateActions.keep({ userId, id: roomId, text: [] }));
    if (!answerTo || answerTo !== (yield* select(selectKeptAnswered(userId, roomId)))) continue;
    const end = DraftStateActions.keepAnswered({ userId, roomId });
    yield* put(BatchActions({ actions: [end, ...(yield* followAnswered(end.payload))] }));
  }
}
