import { put, select } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import { i18n } from '../../../localisation';
import { showError } from '../../alert/actions';
import { RoomCardStateActions } from '../../roomCard/actions';
import { selectPinnedRoomsAmount, selectRoomCard } from '../../roomCard/selectors';
import { isMemberCard } from '../../roomCard/utils';
import {
  type markRoomRead,
  markRoomReadFailure,
  type markRoomUnread,
  markRoomUnreadFailure,
  type RoomActions,
  RoomStateActions,
} from '../actions';
import { selectRoomNotificationFilter } from '../roomOrCardSelectors';
import { requestChange } from './request';

/** What a room is like for the signed-in user alone. */

const MAXIMUM_PINNED_ROOMS = 3;

export function* markRoomUnreadSaga({ payload: { roomId, currentValue } }: ReturnType<typeof markRoomUnread>) {
  yield* requestChange(roomId, {
    part: 'unread',
    request: () => Api.markRoomAsUnread({ roomId }),
    isShown: ({ unread }) => unread,
    takeBack: () => [
      showError({ title: i18n.t('errorServer') }),
      markRoomUnreadFailure({ roomId, oldValue: currentValue }),
    ],
  });
}

export function* markRoomReadSaga({ payload: { roomId, currentValue } }: ReturnType<typeof markRoomRead>) {
  const messageId = (yield* select(selectRoomCard(roomId)))?.lastMessageInfo?.id;
  if (!messageId) return;
  yield* requestChange(roomId, {
    part: 'unread',
    request: () => Api.acknowledgeReading({ roomId, messageId }),
    isShown: ({ unread }) => !unread,
    takeBack: () => [
      showError({ title: i18n.t('errorServer') }),
      markRoomReadFailure({ roomId, oldValue: currentValue }),
    ],
  });
}

export function* changeNotificationFilter({ payload }: ReturnType<typeof RoomActions.changeNotificationFilter>) {
  const { roomId } = payload;
  const notificationFilter = (yield* select(selectRoomNotificationFilter(roomId))) ?? 'inherit';
  yield* put(RoomStateActions.setNotificationFilter(payload));
  yield* requestChange(roomId, {
    part: 'notifications',
    request: () => Api.changeRoomNotificationFilter(payload),
    isShown: ({ notificationSource }) => notificationSource === payload.notificationFilter,
    takeBack: () => [
      RoomStateActions.setNotificationFilter({ roomId, notificationFilter }),
      showError({ title: i18n.t('serverError') }),
    ],
  });
}

export function* pinRoomSaga({ payload: { roomId } }: ReturnType<typeof RoomActions.pin>) {
  const roomCard = yield* select(selectRoomCard(roomId));
  if (!isMemberCard(roomCard) || roomCard.pinned) return;
  const { poolId } = roomCard;
  if ((yield* select(selectPinnedRoomsAmount(poolId))) >= MAXIMUM_PINNED_ROOMS) {
    yield* put(showError({ title: i18n.t('roomPinning.tooManyPinnedRooms') }));
    return;
  }
  yield* put(RoomCardStateActions.setPinned({ poolId, roomId, at: new Date() }));
  yield* requestChange(roomId, {
    part: 'pin',
    request: () => Api.pinRoom({ roomId, poolId }),
    isShown: ({ pinned }) => pinned,
    takeBack: () => [
      RoomCardStateActions.setUnpinned({ poolId, roomId }),
      showError({ title: i18n.t('internalError') }),
    ],
  });
}

export function* unpinRoomSaga({ payload: { roomId } }: ReturnType<typeof RoomActions.unpin>) {
  const roomCard = yield* select(selectRoomCard(roomId));
  if (!isMemberCard(roomCard) || !roomCard.pinned) return;
  const { poolId, pinnedAt = new Date() } = roomCard;
  yield* put(RoomCardStateActions.setUnpinned({ poolId, roomId }));
  yield* requestChange(roomId, {
    part: 'pin',
    request: () => Api.unpinRoom({ roomId, poolId }),
    isShown: ({ pinned }) => !pinned,
    takeBack: () => [
      RoomCardStateActions.setPinned({ poolId, roomId, at: pinnedAt }),
      showError({ title: i18n.t('internalError') }),
    ],
  });
}
