/*
 * Ties the app's state to the push service and the phone's haptics. The sagas log the device in
 * and out with the user, set the language of notifications, clear those that have been read, and
 * decide whether one that arrives in the open app is shown. Login, logout, the clearing at the
 * start and the foreground listener wait until the service is initialised. Each saga is spawned on
 * its own, so a failure in one leaves the others running.
 */
import { push } from 'platform/push';
import type { PushPayload } from 'platform/push/contract';
import { eventChannel } from 'redux-saga';
import { call, select, spawn, takeEvery, takeLatest } from 'typed-redux-saga';
import type { Message, UserMessage } from '../../domain/message';
import { navigationService } from '../../runtime/navigationService';
import { permissions } from '../../runtime/permissions';
import { waitFor } from '../../runtime/sagaHelpers';
import { changeAppState } from '../app/actions';
import { selectIsActive } from '../app/selectors';
import { MessageDataStateActions } from '../messageData/actions';
import { PoolStateActions } from '../pool/actions';
import { selectOnePool } from '../pool/selectors';
import { focusRoom } from '../room/actions';
import { RoomCardStateActions } from '../roomCard/actions';
import { selectAllRoomCards } from '../roomCard/selectors';
import { UserActions } from '../user/actions';
import { selectCurrentUserId } from '../user/selectors';
import { HapticService } from './hapticService';
import { notifications } from './oneSignalNotifications';

function* logInSaga() {
  // A permission may be given before anyone has signed in. The login then waits for a user id,
  // until a newer request takes its place.
  const userId = yield* waitFor(selectCurrentUserId);
  yield* call([notifications, notifications.login], userId);
}

/** A permission just given is no use to a device that the service doesn't know yet. */
function* registerOnLoginSaga() {
  // A channel refuses undefined as an event, so true serves as the bare signal.
  const permissionRequests = eventChannel<true>((emit) => permissions.addOnPermissionRequestListener(() => emit(true)));
  yield* takeLatest(permissionRequests, logInSaga);
  yield* takeLatest(UserActions.userConnectedToFirebase, logInSaga);
}

function* unregisterOnLogoutSaga() {
  yield* takeEvery(UserActions.userDisconnectedFromFirebase, function* () {
    yield* call([notifications, notifications.logout]);
    // Whoever uses the phone next would find them, and could open what they are about.
    yield* call(push.clearNotifications);
  });
}

const isFromSomebodyElse = (message: Message): message is UserMessage => message.type !== 'log' && message.isReply;
/**
 * A message that was changed after its creation bears two different times and is no longer new.
 */
const isUnchanged = ({ createdAt, updatedAt }: Message) => createdAt.getTime() === updatedAt.getTime();

/** A new message in the conversation on screen is felt, since no notification tells of it. */
function* vibrateOnMessageSaga() {
  // The time in milliseconds of the newest message dealt with so far. It only grows.
  let lastVibrationAt = 0;
  yield* takeEvery(MessageDataStateActions.addMessages, function* ({ payload }) {
    const { roomId, messages, shouldActAsNewMessage } = payload;
    if (!shouldActAsNewMessage || navigationService.getCurrentRoomId() !== roomId) return;
    const times = Object.values(messages)
      .filter((message) => isFromSomebodyElse(message) && isUnchanged(message))
      .map(({ updatedAt }) => updatedAt.getTime());
    // With no message left by the filter this is -Infinity, which the next check turns away. Of
    // two messages with the times 5 and 7 only 7 counts, so one action gives one vibration at
    // most.
    const newest = Math.max(...times);
    if (newest <= lastVibrationAt) return;
    // Also while nobody looks: on their return it's no longer new.
    lastVibrationAt = newest;
    // The saga doesn't wait for the phone, so a failure has to be caught on the promise itself.
    if (yield* select(selectIsActive)) HapticService.renderFeedback('vibrate').catch(console.error);
  });
}

function* changeNotificationLanguageOnPoolChangeSaga() {
  // Entering another pool cancels the wait for the former one, whose language could otherwise be
  // set too late.
  yield* takeLatest(PoolStateActions.setPoolLocation, function* ({ payload }) {
    const { poolLanguage } = yield* waitFor(selectOnePool(payload.poolId));
    if (poolLanguage) notifications.setLanguage(poolLanguage);
  });
}

function* clearNotificationsSaga() {
  yield* call([notifications, notifications.ensureInitialized]);
  yield* call(push.clearNotifications);
}

/**
 * Other types give undefined even when they carry a room id, so reading that room doesn't clear
 * them.
 */
const getRoomId = (payload: PushPayload | undefined) =>
  payload?.type === 'room' || payload?.type === 'message' ? payload.room_id : undefined;

/** What has been read, here or on another device, is no news any more. */
function* clearNotificationsOfReadRoomsSaga() {
  const clear = (isRead: (roomId: unknown) => boolean) =>
    push.clearNotifications((payload) => isRead(getRoomId(payload))).catch(console.error);

  yield* takeEvery(focusRoom, ({ payload }) => void clear((roomId) => roomId === payload.roomId));
  // Notifications of the room on screen came while the app was away.
  yield* takeEvery(changeAppState, ({ payload: isActive }) => {
    const shownId = isActive && navigationService.getCurrentRoomId();
    if (shownId) void clear((roomId) => roomId === shownId);
  });

  // The rooms that were unread when the cards last changed. It starts empty, so the first list
  // clears nothing.
  let unreadIds: readonly string[] = [];
  const { setFromSubscription, setPinnedRoomCards, setRoomCard } = RoomCardStateActions;
  yield* takeEvery([setFromSubscription, setPinnedRoomCards, setRoomCard], function* () {
    const cards = yield* select(selectAllRoomCards);
    const isUnread = (roomId: string) => {
      const card = cards[roomId];
      return card?.type === 'member' && card.unread;
    };
    // A room counts as read only if it was unread before and its card is still there. With site
    // and yard unread before, and a list in which site is read and yard is missing, only site is
    // cleared.
    const readIds = new Set<unknown>(unreadIds.filter((roomId) => cards[roomId] && !isUnread(roomId)));
    // Has to follow the line above, which needs the former list.
    unreadIds = Object.keys(cards).filter(isUnread);
    if (readIds.size > 0) void clear((roomId) => readIds.has(roomId));
  });
}

function isAboutRoomOnScreen(payload: PushPayload | undefined): boolean {
  const roomId = getRoomId(payload);
  // Without the first check, a notification without a room id would match a screen without a room,
  // as both are undefined, and be cancelled.
  return roomId !== undefined && roomId === navigationService.getCurrentRoomId();
}

/** Nobody needs to be told of what they are reading. */
function* dontShowNotificationWhenInRoomSaga() {
  yield* call([notifications, notifications.ensureInitialized]);
  notifications.addNotificationListener((payload, show, cancel) => {
    // Stays false when the check throws, so in doubt the notification is shown.
    let isSuperfluous = false;
    try {
      isSuperfluous = isAboutRoomOnScreen(payload);
    } catch (error) {
      console.error('Cannot tell whether a notification is needed', error);
    }
    if (isSuperfluous) cancel();
    else show();
  });
}

export function* notificationsSaga() {
  yield* spawn(registerOnLoginSaga);
  yield* spawn(unregisterOnLogoutSaga);
  yield* spawn(vibrateOnMessageSaga);
  yield* spawn(changeNotificationLanguageOnPoolChangeSaga);
  yield* spawn(clearNotificationsSaga);
  yield* spawn(clearNotificationsOfReadRoomsSaga);
  yield* spawn(dontShowNotificationWhenInRoomSaga);
}
