/*
 * Forwards what is selected in one room to another. The selected messages are gathered first, read
 * from the back end where the store lacks them, then queued one by one for the destination, and
 * only then is the selection reset and the screen changed. An error on the way ends in the saga's
 * catch, which shows an alert and keeps the selected messages, so people can try again.
 */
import { call, put, select } from 'typed-redux-saga';
import { i18n } from '../../../localisation';
import { trackEvent } from '../../../runtime/analytics';
import { uuid } from '../../../runtime/device';
import { navigationService } from '../../../runtime/navigationService';
import { showError } from '../../alert/actions';
import { PoolActions } from '../../pool/actions';
import { selectCurrentPoolId, selectPoolLocation } from '../../pool/selectors';
import { selectRoom } from '../../room/selectors';
import { getSenderId, queueMessage } from '../../sending/queueMessage';
import { type forwardMessageSelection, setMessageSelectionProperties } from '../actions';
import { MessageHelper } from '../messageHelper';
import { orderMessages } from '../order';
import {
  selectMessageSelectionAsArray,
  selectMessageSelectionAsMessageList,
  selectMessageSelectionSource,
} from '../selectors';
import { resetSelection } from './resetSelection';
import { fetchAndAddMessages } from './unknownMessages';

/** A gallery shows messages that the conversation hasn't loaded. Nobody wants only some of them forwarded. */
function* gatherSelectedMessages(roomId: string) {
  const messageIds = yield* select(selectMessageSelectionAsArray(roomId));
  const known = yield* select(selectMessageSelectionAsMessageList(roomId));
  const missingIds = messageIds.filter((id) => !known.some((message) => message.id === id));
  if (missingIds.length === 0) return known;
  const fetched = yield* call(fetchAndAddMessages, roomId, missingIds);
  if (!fetched) throw new Error('Could not fetch non-loaded messages');
  const all = orderMessages([...known, ...Object.values(fetched).filter(MessageHelper.isUserMessage)]);
  // Counts before deleted messages are left out, so a deletion alone doesn't fail here. With three
  // selected, two known and one that no longer exists, two stand against three and nothing is
  // forwarded.
  if (all.length !== messageIds.length) throw new Error('Messages could only be partially fetched');
  const existing = all.filter((message) => !MessageHelper.isDeleted(message));
  if (existing.length === 0) throw new Error('The messages were removed meanwhile');
  return existing;
}

function* forwardSelection({
  roomId,
  destRoomId,
  preserveCaptions,
}: ReturnType<typeof forwardMessageSelection>['payload']) {
  const source = yield* select(selectMessageSelectionSource(roomId));
  // The result isn't needed here, but an error from it ends the forwarding before anything is
  // fetched or queued.
  yield* call(getSenderId);
  const messages = yield* call(gatherSelectedMessages, roomId);
  if (source === 'photoGallery') {
    yield* call(trackEvent, { eventName: 'Forward Bulk Photos', room_id: roomId, photo_count: messages.length });
  }
  // The list comes newest first, so it is turned round to queue the oldest first. It is copied
  // because reverse works in place, and the list can be the very one that the selector returned.
  for (const initialMessage of [...messages].reverse()) {
    const content = { type: 'forwarded', initialRoomId: roomId, initialMessage, preserveCaptions } as const;
    yield* call(queueMessage, { roomId: destRoomId, optimisticId: uuid() }, content);
  }
  yield* resetSelection(roomId, 'forward');

  const poolId = (yield* select(selectRoom(destRoomId)))?.poolId;
  const location = poolId && (yield* select(selectPoolLocation(poolId)));
  // Switches only if the destination's pool has a known location and isn't the current one, and
  // does so before navigating to the room.
  if (location && poolId !== (yield* select(selectCurrentPoolId))) yield* put(PoolActions.switchPool(location));
  navigationService.afterForwardingMessageTo(destRoomId);
}

/** Oldest first, as they were written. */
export function* forwardMessageSelectionSaga({ payload }: ReturnType<typeof forwardMessageSelection>) {
  try {
    yield* call(forwardSelection, payload);
  } catch (error) {
    console.error('forwardMessageSelection', error);
    yield* put(showError({ title: i18n.t('forwardMessagesError') }));
    const { roomId } = payload;
    // Only a conversation lets people choose what to forward. A gallery offers again all that it can do with a selection.
    const isInConversation = (yield* select(selectMessageSelectionSource(roomId))) === 'conversation';
    const selectionType = isInConversation ? 'forward' : 'notDefined';
    yield* put(setMessageSelectionProperties({ roomId, selectionType, status: undefined }));
  }
}
