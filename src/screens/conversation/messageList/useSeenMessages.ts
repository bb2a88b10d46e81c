import { useCallback, useEffect, useRef } from 'react';
import { useDispatch, useStore } from 'react-redux';
import { selectors } from 'shared/core/modules/message';
import { MessageDataSelectors, type MessageDataSlice } from 'shared/core/modules/messageData';
import { type RoomSlice, seeMessage, selectRoomUserHistory } from 'shared/core/modules/room';
import { selectCurrentUserId, type UserSlice } from 'shared/core/modules/user';
import { useIsCovered, useLatest } from 'shared/uiKit/hooks';
import { findSeen, findSeenOfKept } from './findSeen';
import { hasUnreadAbove, isLaterThan, type ReadPosition, toReadPosition } from './unreadLine';
import type { Reading } from './useReading';
import { useSeenBeyond } from './useSeenBeyond';

/** What only flits past isn't seen: the view has to stand still for so long. */
const LOOK_MS = 250;

/**
 * Tells the back end what the user has had before their eyes. `look` is to be called whenever that may have changed, and
 * `followHand` when the user has moved the list. `isToldHere` answers whether the message was told of since the
 * conversation opened.
 */
export function useSeenMessages({ roomId, rows, isOpen, leap, list, isInFront, isAttended }: Reading) {
  const dispatch = useDispatch();
  const store = useStore<MessageDataSlice & RoomSlice & UserSlice>();
  const isCovered = useIsCovered();
  const isVisible = isInFront && !isCovered;
  const latest = useLatest({ rows, isOpen, isSeen: isVisible && isAttended });
  const lastSeen = useRef<ReadPosition>(undefined);
  const toldIds = useRef(new Set<string>());
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const seenBeyond = useSeenBeyond(list);

  const isPastUnread = useCallback(() => {
    const known = toReadPosition(selectRoomUserHistory(roomId)(store.getState()));
    // Whoever has only just joined has no place to lose.
    if (leap.current !== 'past unread' || !known?.createdAt.getTime()) return false;
    return hasUnreadAbove(latest.current.rows, known, (id) => list.current?.isAboveView(id) ?? false);
  }, [latest, leap, list, roomId, store]);
  /** Back among what they have read, they are free to go past the rest. */
  const followHand = useCallback(() => {
    if (!isPastUnread()) leap.current = undefined;
  }, [isPastUnread, leap]);

  const see = useCallback(() => {
    const inView = latest.current.isSeen && list.current?.findNewestInView();
    if (!inView) return;
    const { rows, isOpen } = latest.current;
    const state = store.getState();
    if (isPastUnread()) {
      const { sent } = MessageDataSelectors.selectMessagesReceived(roomId)(state);
      if (!seenBeyond.hasAnswered(rows, sent, selectCurrentUserId(state))) return seenBeyond.note(rows, inView, sent);
      leap.current = undefined;
    }
    const inMemory = {
      all: Object.values(MessageDataSelectors.selectMessageDataForRoom(roomId)(state)),
      shown: Object.values(selectors.selectUnorderedMessages(roomId)(state)),
    };
    const doesFitAfter = (id: string) => list.current?.doesFitAfter(id) ?? false;
    const known = toReadPosition(selectRoomUserHistory(roomId)(state));
    const lastSeenRow = seenBeyond.goOnFrom(rows, inView);
    const seen = isOpen
      ? findSeen(rows, lastSeenRow, inMemory, doesFitAfter)
      : findSeenOfKept(rows, lastSeenRow, known, doesFitAfter);
    // Another device may have told of it.
    const isTold = [lastSeen.current, known].some((position) => position && seen && !isLaterThan(seen, position));
    if (!seen || (lastSeen.current && isTold)) return;
    lastSeen.current = known && isLaterThan(known, seen) ? known : seen;
    toldIds.current.add(seen.id);
    dispatch(seeMessage({ roomId, messageId: seen.id, createdAt: seen.createdAt }));
  }, [dispatch, isPastUnread, latest, leap, list, roomId, seenBeyond, store]);
  const look = useCallback(() => {
    // Where others write all the time, the list that follows them never stands still, and what they say is seen.
    const isFollowing = leap.current !== 'past unread' && list.current?.isOnWayToBottom();
    if (isFollowing && timer.current !== undefined) return;
    clearTimeout(timer.current);
    timer.current = setTimeout(() => {
      timer.current = undefined;
      see();
    }, LOOK_MS);
  }, [leap, list, see]);
  useEffect(() => () => clearTimeout(timer.current), []);
  useEffect(() => {
    // The room may have been marked as unread in the meantime.
    if (isVisible) lastSeen.current = undefined;
  }, [isVisible]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: other rows are something else to see
  useEffect(look, [look, isVisible, isAttended, rows]);
  const isToldHere = useCallback((id: string) => toldIds.current.has(id), []);
  return { look, followHand, isToldHere };
}
