/*
 * Derives the read state of a room from its card and lets the user flip it. The status decides
 * which of the two functions makes sense, and it also travels with the request as the current
 * value.
 */
import { useDispatch, useSelector } from 'react-redux';
import { markRoomRead, markRoomUnread } from 'shared/core/modules/room';
import { type RoomCard, RoomCardUtils, selectRoomCard } from 'shared/core/modules/roomCard';
import { trackEvent } from 'shared/core/runtime/analytics';

type ReadStatus = 'has-no-messages' | 'has-unread-messages' | 'has-read-messages';

/**
 * Having no messages comes first, whatever the unread flag says. A card that isn't a member's
 * counts as read, so callers must check membership themselves, as useRoomCardActions does.
 */
function getStatus(roomCard: RoomCard | undefined): ReadStatus {
  if (!roomCard?.lastMessageInfo) return 'has-no-messages';
  return RoomCardUtils.isMemberCard(roomCard) && roomCard.unread ? 'has-unread-messages' : 'has-read-messages';
}

/** Lets people say themselves whether they are done with a room. */
export function useRoomUnread(roomId: string) {
  const dispatch = useDispatch();
  const status = getStatus(useSelector(selectRoomCard(roomId)));
  // The value as of this render, true for unread. Both requests carry the state before the change,
  // not the one wanted.
  const change = { roomId, currentValue: status === 'has-unread-messages' };
  const track = (markedAs: 'read' | 'unread') =>
    trackEvent({ eventName: 'Update Conversation Read Status', room_id: roomId, marked_as: markedAs });
  return {
    status,
    markAsRead() {
      track('read');
      dispatch(markRoomRead(change));
    },
    markAsUnread() {
      track('unread');
      dispatch(markRoomUnread(change));
    },
  };
}
