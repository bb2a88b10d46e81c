/*
 * Gives members of a room a function that reports a new notification setting to analytics and then
 * dispatches it to the store. For anyone else the function is undefined, so a caller can tell from
 * its absence that there is nothing to offer.
 */
import { useDispatch, useSelector } from 'react-redux';
import type { NotificationFilter } from 'shared/core/domain/room';
import { RoomActions, RoomOrCardSelectors } from 'shared/core/modules/room';
import { trackEvent } from 'shared/core/runtime/analytics';
import type { RoomActionSource } from './useArchive';

type Room = { roomId: string; source: RoomActionSource };

/** Who isn't in a room has nothing to change there. */
export function useRoomNotificationFilter({ roomId, source }: Room) {
  const dispatch = useDispatch();
  const isMember = useSelector(RoomOrCardSelectors.selectIsUserMemberOfRoom(roomId));
  const title = useSelector(RoomOrCardSelectors.selectRoomTitle(roomId)) ?? '';
  const changeNotificationFilter = (notificationFilter: NotificationFilter) => {
    const eventName = 'Edit Conversation Notifications Settings';
    trackEvent({ eventName, notification_setting: notificationFilter, room_id: roomId, room_name: title, source });
    dispatch(RoomActions.changeNotificationFilter({ roomId, notificationFilter }));
  };
  // The selectors above run for non-members as well, since hooks can't be skipped, and only the
  // result is withheld.
  return { changeNotificationFilter: isMember ? changeNotificationFilter : undefined };
}
