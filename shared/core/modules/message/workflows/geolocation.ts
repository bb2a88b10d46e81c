import { call, put, select } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import { i18n } from '../../../localisation';
import { showError } from '../../alert/actions';
import { selectMessageInRoom, selectStoredMessage } from '../../messageData/selectors';
import { type MessageActions, MessageStateActions } from '../actions';
import { MessageHelper } from '../messageHelper';
import { sendInTurn } from '../sendInTurn';

type Change = ReturnType<typeof MessageActions.updateAttachmentGeolocation>;

/** The new place shows at once, and goes away again if the back end refuses it. */
export function* updateAttachmentGeolocation({ payload }: Change) {
  const { roomId, messageId } = payload;
  const message = yield* select(selectMessageInRoom(roomId, messageId));
  if (!MessageHelper.hasGeolocatedAttachment(message)) return;
  yield* put(MessageStateActions.setAttachmentGeolocation(payload));
  try {
    yield* call(sendInTurn, messageId, () => Api.updateMessageAttachmentGeolocation(payload));
  } catch (error) {
    console.error('updateAttachmentGeolocation', error);
    yield* put(showError({ title: i18n.t('updateGeolocationFailed') }));
    const stored = yield* select(selectStoredMessage(roomId, messageId));
    const geolocation = MessageHelper.hasGeolocatedAttachment(stored) ? stored.attachment?.geolocation : undefined;
    yield* put(MessageStateActions.setAttachmentGeolocation({ roomId, messageId, geolocation }));
  }
}
