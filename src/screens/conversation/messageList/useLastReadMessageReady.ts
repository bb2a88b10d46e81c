import { useRef } from 'react';
import { useSelector } from 'react-redux';
import { selectIsInternetReachable } from 'shared/core/modules/app';
import { MessageDataSelectors } from 'shared/core/modules/messageData';
import { selectRoom, selectRoomUserHistory } from 'shared/core/modules/room';
import { selectCurrentUserId } from 'shared/core/modules/user';

/** Where the user had stopped reading when the conversation opened. Reading on doesn't change it. */
export function useLastReadMessageReady(roomId: string) {
  const room = useSelector(selectRoom(roomId));
  const userId = useSelector(selectCurrentUserId);
  const userRoom = useSelector(selectRoomUserHistory(roomId));
  const isMember = room !== undefined && userId !== undefined && userId in room.members;
  const isKnown = room !== undefined && userId !== undefined && (!isMember || userRoom !== undefined);
  const atOpening = useRef<{ lastReadMessageId?: string }>(undefined);
  if (isKnown) atOpening.current ??= { lastReadMessageId: userRoom?.lastReadMessageId };

  // Where there is no network the room may never come. What is written there has to show all the same.
  const isOffline = !useSelector(selectIsInternetReachable);
  const hasWritten = useSelector(MessageDataSelectors.selectRoomOptimisticMessages(roomId)).length > 0;
  const ready = useRef(false);
  ready.current ||= isKnown || (isOffline && hasWritten);
  return { ready: ready.current, lastReadMessageId: atOpening.current?.lastReadMessageId };
}
