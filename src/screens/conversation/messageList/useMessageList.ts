import { type RefObject, useCallback, useEffect, useRef, useState } from 'react';
import { useSelector, useStore } from 'react-redux';
import { type DisplayedMessage, selectors } from 'shared/core/modules/message';
import { MessageDataSelectors, type MessageDataSlice } from 'shared/core/modules/messageData';
import { buildMessageRows, buildStandInRows, isOwn, type ScrollInfo } from 'shared/core/modules/messageWindow';
import type { UserSlice } from 'shared/core/modules/user';
import { useLatest } from 'shared/uiKit/hooks';
import type { BidirectionalListHandle } from './BidirectionalList';
import { findPlace, isReadToEnd, isStored, type ReadPosition } from './unreadLine';
import { useBidirectionalMessageProps } from './useBidirectionalMessageProps';
import { useGoOnReading } from './useGoOnReading';
import { useLastReadMessageReady } from './useLastReadMessageReady';
import { useReadElsewhere } from './useReadElsewhere';
import { type Leap, useReading } from './useReading';

export type Start = {
  lastRead?: ReadPosition;
  /** How many messages the user had written here before what they want to see. */
  sentBefore: number;
};

/**
 * Nothing until it's known where the user had stopped reading: there is nowhere to begin. Who writes before that wants to
 * see it, however long the room takes to come.
 */
export function useStart(roomId: string, hasSent = false): Start | undefined {
  const { ready, lastRead } = useLastReadMessageReady(roomId);
  const { sent } = useSelector(MessageDataSelectors.selectMessagesReceived(roomId));
  const [sentAtOpening] = useState(sent);
  const sentBefore = hasSent ? sentAtOpening - 1 : sentAtOpening;
  return ready || sent !== sentAtOpening ? { lastRead, sentBefore } : undefined;
}

/** What the list of messages shows, and where it goes as its user reads and writes. */
export function useMessageList(
  roomId: string,
  { lastRead, sentBefore }: Start,
  list: RefObject<BidirectionalListHandle<DisplayedMessage> | null>,
) {
  const store = useStore<MessageDataSlice & UserSlice>();
  /** `lastRead` may have changed before the first messages come: to what the user has read here of those that stand in. */
  const [readAtOpening] = useState(lastRead);
  /** Where to begin, nothing for the end. The messages around it are loaded or kept by then, and about to be drawn. */
  const findPlaceAround = (position: ReadPosition, keptRun: readonly string[] | undefined) => {
    const state = store.getState();
    const loaded = MessageDataSelectors.selectMessageLinkedList(roomId)(state);
    const stored = { messages: selectors.selectUnorderedMessages(roomId)(state), optimisticMessages: [] };
    const rows = keptRun
      ? buildStandInRows({ ...stored, runs: [keptRun], writtenIds: new Set() })
      : buildMessageRows({ ...stored, list: loaded, anchor: loaded.get(position.id) });
    // Whoever has left while their photos did comes back to these.
    if (isReadToEnd(rows, position)) return undefined;
    return findPlace(rows, position) ?? position.id;
  };
  /** Somebody is on their way back to it. */
  const placeSought = useRef<ReadPosition>(undefined);
  const { rows, isOpen, onScroll, requestNewest, showMessage, cancel } = useBidirectionalMessageProps(
    lastRead?.id,
    roomId,
    async (id, { index, length }, shouldAnimate, alreadyDisplayed, keptRun) => {
      // What waits to be sent stands below the newest message.
      if (index === length - 1) return list.current?.scrollToBottomOfList(alreadyDisplayed || isOnlyOwn.current);
      const position = [lastRead, readAtOpening, placeSought.current].find((position) => position?.id === id);
      if (!position) return list.current?.scrollToElement(id, shouldAnimate, alreadyDisplayed, 'center');
      const place = alreadyDisplayed ? id : findPlaceAround(position, keptRun);
      if (place === undefined) return list.current?.scrollToBottomOfList(false);
      return list.current?.scrollToElement(place, shouldAnimate, alreadyDisplayed, 'start');
    },
    (isEndWanted) => {
      if (isEndWanted && list.current?.isNearBottomOfList()) return undefined;
      const message = list.current?.findNewestInView();
      return message && isStored(message) ? message.id : undefined;
    },
  );
  const { messagesToDisplay, lastChunkIsInView } = rows;
  /** What the user has just written stays in sight while others come in above it. */
  const isOnlyOwn = useLatest(!isOpen && messagesToDisplay.length > 0 && messagesToDisplay.every(isOwn));
  const goToNewest = useCallback(async () => {
    if (isOpen && lastChunkIsInView) cancel();
    else requestNewest();
    if (lastChunkIsInView) await list.current?.scrollToBottomOfList();
  }, [isOpen, lastChunkIsInView, requestNewest, cancel, list]);
  const leap = useRef<Leap>(undefined);
  const showNewest = useCallback(() => {
    leap.current = 'to newest';
    return goToNewest();
  }, [goToNewest]);

  const { sent } = useSelector(MessageDataSelectors.selectMessagesReceived(roomId));
  const sentShown = useRef(sentBefore);
  useEffect(() => {
    if (sent === sentShown.current) return;
    sentShown.current = sent;
    leap.current = 'past unread';
    goToNewest().catch(console.error);
  }, [sent, goToNewest]);

  const hasWritten = sent !== sentBefore;
  const tellOfScroll = useReadElsewhere({ lastRead, list, showMessage, cancel, onScroll, hasWritten });
  const showFound = useCallback(
    async (id: string, shouldAnimate?: boolean) => {
      leap.current = 'past unread';
      await showMessage(id, shouldAnimate);
    },
    [showMessage],
  );
  const goOnReading = useGoOnReading({ roomId, rows, list, showFound, placeSought });

  const { firstUnreadId, look, followHand } = useReading({ roomId, rows, isOpen, lastRead, leap, list });
  const onScrollByHand = useCallback(
    (info: ScrollInfo) => {
      followHand();
      tellOfScroll(info);
    },
    [followHand, tellOfScroll],
  );
  return {
    rows,
    onScroll: onScrollByHand,
    showMessage: showFound,
    showNewest,
    goOnReading,
    cancel,
    firstUnreadId,
    look,
  };
}
