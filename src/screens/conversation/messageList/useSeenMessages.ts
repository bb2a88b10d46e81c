import { type RefObject, useCallback, useEffect, useRef } from 'react';
import { useDispatch, useStore } from 'react-redux';
import { type DisplayedMessage, selectors } from 'shared/core/modules/message';
import { MessageDataSelectors, type MessageDataSlice } from 'shared/core/modules/messageData';
import type { MessageRows } from 'shared/core/modules/messageWindow';
import { type RoomSlice, seeMessage, selectRoomUserHistory } from 'shared/core/modules/room';
import type { UserSlice } from 'shared/core/modules/user';
import { useIsCovered, useLatest } from 'shared/uiKit/hooks';
import type { BidirectionalListHandle } from './BidirectionalList';
import { findSeen } from './findSeen';
import { isLaterThan, type ReadPosition, toReadPosition } from './unreadLine';

/** What only flits past isn't seen. */
const LOOK_MS = 250;

type Options = {
  roomId: string;
  rows: MessageRows;
  /** The rows are those of the conversation, not what stands in for them. */
  isOpen: boolean;
  list: RefObject<BidirectionalListHandle<DisplayedMessage> | null>;
  isInFront: boolean;
  isAttended: boolean;
};

/**
 * Tells the back end what the user has had before their eyes. `look` is to be called whenever that may have changed,
 * `isToldHere` answers whether the message was told of since the conversation opened.
 */
export function useSeenMessages({ roomId, rows, isOpen, list, isInFront, isAttended }: Options) {
  const dispatch = useDispatch();
  const store = useStore<MessageDataSlice & RoomSlice & UserSlice>();
  const isCovered = useIsCovered();
  const isVisible = isInFront && !isCovered;
  // Of what the device has kept, a part may be missing in between, and that would pass for read.
  const latest = useLatest({ rows, isSeen: isVisible && isAttended && isOpen });
  const lastSeen = useRef<ReadPosition>(undefined);
  const toldIds = useRef(new Set<string>());
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const see = useCallback(() => {
    timer.current = undefined;
    const inView = latest.current.isSeen && list.current?.findNewestInView();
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
    if (isVisible) lastSeen.current = undefined;
  }, [isVisible]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: other rows are something else to see
  useEffect(look, [look, isVisible, isAttended, rows]);
  const isToldHere = useCallback((id: string) => toldIds.current.has(id), []);
  return { look, isToldHere };
}
