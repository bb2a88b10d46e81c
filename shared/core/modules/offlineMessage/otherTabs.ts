/*
 * Keeps several tabs from sending the same message. shareQueueSaga tells the others what was sent
 * or taken back here and applies what they tell. takeUpLeftSaga claims the messages of this tab
 * and, when tabs have ended, adopts stored messages whose claim it can get. It reads the queue
 * once at its start, so the queue must be restored by then.
 */
import { tabs } from 'platform/tabs';
import { buffers, channel } from 'redux-saga';
import { call, put, select, takeEvery } from 'typed-redux-saga';
import { BatchActions } from '../../runtime/batching';
import { takeEndedTabs } from '../../runtime/endedTabs';
import { deleteOptimisticMessage, successSendingMessage, type UnsentMessageReference } from '../sending/actions';
import { addOfflineMessage, forgetOfflineMessage, OfflineMessageStateActions } from './actions';
import { selectOfflineMessage, selectOfflineMessageByOptimisticId } from './selectors';
import { readStoredQueue } from './storedQueue';

type News = { outcome: 'sent' | 'takenBack'; reference: UnsentMessageReference };

/** The file is left to the tab that says so. */
function* takeOver({ outcome, reference }: News) {
  const { optimisticId } = reference;
  // News of a message that isn't in this queue changes nothing.
  if (!(yield* select(selectOfflineMessageByOptimisticId(optimisticId)))) return;
  const change = outcome === 'sent' ? successSendingMessage(reference) : deleteOptimisticMessage(reference);
  yield* put(BatchActions({ actions: [...forgetOfflineMessage(optimisticId), change] }));
}

/** A tab that opens finds what the others have queued. What one of them sends or takes back, the others don't send. */
export function* shareQueueSaga() {
  // The buffer grows as needed, so news that comes in before takeEvery listens is kept.
  const news = channel<News>(buffers.expanding());
  const tell = tabs.connect<News>('offlineMessage', news.put);
  yield* takeEvery(successSendingMessage, ({ payload }) => tell({ outcome: 'sent', reference: payload }));
  yield* takeEvery(deleteOptimisticMessage, ({ payload }) => tell({ outcome: 'takenBack', reference: payload }));
  yield* takeEvery(news, takeOver);
}

/** For the tab in whose queue it is. */
const getClaim = (optimisticId: string) => `message ${optimisticId}`;

export function* takeUpLeftSaga() {
  // Ids stay here after their claim is released. The stored queue may still list a message that
  // has just been sent, and without its id here it could be taken up and sent again.
  const knownIds = new Set<string>();
  function note(optimisticId: string): void {
    knownIds.add(optimisticId);
    tabs.claim(getClaim(optimisticId)).catch(console.error);
  }
  for (const { optimisticId } of (yield* select(selectOfflineMessage)).queue) note(optimisticId);
  yield* takeEvery(addOfflineMessage, ({ payload }) => note(payload.optimisticId));
  yield* takeEvery([successSendingMessage, deleteOptimisticMessage], ({ payload }) =>
    tabs.release(getClaim(payload.optimisticId)),
  );
  yield* takeEndedTabs(function* () {
    for (const message of yield* call(readStoredQueue)) {
      const { optimisticId } = message;
      // The set is asked first, so that a message this tab knows isn't claimed again. Without the
      // claim, the message is left alone.
      if (knownIds.has(optimisticId) || !(yield* call(tabs.claim, getClaim(optimisticId)))) continue;
      knownIds.add(optimisticId);
      // note doesn't listen to takeUp, which is why the id and the claim are settled before this.
      yield* put(OfflineMessageStateActions.takeUp(message));
    }
  });
}
