import { useEffect } from 'react';
import { useDispatch } from 'react-redux';
import { RoomCardActions } from 'shared/core/modules/roomCard';

/** Cards that only flit past aren't worth a listener. */
const PAUSE_MS = 500;

/**
 * Keeps the card of a room up to date for as long as it's drawn. For those that were loaded after the live page: nobody
 * else would tell that a colleague has changed, archived or deleted the room.
 */
export function RoomCardFollower({ roomId }: { roomId: string }) {
  const dispatch = useDispatch();
  useEffect(() => {
    let isFollowed = false;
    const timer = setTimeout(() => {
      isFollowed = true;
      dispatch(RoomCardActions.subscribeToRoomMemberCard({ roomId }));
    }, PAUSE_MS);
    return () => {
      clearTimeout(timer);
      if (isFollowed) dispatch(RoomCardActions.unsubscribeFromRoomMemberCard({ roomId }));
    };
  }, [dispatch, roomId]);
  return null;
}
