import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { MessageListContext } from 'shared/components/messageListContext';
import type { UserMessage } from 'shared/core/domain/message';
import { type DisplayedMessage, selectors, utils } from 'shared/core/modules/message';
import { MessageDataSelectors } from 'shared/core/modules/messageData';
import { withDependencyWrapper } from 'shared/uiKit';
import { useMeshContext, useUpdate } from 'shared/uiKit/hooks';
import { RenderMessage } from '../message/RenderMessage';
import { BidirectionalList, type BidirectionalListHandle, CONSIDER_NEAR_BOTTOM_OF_LIST } from './BidirectionalList';
import { BidirectionalLoader } from './BidirectionalLoader';
import { MessageListTop } from './listTop/MessageListTop';
import { NotReadLine } from './NotReadLine';
import { ScrollToBottomButton } from './ScrollToBottomButton';
import { findUnreadLine, isShownBy } from './unreadLine';
import { useBidirectionalMessageProps } from './useBidirectionalMessageProps';
import { useLastReadMessageReady } from './useLastReadMessageReady';

export type BidirectionalMessageListProps = {
  roomId: string;
  /** Messages are being chosen. */
  enableSelection: boolean;
  /** By message id. */
  selection: Readonly<Record<string, true>>;
  /** Shows what can be done with a message. */
  openMessageActionSheet?: (message: UserMessage) => void;
  /** The width by which messages are sized. */
  sizerWidth: number;
  /** Takes the distance from the newest end. */
  onScrollEndDrag?: (distance: number) => void;
};

type InnerProps = BidirectionalMessageListProps & { lastReadMessageId?: string };

/** Rows of one kind can take each other's place on screen with little to change. */
const getItemType = (message: DisplayedMessage) =>
  message.type === 'log' ? 'log' : `${message.type}${message.isReply ? '' : ' of the user'}`;

const getKey = (message: DisplayedMessage) => (message.type === 'log' ? message.id : utils.getKeyFromMessage(message));

function useNow(): number {
  const [now] = useState(Date.now);
  return now;
}

/** The conversation begins where the user had stopped reading, and follows the newest message for whoever is there. */
function InnerMessageList({
  roomId,
  enableSelection,
  selection,
  openMessageActionSheet,
  sizerWidth,
  onScrollEndDrag,
  lastReadMessageId,
}: InnerProps) {
  const list = useRef<BidirectionalListHandle>(null);
  const { rows, onScroll, startFromId, isOpen } = useBidirectionalMessageProps(
    lastReadMessageId,
    roomId,
    async (id, { index, length }, shouldAnimate, alreadyDisplayed) => {
      // What waits to be sent stands below the newest message.
      if (index === length - 1) return list.current?.scrollToBottomOfList(alreadyDisplayed);
      const anchor = id === lastReadMessageId ? 'start' : 'center';
      return list.current?.scrollToElement(id, shouldAnimate, alreadyDisplayed, anchor);
    },
  );
  const { messagesToDisplay, firstChunkIsInView, lastChunkIsInView } = rows;
  const showNewest = useCallback(
    () => void (isOpen ? startFromId() : list.current?.scrollToBottomOfList())?.catch(console.error),
    [isOpen, startFromId],
  );

  const messageListHandle = useMeshContext(MessageListContext, (fields) => fields.messageListHandle);
  useEffect(() => {
    messageListHandle.current = { scrollToMessage: startFromId, scrollToBottom: () => startFromId() };
    return () => {
      messageListHandle.current = null;
    };
  }, [messageListHandle, startFromId]);

  const { persisted, sent } = useSelector(MessageDataSelectors.selectMessagesReceived(roomId));
  useUpdate(() => {
    if (lastChunkIsInView && list.current?.isNearBottomOfList()) list.current.scrollToBottomOfList();
  }, [persisted]);
  useUpdate(() => {
    if (lastChunkIsInView) list.current?.scrollToBottomOfList();
    else showNewest();
  }, [sent]);

  const [isFarFromEnd, setFarFromEnd] = useState(false);
  const checkIfButtonHasToShow = useCallback(
    (distance: number) => setFarFromEnd(distance >= CONSIDER_NEAR_BOTTOM_OF_LIST),
    [],
  );

  const visibleSince = useNow();
  const unreadLine = useMemo(
    () => findUnreadLine(rows, lastReadMessageId, visibleSince),
    [rows, lastReadMessageId, visibleSince],
  );
  const repliedId = useSelector(selectors.selectReplyingSourceMessage(roomId))?.id;
  const shown = useMemo(
    () => ({
      unreadBelow: unreadLine.below,
      unreadAbove: unreadLine.above,
      repliedId,
      enableSelection,
      selection,
      sizerWidth,
    }),
    [unreadLine.below, unreadLine.above, repliedId, enableSelection, selection, sizerWidth],
  );
  const renderItem = useCallback(
    (message: DisplayedMessage) => (
      <>
        {message.id === shown.unreadAbove && <NotReadLine />}
        <RenderMessage
          key={getKey(message)}
          roomId={roomId}
          message={message}
          messageRepliedId={shown.repliedId === message.id ? message.id : undefined}
          enableSelection={shown.enableSelection}
          selected={shown.selection[message.id] === true}
          openMessageActionSheet={openMessageActionSheet}
          width={shown.sizerWidth}
        />
        {message.id === shown.unreadBelow && <NotReadLine />}
      </>
    ),
    [roomId, openMessageActionSheet, shown],
  );
  const beginning = useMemo(() => <MessageListTop roomId={roomId} />, [roomId]);
  return (
    <>
      <BidirectionalList
        handle={list}
        items={messagesToDisplay}
        renderItem={renderItem}
        getRenderKeyFromItem={getKey}
        getItemType={getItemType}
        isItemWithId={isShownBy}
        earlierEdgeComponent={firstChunkIsInView ? undefined : topLoader}
        beginning={firstChunkIsInView ? beginning : undefined}
        laterEdgeComponent={lastChunkIsInView ? undefined : bottomLoader}
        onScroll={onScroll}
        onMove={checkIfButtonHasToShow}
        onScrollEndDrag={onScrollEndDrag}
      />
      {messagesToDisplay.length > 0 && (isFarFromEnd || !lastChunkIsInView) && (
        <ScrollToBottomButton roomId={roomId} onPress={showNewest} />
      )}
    </>
  );
}

const topLoader = <BidirectionalLoader nativeID="top-messages-loader" />;
const bottomLoader = <BidirectionalLoader nativeID="bottom-messages-loader" />;

/** Until it's known where the user had stopped reading, there is nowhere to begin. */
export const BidirectionalMessageList = withDependencyWrapper(
  InnerMessageList,
  ({ roomId }: BidirectionalMessageListProps) => {
    const { ready, lastReadMessageId } = useLastReadMessageReady(roomId);
    return ready ? { lastReadMessageId } : undefined;
  },
  { Fallback: () => <View style={styles.fallback}>{bottomLoader}</View> },
);

const styles = StyleSheet.create({ fallback: { flex: 1, justifyContent: 'flex-end' } });
