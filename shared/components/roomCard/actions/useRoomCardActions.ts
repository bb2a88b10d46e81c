/*
 * Gathers the actions for one room into a flat list that a menu can draw as it is. Each
 * specialised hook says what is possible by its flags or by leaving out a function, and offer
 * turns that into one item or none. The order of the items is the order of the code, whichever of
 * them are missing.
 */
import { useTranslation } from 'react-i18next';
import { openItinerary } from 'shared/components/place/openItinerary';
import { type RoomCard, RoomCardUtils } from 'shared/core/modules/roomCard';
import type { IconProps } from 'shared/uiKit';
import { useArchive } from '../useArchive';
import { useRoomAccess } from './useRoomAccess';
import { useRoomPinning } from './useRoomPinning';
import { useRoomUnread } from './useRoomUnread';

type Options = {
  /** Nothing is offered without one. */
  roomCard: RoomCard | undefined;
  openNotificationsSheet: (roomId: string) => void;
};

type ActionItem = { readonly icon: IconProps['name']; readonly label: string; onClick(): void };

/** What the user can do to a room from a list of rooms. */
export function useRoomCardActions({ roomCard, openNotificationsSheet }: Options): readonly ActionItem[] {
  const { t } = useTranslation();
  // The hooks below must run on each render, even without a card, so they get strings in any case.
  const { roomId = '', poolId = '' } = roomCard ?? {};
  const isMember = RoomCardUtils.isMemberCard(roomCard);
  const place = roomCard && RoomCardUtils.geolocationOf(roomCard)?.coords;
  const { isPinnable, isPinned, pin, unpin } = useRoomPinning(roomId);
  const { isArchived, archive, unarchive } = useArchive(roomId, 'room_list');
  // Only entering is taken from here. Leaving isn't among the actions of a list.
  const { joinRoom } = useRoomAccess({ poolId, roomId, source: 'room_list' });
  const { status, markAsRead, markAsUnread } = useRoomUnread(roomId);

  // Gives an array of one or none, so that spreading it leaves no gap. A false condition and a
  // missing function both end in none.
  const offer = (icon: IconProps['name'], labelKey: string, onClick: (() => void) | false | undefined) =>
    onClick ? [{ icon, label: t(labelKey), onClick }] : [];
  const isUnread = status === 'has-unread-messages';
  // A pinned member's room with a place and unread messages gives unpin, itinerary, notifications,
  // archive and mark as read. One archived for everybody gives a standard user just notifications
  // and the read mark: the unarchive branch is chosen, but its function is undefined.
  return [
    ...offer('pin-02', isPinned ? 'roomPinning.unpin' : 'roomPinning.pin', isPinnable && (isPinned ? unpin : pin)),
    ...offer(
      'navigation-pointer-01',
      'itinerary',
      place && (() => openItinerary(place, { roomId, source: 'room_list' })),
    ),
    ...offer('bell-04', 'notifications.title', isMember && (() => openNotificationsSheet(roomId))),
    ...(isArchived ? offer('unarchive', 'unarchiveButton', unarchive) : offer('archive', 'archiveButton', archive)),
    ...offer('log-in-02', 'enterConversation', joinRoom),
    ...offer(
      'message-notification-circle',
      isUnread ? 'markAsRead' : 'markAsUnread',
      isMember && status !== 'has-no-messages' && (isUnread ? markAsRead : markAsUnread),
    ),
  ];
}
