import { tabs } from 'platform/tabs';
import { buffers, channel } from 'redux-saga';
import { put, select, takeEvery } from 'typed-redux-saga';
import { BatchActions } from '../../runtime/batching';
import { waitForRestored } from '../../runtime/persistence';
import { setReplyingSourceMessage, unsetReplyingSourceMessage } from '../message/actions';
import { selectCurrentUserId } from '../user/selectors';
import { DraftStateActions } from './actions';
import { DRAFT_STORAGE_KEY } from './state';

type Change = ReturnType<(typeof DraftStateActions)[keyof typeof DraftStateActions]>;
type News = Change & { meta?: { isFromOtherTab?: true } };

/** The conversation may be open here, and its field would still answer what has been answered. */
export function* followAnswered({
  userId,
  roomId,
  messageId,
}: ReturnType<typeof DraftStateActions.keepAnswered>['payload']) {
  if (userId !== (yield* select(selectCurrentUserId))) return [];
  return [messageId ? setReplyingSourceMessage(roomId, messageId) : unsetReplyingSourceMessage(roomId)];
}

function* takeOver(news: News) {
  const change = { ...news, meta: { ...news.meta, isFromOtherTab: true } };
  if (!DraftStateActions.keepAnswered.match(news)) yield* put(change);
  else yield* put(BatchActions({ actions: [change, ...(yield* followAnswered(news.payload))] }));
}

/** What is written in one tab stands in all of them, and what one of them has sent can't be sent by another. */
export function* draftSagas() {
  const news = channel<News>(buffers.expanding());
  const tell = tabs.connect<News>('draft', news.put);
  yield* takeEvery(Object.values(DraftStateActions), (change: News) => {
    if (!change.meta?.isFromOtherTab) tell(change);
  });
  yield* waitForRestored(DRAFT_STORAGE_KEY);
  yield* takeEvery(news, takeOver);
}
