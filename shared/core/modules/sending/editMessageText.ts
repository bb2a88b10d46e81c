import { call, put, select, takeEvery } from 'typed-redux-saga';
import { Api } from '../../backend/api';
import { i18n } from '../../localisation';
import { showError } from '../alert/actions';
import { MessageActions, MessageStateActions } from '../message/actions';
import { getMessageInputPartitions } from '../message/partitions';
import { sendInTurn } from '../message/sendInTurn';
import { selectStoredMessage } from '../messageData/selectors';
import { getErrorMessage } from './describeError';

type Edit = ReturnType<typeof MessageActions.editMessageTextRequest>;

function sendEdit({ roomId, messageId, text, messageType }: Edit['payload']): Promise<unknown> {
  switch (messageType) {
    case 'text':
      return Api.editMessageText({ roomId, messageId, text });
    case 'audio':
      return Api.editMessageTranscription({ roomId, messageId, transcription: text });
    default:
      return Api.editMessageCaption({ roomId, messageId, caption: text });
  }
}

/** The new words show at once, and go away again if the back end refuses them. */
export function* editMessageText({ payload }: Edit) {
  const { roomId, messageId } = payload;
  yield* put(MessageStateActions.editMessageText(payload));
  try {
    yield* call(sendInTurn, messageId, () => sendEdit(payload));
  } catch (error) {
    console.error('Error in editMessage', error);
    yield* put(showError({ title: i18n.t('internalError'), message: getErrorMessage(error) }));
    const stored = yield* select(selectStoredMessage(roomId, messageId));
    // A picture may have had no caption yet.
    const text = (stored && getMessageInputPartitions(stored)) ?? [];
    yield* put(MessageStateActions.editMessageText({ roomId, messageId, text }));
  }
}

export function* editMessageTextSaga() {
  yield* takeEvery(MessageActions.editMessageTextRequest, editMessageText);
}
