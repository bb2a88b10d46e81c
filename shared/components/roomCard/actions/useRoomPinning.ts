/*
 * Reads from the store whether a room is pinned or can be, and offers the two changes. Each change
 * is tracked and then dispatched by the room's id.
 */
import { useDispatch, useSelector } from 'react-redux';
import { RoomActions } from 'shared/core/modules/room';
import { selectIsRoomPinnable, selectIsRoomPinned } from 'shared/core/modules/roomCard';
import { trackEvent } from 'shared/core/runtime/analytics';

/** Keeps a room above the others, for the user alone. */
export function useRoomPinning(roomId: string) {
  const dispatch = useDispatch();
  return {
    isPinnable: useSelector(selectIsRoomPinnable(roomId)),
    isPinned: useSelector(selectIsRoomPinned(roomId)) ?? false,
    // Doesn't look at isPinnable itself: the caller has to check it before offering this.
    pin() {
      trackEvent({ eventName: 'Pin Room', room_id: roomId });
      dispatch(RoomActions.pin({ roomId }));
    },
    unpin() {
      trackEvent({ eventName: 'Unpin Room', room_id: roomId });
      dispatch(RoomActions.unpin({ roomId }));
    },
  };
}
