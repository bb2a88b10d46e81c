import { useRef } from 'react';
import { useSelector } from 'react-redux';
import { selectRoom, selectRoomUserHistory } from 'shared/core/modules/room';
import { selectCurrentUserId } from 'shared/core/modules/user';

/** Where the user had stopped reading when the conversation opened. Reading on doesn't change it. */
export function useLastReadMessageReady(roomId: string) {
  const room = useSelector(selectRoom(roomId));
  const userId = useSelector(selectCurrentUserId);
  const userRoom = useSelector(selectRoomUserHistory(roomId));
  const isMember = room !== undefined && userId !== undefined && userId in room.members;
  const ready = room !== undefined && userId !== undefined && (!isMember || userRoom !== undefined);

  const atOpening = useRef<{ lastReadMessageId?: string }>(undefined);
  if (ready) atOpening.current ??= { lastReadMessageId: userRoom?.lastReadMessageId };
  return { ready, lastReadMessageId: atOpening.current?.lastReadMessageId };
}
