import { useEffect, useMemo, useState } from 'react';
import { useSelector } from 'react-redux';
import { selectRoomUserHistory } from 'shared/core/modules/room';
import { useUpdate } from 'shared/uiKit/hooks';
import { findFirstUnread, type ReadPosition, toReadPosition } from './unreadLine';
import type { Reading } from './useReading';

/** The line above what the user hadn't read. It stays there while they read on, unless they do so on another device. */
export function useUnreadLine(
  { roomId, rows, isOpen, isInFront }: Reading,
  lastRead: ReadPosition | undefined,
  isToldHere: (messageId: string) => boolean,
) {
  /** The line's place. Nothing while all is read: what arrives then is read as it comes. */
  const [readUntil, setReadUntil] = useState(lastRead);
  const followOtherDevice = (position: ReadPosition | undefined) => {
    if (position && !isToldHere(position.id)) setReadUntil(position);
  };
  useUpdate(() => followOtherDevice(lastRead), [lastRead]);
  const userRoom = useSelector(selectRoomUserHistory(roomId));
  useUpdate(() => followOtherDevice(toReadPosition(userRoom)), [userRoom?.lastReadMessageId]);

  const firstUnreadId = useMemo(() => findFirstUnread(rows, readUntil), [rows, readUntil]);
  const isAllRead = isOpen && rows.lastChunkIsInView && firstUnreadId === undefined;
  // biome-ignore lint/correctness/useExhaustiveDependencies: whoever comes back gets a place again, though they may have read all
  useEffect(() => {
    if (isAllRead && isInFront) setReadUntil(undefined);
  }, [isAllRead, isInFront, readUntil]);
  return { firstUnreadId, setReadUntil };
}
