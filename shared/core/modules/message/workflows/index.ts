/*
 * Binds the actions about messages to the sagas that carry them out, and re-exports a few sagas
 * for callers that start them by themselves. The sagas for sending, editing, reading and filing
 * set up their own watchers first; the remaining actions are bound here with takeEvery, so a
 * second action doesn't wait for the first to finish.
 */
import { takeEvery } from 'typed-redux-saga';
import { MessageDataStateActions } from '../../messageData/actions';
import { editMessageTextSaga } from '../../sending/editMessageText';
import { deleteOptimisticMessageSaga, sendMessageSagas } from '../../sending/workflows';
import { fetchUnknownMessages, forwardMessageSelection, MessageActions, reactToMessage } from '../actions';
import { findAndFetchUnknownUsers } from '../utils';
import { acknowledgeReadingMessageSaga } from './acknowledgement';
import { attachMessageSagas } from './filing';
import { forwardMessageSelectionSaga } from './forwarding';
import { updateAttachmentGeolocation } from './geolocation';
import { handleReactionsToMessageSaga } from './reactions';
import { fetchUnknownMessagesSaga } from './unknownMessages';

export { updateAttachmentGeolocation } from './geolocation';
export { removeMessage, superadminDeleteMessage } from './removal';
export { fetchAndAddUnknownMessage } from './unknownMessages';

/** People who have left the pool still have said what they said. */
function* fetchUnknownSendersSaga({ payload }: ReturnType<typeof MessageDataStateActions.addMessages>) {
  yield* findAndFetchUnknownUsers(Object.values(payload.messages).map(({ senderId }) => senderId));
}

export function* messageSagas() {
  // These run one after another, so each has to return once its watchers are forked: one that
  // stayed in a loop would keep those below from starting.
  yield* sendMessageSagas();
  yield* editMessageTextSaga();
  yield* deleteOptimisticMessageSaga();
  yield* acknowledgeReadingMessageSaga();
  yield* attachMessageSagas();
  yield* takeEvery(MessageDataStateActions.addMessages, fetchUnknownSendersSaga);
  yield* takeEvery(forwardMessageSelection, forwardMessageSelectionSaga);
  yield* takeEvery(fetchUnknownMessages, fetchUnknownMessagesSaga);
  yield* takeEvery(reactToMessage, handleReactionsToMessageSaga);
  yield* takeEvery(MessageActions.updateAttachmentGeolocation, updateAttachmentGeolocation);
}
