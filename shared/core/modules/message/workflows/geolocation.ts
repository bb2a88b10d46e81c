/*
 * Changes the place of a message's attachment. The saga reads the message from the store and hands
 * requestChange the new place, the one before, the request and the ways to show a place or tell a
 * failure.
 */
import { select } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import type { Geolocation } from '../../../domain/geolocation';
import type { Message } from '../../../domain/message';
import { i18n } from '../../../localisation';
import { showError } from '../../alert/actions';
import { requestChange } from '../../apiCalls/requestChange';
import { selectMessageInRoom } from '../../messageData/selectors';
import { type MessageActions, MessageStateActions } from '../actions';
import { fromMessage } from '../fromMessage';
import { MessageHelper } from '../messageHelper';

type Change = ReturnType<typeof MessageActions.updateAttachmentGeolocation>;

const readPlace = (message: Message) =>
  MessageHelper.hasGeolocatedAttachment(message) ? message.attachment?.geolocation : undefined;

/** The new place shows at once, and goes away again if the back end refuses it. */
export function* updateAttachmentGeolocation({ payload }: Change) {
  const { roomId, messageId } = payload;
  const message = yield* select(selectMessageInRoom(roomId, messageId));
  // A message that is absent, or whose attachment can have no place, ends it here without a
  // request or an alert.
  if (!MessageHelper.hasGeolocatedAttachment(message)) return;
  yield* requestChange<Geolocation | undefined>({
    key: `place ${messageId}`,
    value: payload.geolocation,
    before: readPlace(message),
    request: () => Api.updateMessageAttachmentGeolocation(payload),
    readNews: fromMessage(roomId, messageId, readPlace),
    // Shows whichever place it is given, the new one as well as the earlier one, which is
    // undefined if there was none.
    show: (geolocation) => MessageStateActions.setAttachmentGeolocation({ roomId, messageId, geolocation }),
    tellFailure: () => showError({ title: i18n.t('updateGeolocationFailed') }),
  });
}
