import { useIsFocused } from '@react-navigation/native';
import { type RefObject, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { selectIsActive } from 'shared/core/modules/app';
import { type DisplayedMessage, selectors } from 'shared/core/modules/message';
import { MessageDataSelectors, type MessageDataSlice } from 'shared/core/modules/messageData';
import { isOwn, isRefused, type MessageRows } from 'shared/core/modules/messageWindow';
import { type RoomSlice, seeMessage, selectRoomUserHistory } from 'shared/core/modules/room';
import type { UserSlice } from 'shared/core/modules/user';
import { executeAfterStatePropagation } from 'shared/core/runtime/sagaHelpers';
import { useIsAttended, useIsCovered, useLatest, useUpdate } from 'shared/uiKit/hooks';
import type { BidirectionalListHandle } from './BidirectionalList';
import { findSeen } from './findSeen';
import { findFirstUnread, isLaterThan, isStored, type ReadPosition, toReadPosition } from './unreadLine';

/** What only flits past isn't seen. */
const LOOK_MS = 250;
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

/**
 * Tells the back end what the user has had before their eyes. `look` is to be called whenever that may have changed,
 * `isToldHere` answers whether the message was told of since the conversation opened.
 */
function useSeenMessages({ roomId, rows, isOpen, list }: Reading, isInFront: boolean, isAttended: boolean) {
  const dispatch = useDispatch();
  const store = useStore<MessageDataSlice & RoomSlice & UserSlice>();
  // Of what the device has kept, a part may be missing in between, and that would pass for read.
  const latest = useLatest({ rows, isVisible: isInFront && isAttended && isOpen });
  const lastSeen = useRef<ReadPosition>(undefined);
  const toldIds = useRef(new Set<string>());
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const see = useCallback(() => {
    timer.current = undefined;
    const inView = latest.current.isVisible && list.current?.findNewestInView();
    if (!inView) return;
    const state = store.getState();
    const inMemory = {
      all: Object.values(MessageDataSelectors.selectMessageDataForRoom(roomId)(state)),
      shown: Object.values(selectors.selectUnorderedMessages(roomId)(state)),
    };
    const doesFitAfter = (id: string) => list.current?.doesFitAfter(id) ?? false;
    const seen = findSeen(latest.current.rows, inView, inMemory, doesFitAfter);
    const known = toReadPosition(selectRoomUserHistory(roomId)(state));
    // Another device may have told of it.
    const isTold = [lastSeen.current, known].some((position) => position && seen && !isLaterThan(seen, position));
    if (!seen || (lastSeen.current && isTold)) return;
    lastSeen.current = known && isLaterThan(known, seen) ? known : seen;
    toldIds.current.add(seen.id);
    dispatch(seeMessage({ roomId, messageId: seen.id, createdAt: seen.createdAt }));
  }, [dispatch, latest, list, roomId, store]);
  const look = useCallback(() => {
    timer.current ??= setTimeout(see, LOOK_MS);
  }, [see]);
  useEffect(() => () => clearTimeout(timer.current), []);
  useEffect(() => {
    // The room may have been marked as unread in the meantime.
    if (isInFront) lastSeen.current = undefined;
  }, [isInFront]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: other rows are something else to see
  useEffect(look, [look, isInFront, isAttended, rows]);
  const isToldHere = useCallback((id: string) => toldIds.current.has(id), []);
  return { look, isToldHere };
}

/** Whether somebody can see the conversation: it's on top, and the app isn't put away. */
const useIsInFront = (): boolean => {
  const isFocused = useIsFocused();
  return useSelector(selectIsActive) && isFocused;
};

/**
 * Follows how far the user reads. For whoever is at the end of the list it goes along with what arrives, as far as all of
 * that stays to be read; nobody else is moved. What came unseen is found below a line.
 */
export function useReading(reading: Reading) {
  const { roomId, rows, isOpen, lastRead, move, list } = reading;
  const store = useStore<RoomSlice>();
  const isInFront = useIsInFront();
  const isCovered = useIsCovered();
  // A computer shows what comes also to an empty chair.
  const isAttended = useIsAttended();
  const { look, isToldHere } = useSeenMessages(reading, isInFront && !isCovered, isAttended);
  /** The line's place. Nothing while all is read: what arrives then is read as it comes. */
  const [readUntil, setReadUntil] = useState(lastRead);
  useUpdate(() => {
    // What the back end has just heard from here doesn't mean that another device had read on.
    if (!lastRead || !isToldHere(lastRead.id)) setReadUntil(lastRead);
  }, [lastRead]);
  const userRoom = useSelector(selectRoomUserHistory(roomId));
  useUpdate(() => {
    const position = toReadPosition(userRoom);
    if (position && !isToldHere(position.id)) setReadUntil(position);
  }, [userRoom?.lastReadMessageId]);
  const firstUnreadId = useMemo(() => findFirstUnread(rows, readUntil), [rows, readUntil]);
  const isAllRead = isOpen && rows.lastChunkIsInView && firstUnreadId === undefined;
  // biome-ignore lint/correctness/useExhaustiveDependencies: whoever comes back gets a place again, though they may have read all
  useEffect(() => {
    if (isAllRead && isInFront) setReadUntil(undefined);
  }, [isAllRead, isInFront, readUntil]);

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
    // What the user has written is no news to them.
    const firstNewId = findFirstUnread(rows, newestBefore);
    const firstNew = rows.messagesToDisplay.findIndex(({ id }) => id === firstNewId);
    const { id: lastKnownId } = rows.messagesToDisplay[firstNew + 1] ?? newestBefore;
    const isOwnAmongNew = rows.messagesToDisplay
      .slice(0, Math.max(0, firstNew))
      .some((row) => isOwn(row) && !isRefused(row));
    // The new rows are measured by then.
    executeAfterStatePropagation(() => {
      const isFree = firstNewId === undefined || isNewestWanted;
      if (isAtEnd && (isFree || list.current?.doesFitAfter(lastKnownId))) {
        void list.current?.scrollToBottomOfList();
        return;
      }
      setReadUntil((position) => position ?? newestBefore);
      if (!isAtEnd) return;
      // Whoever writes while others do stays with what they say.
      if (isOwnAmongNew) void list.current?.scrollToBottomOfList();
      else void list.current?.scrollToElement(lastKnownId, true, true, 'start');
    });
  }, [newest, isInFront, isAttended, isToldHere, move, list, roomId, rows, store]);

  const isReading = isInFront && isAttended;
  const wasAtEnd = useRef(false);
  useUpdate(() => {
    if (!isReading) {
      // The list may end earlier than the conversation: there somebody reads in the middle of it.
      wasAtEnd.current = rows.lastChunkIsInView && (list.current?.isNearBottomOfList() ?? false);
      return;
    }
    // As when the conversation opens.
    const position = toReadPosition(selectRoomUserHistory(roomId)(store.getState()));
    setReadUntil(position);
    flow.current = { lastAt: Date.now(), newestBefore: position };
    if (wasAtEnd.current && position && findFirstUnread(rows, position)) {
      void list.current?.scrollToElement(position.id, false, true, 'start');
    }
  }, [isReading]);
  return { firstUnreadId, look };
}
