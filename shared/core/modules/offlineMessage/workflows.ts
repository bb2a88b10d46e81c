import { call, delay, put, race, select, spawn, takeEvery } from 'typed-redux-saga';
import { fileAllocator } from '../../files/fileAllocator';
import { trackEvent } from '../../runtime/analytics';
import { BatchActions, withoutHurry } from '../../runtime/batching';
import { stagedFiles } from '../fileBucket/stagedFiles';
import { selectMessageInRoom } from '../messageData/selectors';
import { clearSentDraftsSaga } from '../sending/clearSentDrafts';
import { dequeueMessagesSaga } from '../sending/dequeueMessages';
import { fetchAnsweredSaga } from '../sending/fetchAnswered';
import { addOptimisticMessageSaga, rehydrateOfflineMessagesSaga } from '../sending/showQueued';
import { addOfflineMessage, forgetOfflineMessage, OfflineMessageActions, OfflineMessageStateActions } from './actions';
import { shareQueueSaga, takeUpLeftSaga } from './otherTabs';
import { getSendingQueue, selectOfflineMessage, selectOfflineMessageByOptimisticId } from './selectors';
import { waitForRestoredQueue, waitUntilStored } from './storedQueue';

/**
 * How long a file stays for want of a stored queue. On a full phone that can't be written before something has gone, and a
 * message that comes back without its file is looked for at the back end.
 */
const STORING_LIMIT_MS = 10_000;

/** Takes a message out of the queue, and its file off the device. */
export function* deleteOfflineMessageSaga({ payload }: ReturnType<typeof OfflineMessageActions.deleteOfflineMessage>) {
  const message = yield* select(selectOfflineMessageByOptimisticId(payload));
  yield* put(withoutHurry(BatchActions({ actions: forgetOfflineMessage(payload) })));
  if (!message || !('file' in message)) return;
  const { path } = message.file;
  try {
    const { isTooLate } = yield* race({ isStored: call(waitUntilStored, payload), isTooLate: delay(STORING_LIMIT_MS) });
    // Somebody may have sent the same file twice.
    const { queue } = yield* select(selectOfflineMessage);
    if (queue.some((other) => 'file' in other && other.file.path === path)) return;
    // A conversation that isn't open only hears of it later, without network much later, and shows the device's picture.
    const isShown = (yield* select(selectMessageInRoom(message.roomId, payload))) !== undefined;
    if (message.type === 'image' && isShown && !isTooLate) yield* call(stagedFiles.leave, [path]);
    else yield* call([fileAllocator, 'delete'], path);
  } catch (error) {
    console.error('could not delete offline message file', error);
  }
}

/** Once per start. */
export function* trackMessageQueueCountSaga() {
  yield* waitForRestoredQueue();
  const { queue } = yield* select(selectOfflineMessage);
  const sendableQueueSize = getSendingQueue(queue).length;
  yield* call(trackEvent, { eventName: 'Message Queue Initialized', queueSize: queue.length, sendableQueueSize });
}

export function* offlineMessageSagas() {
  yield* takeEvery([addOfflineMessage, OfflineMessageStateActions.takeUp], addOptimisticMessageSaga);
  yield* takeEvery(OfflineMessageActions.deleteOfflineMessage, deleteOfflineMessageSaga);
  yield* shareQueueSaga();
  yield* waitForRestoredQueue();
  yield* takeUpLeftSaga();
  yield* spawn(clearSentDraftsSaga);
  yield* spawn(rehydrateOfflineMessagesSaga);
  yield* spawn(dequeueMessagesSaga);
  yield* spawn(fetchAnsweredSaga);
}
