import { type Dispatch, type SetStateAction, useEffect, useRef } from 'react';
import { useStore } from 'react-redux';
import { isOwn, isRefused } from 'shared/core/modules/messageWindow';
import { type RoomSlice, selectRoomUserHistory } from 'shared/core/modules/room';
import { executeAfterStatePropagation } from 'shared/core/runtime/sagaHelpers';
import { useLatest } from 'shared/uiKit/hooks';
import {
  findFirstUnread,
  findNewest,
  findPlace,
  hasUnreadAbove,
  isLaterThan,
  isStored,
  type ReadPosition,
  toReadPosition,
} from './unreadLine';
import type { Reading } from './useReading';

/**
 * Takes whoever is at the end of the list along with what arrives, as far as all that they haven't seen stays in sight.
 * Where it's more than that, they go on at the first of it. Whoever still has something to read there isn't moved.
 */
export function useArrivals(
  { roomId, rows, isOpen, leap, list, isInFront, isAttended }: Reading,
  setReadUntil: Dispatch<SetStateAction<ReadPosition | undefined>>,
): void {
  const store = useStore<RoomSlice>();
  const isOpenNow = useLatest(isOpen);
  const newest = findNewest(rows);
  const heard = newest && rows.messagesToDisplay.find((row) => isStored(row) && !isOwn(row));
  const former = useRef({ newest, heard, isShown: false, isOpen });
  useEffect(() => {
    const { newest: lastNewest, heard: lastHeard, isShown: wasShown, isOpen: wasOpen } = former.current;
    former.current = { newest: newest ?? lastNewest, heard, isShown: newest !== undefined, isOpen };
    // What leaves from here meanwhile stands right after the kept messages, though others may have written before it.
    const formerNewest = isOpen && !wasOpen ? (lastHeard ?? lastNewest) : lastNewest;
    const isOnWay = list.current?.isOnWayToBottom() ?? false;
    // On a slow network, what the device has kept stands in on the way.
    const isNewestWanted = leap.current === 'to newest' && (isOnWay || !wasOpen);
    // Also while nobody looks: whoever comes back to more doesn't want to go past that.
    if (leap.current === 'to newest' && !isOnWay && isOpen) leap.current = undefined;
    // On a slow network more may follow the kept messages than comes at once.
    const isGoingOn = wasShown && rows.messagesToDisplay.some(({ id }) => id === formerNewest?.id);
    const last = newest ?? (isGoingOn ? rows.messagesToDisplay.find(isStored) : undefined);
    if (!isInFront || !last || !formerNewest || !isLaterThan(last, formerNewest)) return;
    const isAtEnd = wasShown && list.current?.isNearBottomOfList();

    const read = toReadPosition(selectRoomUserHistory(roomId)(store.getState()));
    const isAboveView = (id: string) => list.current?.isAboveView(id) ?? false;
    // What one has gone past is no reason to go back.
    const seenUntil = read && !hasUnreadAbove(rows, read, isAboveView) ? read : formerNewest;
    const place = findPlace(rows, seenUntil);
    const indexOf = (id: string | undefined) => rows.messagesToDisplay.findIndex((row) => row.id === id);
    const isBeforeEnd = indexOf(list.current?.findNewestInView()?.id) > indexOf(formerNewest.id);
    const isReadingOn = isAttended && !isOnWay && isBeforeEnd && isLaterThan(formerNewest, seenUntil);
    // What had waited since an earlier start takes nobody past what they haven't read.
    const hasWritten = wasOpen || leap.current === 'past unread';
    const isOwnAmongNew =
      hasWritten &&
      rows.lastChunkIsInView &&
      rows.messagesToDisplay.slice(0, Math.max(0, indexOf(place))).some((row) => isOwn(row) && !isRefused(row));
    // What comes in above one's own messages may never have been in sight.
    if (isOwnAmongNew && findFirstUnread(rows, formerNewest)) leap.current = 'past unread';
    // The new rows are measured by then.
    executeAfterStatePropagation(() => {
      // What stood in has given way to the conversation, which has a place of its own to begin at.
      if (isOpenNow.current !== isOpen) return;
      const isFollowing = isAtEnd && !isReadingOn;
      // Or they have asked for it only since.
      const isEndWanted = isNewestWanted || (leap.current === 'to newest' && list.current?.isOnWayToBottom());
      const doesFit = !place || isEndWanted || list.current?.doesFitAfter(place);
      if (!isFollowing || !doesFit || !isAttended) setReadUntil((position) => position ?? seenUntil);
      if (!isFollowing) return;
      // Whoever writes while others do stays with what they say.
      if (doesFit || isOwnAmongNew) void list.current?.scrollToBottomOfList();
      else void list.current?.scrollToElement(place, true, true, 'start');
    });
  }, [newest, isInFront, isAttended, isOpen, isOpenNow, leap, list, roomId, rows, heard, store, setReadUntil]);
}
