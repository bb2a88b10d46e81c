/*
 * Connects the actions for sending to the sagas that do the work. A text is queued here, while
 * files and locations have sagas of their own; all of them also lead to an update of the room's
 * count of sent messages. The branches are spawned, so that an error in one ends neither the
 * others nor the root.
 */
import { put, select, spawn, takeEvery } from 'typed-redux-saga';
import { i18n } from '../../localisation';
import { isNative } from '../../runtime/isNative';
import { showSuccess } from '../alert/actions';
import { OfflineMessageActions } from '../offlineMessage/actions';
import { selectRoom, selectRoomUserHistory } from '../room/selectors';
import { roomArchivedStatus } from '../room/utils';
import {
  deleteOptimisticMessage,
  sendAudioMessage,
  sendFileMessage,
  sendGeolocationMessage,
  sendTextMessage,
  successSendingMessage,
  updateSentMessagesCount,
} from './actions';
import { oncePerMessage, queueMessage } from './queueMessage';
import { offerKeptUnsentSaga } from './returnUnsent';
import { sendFileMessageSagas } from './sendFileMessage';
import { sendGeolocationMessageSagas } from './sendGeolocationMessage';

export function* sendTextMessageSaga({ payload }: ReturnType<typeof sendTextMessage>) {
  try {
    yield* queueMessage(payload, { type: 'text', text: payload.text });
  } catch (error) {
    // The error stops here: if it left a saga started by takeEvery, it would end the watcher, and
    // later texts would not be queued.
    console.error('error sending text message', error);
  }
}

function* sendTextMessageSagas() {
  yield* takeEvery(sendTextMessage, oncePerMessage(sendTextMessageSaga));
}

/**
 * Needs no more than a room id, so that one worker can serve four actions with different payloads.
 */
function* updateMessageCounterSaga({ payload: { roomId } }: { payload: { roomId: string } }) {
  yield* put(updateSentMessagesCount({ roomId }));
}

/** Elsewhere than on the phone, a conversation that comes back into the list would go unnoticed. */
function* successSendingMessageSaga({ payload: { roomId } }: ReturnType<typeof successSendingMessage>) {
  if (isNative()) return;
  const room = yield* select(selectRoom(roomId));
  const isArchived = roomArchivedStatus(room, yield* select(selectRoomUserHistory(roomId)));
  if (room && isArchived) yield* put(showSuccess({ title: i18n.t('messageSentUnarchiveToaster') }));
}

export function* sendMessageSagas() {
  yield* spawn(sendTextMessageSagas);
  yield* spawn(sendFileMessageSagas);
  yield* spawn(sendGeolocationMessageSagas);
  yield* spawn(offerKeptUnsentSaga);
  yield* takeEvery(
    [sendTextMessage, sendFileMessage, sendAudioMessage, sendGeolocationMessage],
    updateMessageCounterSaga,
  );
  yield* takeEvery(successSendingMessage, successSendingMessageSaga);
}

/**
 * Not among the sagas that sendMessageSagas starts, so it has to be run separately.
 */
export function* deleteOptimisticMessageSaga() {
  yield* takeEvery(deleteOptimisticMessage, function* ({ payload }) {
    yield* put(OfflineMessageActions.deleteOfflineMessage(payload.optimisticId));
  });
}
