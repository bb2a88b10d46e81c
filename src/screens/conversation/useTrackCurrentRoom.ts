import { productAnalytics } from 'platform/analytics';
import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { selectRoomTitle } from 'shared/core/modules/room';

/** Whatever is counted while the room is on screen is counted as done there. */
export function useTrackCurrentRoom(roomId: string): void {
  const title = useSelector(selectRoomTitle(roomId));
  useEffect(() => productAnalytics.enterRoom(roomId, title), [roomId, title]);
  useEffect(() => () => productAnalytics.leaveRoom(roomId), [roomId]);
}
