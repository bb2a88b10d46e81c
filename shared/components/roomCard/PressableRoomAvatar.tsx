/*
 * Connects the emoji picker to one room card. Kind and privacy are derived from the card, and a
 * chosen emoji becomes a tracked event followed by a Redux action, with no local copy of it.
 */
import { useDispatch } from 'react-redux';
import { RoomActions } from 'shared/core/modules/room';
import type { RoomCard } from 'shared/core/modules/roomCard';
import { trackEvent } from 'shared/core/runtime/analytics';
import { AvatarEmojiPicker } from './AvatarEmojiPicker';
import { getRoomCardType, isRoomPrivate } from './utils';

function useSetRoomEmoji(roomId: string) {
  const dispatch = useDispatch();
  return (emoji: string) => {
    trackEvent({ eventName: 'Set Room Emoji', room_id: roomId, emoji });
    dispatch(RoomActions.changeRoomEmoji({ roomId, emoji }));
  };
}

/**
 * The hook is called right inside the JSX. That keeps to React's rules because it runs
 * unconditionally on every render; it must not move behind a condition.
 */
export const PressableRoomAvatar = ({ roomCard }: { roomCard: RoomCard }) => (
  <AvatarEmojiPicker
    emoji={roomCard.emoji}
    setEmoji={useSetRoomEmoji(roomCard.roomId)}
    isPrivate={isRoomPrivate(roomCard)}
    roomCardType={getRoomCardType(roomCard)}
    recentEmojiSpace="room_emoji"
  />
);
