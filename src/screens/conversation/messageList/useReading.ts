import { useIsFocused } from '@react-navigation/native';
import { type RefObject, useEffect, useMemo, useRef, useState } from 'react';
import { useSelector, useStore } from 'react-redux';
import { selectIsActive } from 'shared/core/modules/app';
import type { DisplayedMessage } from 'shared/core/modules/message';
import { isOwn, isRefused, type MessageRows } from 'shared/core/modules/messageWindow';
import { type RoomSlice, selectRoomUserHistory } from 'shared/core/modules/room';
import { executeAfterStatePropagation } from 'shared/core/runtime/sagaHelpers';
import { useIsAttended, useLatest, useUpdate } from 'shared/uiKit/hooks';
import type { BidirectionalListHandle } from './BidirectionalList';
import { findFirstUnread, findPlace, isLaterThan, isStored, type ReadPosition, toReadPosition } from './unreadLine';
import { useSeenMessages } from './useSeenMessages';

/** Nobody has read a message when the next one comes so soon. */
const FLOW_MS = 1000;

/** With the finger, or by asking for the newest message. */
export type Move = 'by hand' | 'to newest';

type Reading = {
  roomId: string;
  rows: MessageRows;
  /** The rows are those of the conversation, not what stands in for them. */
  isOpen: boolean;
  /** Where the user had stopped reading when the conversation opened. */
  lastRead: ReadPosition | undefined;
  /** How the user has moved the list since the last message came. */
  move: RefObject<Move | undefined>;
  list: RefObject<BidirectionalListHandle<DisplayedMessage> | null>;
};

/** Whether somebody can see the conversation: it's on top, and the app isn't put away. */
const useIsInFront = (): boolean => {
  const isFocused = useIsFocused();
  return useSelector(selectIsActive) && isFocused;
};

/**
 * Follows how far the user reads. For whoever is at the end of the list it goes along with what arrives, as far as all of
 * that stays to be read; nobody else is moved. What came unseen is found below a line.
 */
export function useReading({ roomId, rows, isOpen, lastRead, move, list }: Reading) {
  const store = useStore<RoomSlice>();
  const isInFront = useIsInFront();
  // A computer shows what comes also to an empty chair.
  const isAttended = useIsAttended();
  const { look, isToldHere } = useSeenMessages({ roomId, rows, isOpen, list, isInFront, isAttended });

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

  const isOpenNow = useLatest(isOpen);
  const newest = rows.lastChunkIsInView ? rows.messagesToDisplay.find(isStored) : undefined;
  const former = useRef({ newest, isShown: false });
  /** What comes in quick succession is to be read from its first message on. */
  const flow = useRef<{ lastAt: number; newestBefore?: ReadPosition }>({ lastAt: 0 });
  useEffect(() => {
    const { newest: formerNewest, isShown: wasShown } = former.current;
    former.current = { newest: newest ?? formerNewest, isShown: newest !== undefined };
    if (!isInFront || !newest || !formerNewest || !isLaterThan(newest, formerNewest)) return;
    const isAtEnd = wasShown && list.current?.isNearBottomOfList();
    const isFlowing = Date.now() - flow.current.lastAt < FLOW_MS && !move.current;
    const isNewestWanted = move.current === 'to newest' && list.current?.isOnWayToBottom();
    if (!isNewestWanted) move.current = undefined;
    const shownBefore = (isFlowing && flow.current.newestBefore) || formerNewest;
    const read = toReadPosition(selectRoomUserHistory(roomId)(store.getState()));
    const isReadElsewhere = read !== undefined && !isToldHere(read.id) && isLaterThan(read, shownBefore);
    // While nobody sits here, all the rest stays to be read.
    const newestBefore = read && (isReadElsewhere || !isAttended) ? read : shownBefore;
    flow.current = { lastAt: Date.now(), newestBefore };
    const place = findPlace(rows, newestBefore);
    const placeIndex = rows.messagesToDisplay.findIndex(({ id }) => id === place);
    const isOwnAmongNew = rows.messagesToDisplay
      .slice(0, Math.max(0, placeIndex))
      .some((row) => isOwn(row) && !isRefused(row));
    // The new rows are measured by then.
    executeAfterStatePropagation(() => {
      // What stood in has given way to the conversation, which has a place of its own to begin at.
      if (isOpenNow.current !== isOpen) return;
      const doesFit = !place || isNewestWanted || list.current?.doesFitAfter(place);
      const isSeen = isAtEnd && doesFit && isAttended;
      if (!isSeen) setReadUntil((position) => position ?? newestBefore);
      if (!isAtEnd) return;
      // Whoever writes while others do stays with what they say.
      if (doesFit || isOwnAmongNew) void list.current?.scrollToBottomOfList();
      else void list.current?.scrollToElement(place, true, true, 'start');
    });
  }, [newest, isInFront, isAttended, isOpen, isOpenNow, isToldHere, move, list, roomId, rows, store]);

  const isReading = isInFront && isAttended;
  /**
   * How things stood when they stopped reading. What was still in front may have been read all the time. A conversation may
   * also open out of sight, behind another tab: whoever comes to it then begins at its end.
   */
  const left = useRef<{ isAtEnd: boolean; isInFront: boolean; newestId?: string }>({ isAtEnd: true, isInFront: false });
  useUpdate(() => {
    if (!isReading) {
      // The list may end earlier than the conversation: there somebody reads in the middle of it.
      const isAtEnd = rows.lastChunkIsInView && (list.current?.isNearBottomOfList() ?? false);
      left.current = { isAtEnd, isInFront, newestId: newest?.id };
      return;
    }
    const { isAtEnd, isInFront: mayHaveStayed, newestId } = left.current;
    // As when the conversation opens. But the line stays for somebody who may have read on without touching anything.
    const position = toReadPosition(selectRoomUserHistory(roomId)(store.getState()));
    setReadUntil((line) => (mayHaveStayed && !isAtEnd && line) || position);
    flow.current = { lastAt: Date.now(), newestBefore: position };
    // Logs and what one has written elsewhere are never unread, but stand at the end all the same.
    const hasNews = newest !== undefined && newest.id !== newestId;
    if (!isAtEnd || !hasNews) return;
    const place = findPlace(rows, position);
    // The line has its room by then.
    executeAfterStatePropagation(() => {
      if (!place || list.current?.doesFitAfter(place)) void list.current?.scrollToBottomOfList();
      else void list.current?.scrollToElement(place, false, true, 'start');
    });
  }, [isReading]);
  return { firstUnreadId, look };
}
