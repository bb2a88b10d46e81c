import { tabs } from 'platform/tabs';
import { buffers, channel } from 'redux-saga';
import { put, select, takeEvery } from 'typed-redux-saga';
import { BatchActions } from '../../runtime/batching';
import { deleteOptimisticMessage, successSendingMessage, type UnsentMessageReference } from '../sending/actions';
import { forgetOfflineMessage } from './actions';
import { selectOfflineMessageByOptimisticId } from './selectors';

type News = { outcome: 'sent' | 'takenBack'; reference: UnsentMessageReference };

/** The file is left to the tab that says so. */
function* takeOver({ outcome, reference }: News) {
  const { optimisticId } = reference;
  if (!(yield* select(selectOfflineMessageByOptimisticId(optimisticId)))) return;
  const change = outcome === 'sent' ? successSendingMessage(reference) : deleteOptimisticMessage(reference);
  yield* put(BatchActions({ actions: [...forgetOfflineMessage(optimisticId), change] }));
}

/** A tab that opens finds what the others have queued. What one of them sends or takes back, the others don't send. */
export function* shareQueueSaga() {
  const news = channel<News>(buffers.expanding());
  const tell = tabs.connect<News>('offlineMessage', news.put);
  yield* takeEvery(successSendingMessage, ({ payload }) => tell({ outcome: 'sent', reference: payload }));
  yield* takeEvery(deleteOptimisticMessage, ({ payload }) => tell({ outcome: 'takenBack', reference: payload }));
  yield* takeEvery(news, takeOver);
}
