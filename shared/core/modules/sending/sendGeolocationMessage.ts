/*
 * Queues a message that carries a place, then may ask whether the room should take that place as
 * its own. A yes runs the workflow that sets it through the API, a no is noted in the memory state
 * so that the question isn't put again. The wish is kept there too, from before the request until
 * its answer, so that it can be repeated after a restart.
 */
import { call, put, race, select, take, takeEvery } from 'typed-redux-saga';
import { Api } from '../../backend/api';
import { untilReached } from '../../backend/untilReached';
import { ZSchemaUtils } from '../../domain/schema';
import { i18n } from '../../localisation';
import { navigationService } from '../../runtime/navigationService';
import { runSagaAsPromise } from '../../runtime/runSagaAsPromise';
import { showAlertHere } from '../../runtime/showAlertHere';
import { showError, showSuccess } from '../alert/actions';
import { MemoryStateActions } from '../memory/actions';
import { selectHasDeniedSetRoomLocation } from '../memory/selectors';
import { selectRoom } from '../room/selectors';
import { selectRoomSchema } from '../schema/selectors';
import { UserActions } from '../user/actions';
import { selectCurrentUserId } from '../user/selectors';
import { sendGeolocationMessage, setRoomLocationFromMessage } from './actions';
import { oncePerMessage, queueMessage } from './queueMessage';

type SharedPlace = ReturnType<typeof setRoomLocationFromMessage>['payload'];

/** Waits for the network, also in the next start, as the message does that brings the place. */
export function* setRoomLocationAndShowToast({ roomId, geolocation }: SharedPlace) {
  const choice = { userId: (yield* select(selectCurrentUserId)) ?? '', key: `location ${roomId}` };
  // Keeps the action itself, before the request is made: dispatching it again later runs this
  // workflow from its start.
  yield* put(MemoryStateActions.keepChoice({ ...choice, action: setRoomLocationFromMessage({ roomId, geolocation }) }));
  try {
    const { isSignedOut } = yield* race({
      isSet: call(untilReached, () => Api.setRoomLocationFromMessage({ roomId, geolocation })),
      isSignedOut: take(UserActions.userDisconnectedFromFirebase),
    });
    // There was no answer yet, so the choice is deliberately not forgotten: it remains for the
    // user who made it.
    if (isSignedOut) return;
  } catch (error) {
    console.error('setRoomLocationFromMessage', error);
    // An error that gets past untilReached counts as a final answer. Keeping the choice would
    // repeat a refused request at the next start.
    yield* put(MemoryStateActions.forgetChoice(choice));
    yield* put(showError({ title: i18n.t('updateGeolocationFailed') }));
    return;
  }
  yield* put(MemoryStateActions.forgetChoice(choice));
  yield* put(showSuccess({ title: i18n.t('successfulyUpdatedAddress') }));
}

export function* deniedSetRoomLocation({ roomId }: SharedPlace) {
  yield* put(MemoryStateActions.deniedSetRoomLocation({ roomId }));
}

/** Asks whether the place is that of the room, which so far has none. */
function* offerRoomLocation({ roomId, geolocation }: SharedPlace) {
  if (yield* select(selectHasDeniedSetRoomLocation(roomId))) return;
  const room = yield* select(selectRoom(roomId));
  const schema = room && (yield* select(selectRoomSchema(room.poolId)));
  const column = schema && ZSchemaUtils.getFirstColumnOfType(schema, 'geolocation');
  // There is no column either when the room or its schema isn't known. A place that the room
  // already has is not replaced.
  if (!column || room.record.properties[column.key]?.value) return;
  // The question names no room: whoever reads it anywhere else would take it for that of another one.
  if (navigationService.getCurrentRoomId() !== roomId) return;

  // Builds the handler for a button. The saga that asked has ended by the time somebody presses
  // it, so the answer has to start a workflow of its own.
  const answer = (workflow: typeof setRoomLocationAndShowToast | typeof deniedSetRoomLocation) => () => {
    // The store reports a workflow that fails.
    runSagaAsPromise(workflow, { roomId, geolocation }).catch(() => {});
  };
  showAlertHere({
    title: i18n.t('setRoomLocationFromMessageAlert.title'),
    message: i18n.t('setRoomLocationFromMessageAlert.explanation'),
    buttons: [
      {
        text: i18n.t('setRoomLocationFromMessageAlert.yes'),
        style: 'default',
        onPress: answer(setRoomLocationAndShowToast),
      },
      { text: i18n.t('setRoomLocationFromMessageAlert.no'), style: 'cancel', onPress: answer(deniedSetRoomLocation) },
    ],
  });
}

export function* sendGeolocationMessageSaga({ payload }: ReturnType<typeof sendGeolocationMessage>) {
  const { geolocation } = payload;
  try {
    // If queueing throws, the question is skipped, as the place has not been shared then.
    yield* queueMessage(payload, { type: 'geolocation', geolocation });
    yield* offerRoomLocation(payload);
  } catch (error) {
    console.error('error sending geolocation message', error);
  }
}

export function* sendGeolocationMessageSagas() {
  yield* takeEvery(sendGeolocationMessage, oncePerMessage(sendGeolocationMessageSaga));
  // Serves the kept action when it is dispatched again; the button runs the same workflow
  // directly.
  yield* takeEvery(setRoomLocationFromMessage, ({ payload }) => setRoomLocationAndShowToast(payload));
}
