import { put, select } from 'typed-redux-saga';
import { InputPartitionHelper } from '../../domain/inputPartition/inputPartitionHelper';
import { BatchActions } from '../../runtime/batching';
import { waitForRestored } from '../../runtime/persistence';
import { DraftStateActions } from '../draft/actions';
import { followAnswered } from '../draft/otherTabs';
import { selectDraft, selectKeptAnswered } from '../draft/selectors';
import { DRAFT_STORAGE_KEY } from '../draft/state';
import { selectOfflineMessage } from '../offlineMessage/selectors';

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
