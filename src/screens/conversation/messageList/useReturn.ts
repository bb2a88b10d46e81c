import { type Dispatch, type SetStateAction, useRef } from 'react';
import { useStore } from 'react-redux';
import { type RoomSlice, selectRoomUserHistory } from 'shared/core/modules/room';
import { executeAfterStatePropagation } from 'shared/core/runtime/sagaHelpers';
import { useUpdate } from 'shared/uiKit/hooks';
import { findNewest, findPlace, hasUnreadAbove, type ReadPosition, toReadPosition } from './unreadLine';
import type { Reading } from './useReading';

/** Whoever comes back to the end of a conversation goes on at what has come since, as when it opens. */
export function useReturn(
  { roomId, rows, list, isInFront, isAttended }: Reading,
  setReadUntil: Dispatch<SetStateAction<ReadPosition | undefined>>,
): void {
  const store = useStore<RoomSlice>();
  const newest = findNewest(rows);
  const isReading = isInFront && isAttended;
  /**
   * How things stood when they stopped reading. What was still in front may have been read all the time. A conversation may
   * also open out of sight, behind another tab, or be left before it shows anything: whoever comes to it then begins at its
   * end.
   */
  const left = useRef<{ isAtEnd: boolean; isInFront: boolean; newest?: ReadPosition }>({
    isAtEnd: true,
    isInFront: false,
  });
  useUpdate(() => {
    if (!isReading) {
      // The list may end earlier than the conversation: there somebody reads in the middle of it.
      const isAtEnd = rows.lastChunkIsInView && (list.current?.isNearBottomOfList() ?? false);
      left.current = { isAtEnd: isAtEnd || rows.messagesToDisplay.length === 0, isInFront, newest };
      return;
    }
    const { isAtEnd, isInFront: mayHaveStayed, newest: formerNewest } = left.current;
    // As when the conversation opens. But the line stays for somebody who may have read on without touching anything.
    const position = toReadPosition(selectRoomUserHistory(roomId)(store.getState()));
    setReadUntil((line) => (mayHaveStayed && !isAtEnd && line) || position);
    // Logs and what one has written elsewhere are never unread, but stand at the end all the same.
    const hasNews = newest !== undefined && newest.id !== formerNewest?.id;
    if (!isAtEnd || !hasNews) return;
    const isAboveView = (id: string) => list.current?.isAboveView(id) ?? false;
    // What one has gone past is no reason to go back.
    const isPastUnread = formerNewest && position && hasUnreadAbove(rows, position, isAboveView);
    const place = findPlace(rows, isPastUnread ? formerNewest : position);
    // The line has its room by then.
    executeAfterStatePropagation(() => {
      if (!place || list.current?.doesFitAfter(place)) void list.current?.scrollToBottomOfList();
      else void list.current?.scrollToElement(place, false, true, 'start');
    });
  }, [isReading]);
}
