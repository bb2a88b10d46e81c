import { useEffect, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { Firestore } from 'shared/core/backend/documents';
import { selectIsInternetReachable } from 'shared/core/modules/app';
import { MessageDataSelectors } from 'shared/core/modules/messageData';
import { selectRoom, selectRoomUserHistory } from 'shared/core/modules/room';
import { RoomCardUtils, selectRoomCard } from 'shared/core/modules/roomCard';
import { selectCurrentUserId } from 'shared/core/modules/user';
import { wait } from 'shared/core/runtime/sagaHelpers';
import { isLaterThan, type ReadPosition, toReadPosition } from './unreadLine';
import { READING_MS } from './useBidirectionalMessageProps';

/** Whatever any device has seen is read. */
const findLatest = (positions: readonly (ReadPosition | undefined)[]) =>
  positions.reduce((latest, position) =>
    latest && position && position.createdAt <= latest.createdAt ? latest : (position ?? latest),
  );

/** What the home list says, which is always up to date: that nothing is unread in the room. */
function useReadToEnd(roomId: string): ReadPosition | undefined {
  const userId = useSelector(selectCurrentUserId);
  const userRoom = useSelector(selectRoomUserHistory(roomId));
  const roomCard = useSelector(selectRoomCard(roomId));
  const last = roomCard?.lastMessageInfo;
  // After one's own message the list says so whatever came before it.
  const isSure = last && (last.senderId !== userId || last.id === userRoom?.lastReadMessageId);
  const isRead = RoomCardUtils.isMemberCard(roomCard) && !roomCard.unread && isSure;
  return isRead ? last : undefined;
}

/**
 * What the back end says as the conversation opens: the device may remember a time before the user read on elsewhere. An
 * answer that comes late is ignored, since somebody reads by then.
 */
function useConfirmedPosition(roomId: string, isNeeded: boolean): ReadPosition | undefined {
  const userId = useSelector(selectCurrentUserId);
  const [position, setPosition] = useState<ReadPosition>();
  useEffect(() => {
    if (!userId || !isNeeded) return;
    Promise.race([Firestore.fetchUserRoom(userId, roomId), wait(READING_MS)])
      .then((userRoom) => setPosition(toReadPosition(userRoom || undefined)))
      .catch(console.error);
  }, [userId, roomId, isNeeded]);
  return position;
}

/** Where the user had stopped reading when the conversation opened, on any device. Reading on doesn't change it. */
export function useLastReadMessageReady(roomId: string) {
  const room = useSelector(selectRoom(roomId));
  const userId = useSelector(selectCurrentUserId);
  const userRoom = useSelector(selectRoomUserHistory(roomId));
  const isMember = room !== undefined && userId !== undefined && userId in room.members;
  const isKnown = room !== undefined && userId !== undefined && (!isMember || userRoom !== undefined);
  const readToEnd = useReadToEnd(roomId);
  const atOpening = useRef<{ lastRead?: ReadPosition }>(undefined);
  if (isKnown) atOpening.current ??= { lastRead: findLatest([toReadPosition(userRoom), readToEnd]) };
  const [isNeeded] = useState(!readToEnd);
  const confirmed = useConfirmedPosition(roomId, isNeeded);
  const known = atOpening.current?.lastRead;
  const lastRead = known && confirmed && isLaterThan(confirmed, known) ? confirmed : known;

  // Where there is no network the room may never come. What is written there has to show all the same.
  const isOffline = !useSelector(selectIsInternetReachable);
  const hasWritten = useSelector(MessageDataSelectors.selectRoomOptimisticMessages(roomId)).length > 0;
  const ready = useRef(false);
  ready.current ||= atOpening.current !== undefined || (isOffline && hasWritten);
  return { ready: ready.current, lastRead };
}
