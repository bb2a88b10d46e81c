/*
 * Draws a room's conversation as a list that can be extended at both ends. useStart settles where
 * to begin, and until then a loader stands in. After that useMessageList supplies the rows
 * together with the functions that move the list; these serve the list and button here and,
 * through MessageListContext, other components. Scrolling comes back through onMove, which works
 * out how much lies below the view and then calls look.
 */
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector, useStore } from 'react-redux';
import { MessageListContext } from 'shared/components/messageListContext';
import type { UserMessage } from 'shared/core/domain/message';
import { type DisplayedMessage, selectors, utils } from 'shared/core/modules/message';
import { MessageDataSelectors, type MessageDataSlice } from 'shared/core/modules/messageData';
import type { UserSlice } from 'shared/core/modules/user';
import { withDependencyWrapper } from 'shared/uiKit';
import { useMeshContext } from 'shared/uiKit/hooks';
import { useRouteService } from 'src/navigation';
import { RenderMessage } from '../message/RenderMessage';
import type { ConversationParams } from '../types';
import { BidirectionalList, type BidirectionalListHandle, CONSIDER_NEAR_BOTTOM_OF_LIST } from './BidirectionalList';
import { BidirectionalLoader } from './BidirectionalLoader';
import { MessageListTop } from './listTop/MessageListTop';
import { NotReadLine } from './NotReadLine';
import { ScrollToBottomButton } from './ScrollToBottomButton';
import { isLaterThan, isShownBy, isStored } from './unreadLine';
import { type Start, useMessageList, useStart } from './useMessageList';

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

type InnerProps = BidirectionalMessageListProps & { start: Start };

/** As much below the view may be a whole message. */
const SHORTEST_ROW = 40;

/** Rows of one kind can take each other's place on screen with little to change. */
const getItemType = (message: DisplayedMessage) =>
  message.type === 'log' ? 'log' : `${message.type}${message.isReply ? '' : ' of the user'}`;

/**
 * The list and the RenderMessage inside a row both take this key. A row that is handed another
 * message therefore mounts it afresh, and no state of the former message stays behind.
 */
const getKey = (message: DisplayedMessage) => (message.type === 'log' ? message.id : utils.getKeyFromMessage(message));

/** The conversation begins where the user had stopped reading, and follows the newest message for whoever is there. */
function InnerMessageList({
  roomId,
  enableSelection,
  selection,
  openMessageActionSheet,
  sizerWidth,
  onScrollEndDrag,
  start,
}: InnerProps) {
  // Shared by two sides: BidirectionalList receives it as its handle, and useMessageList reaches
  // the list through it.
  const list = useRef<BidirectionalListHandle<DisplayedMessage>>(null);
  const { rows, onScroll, showMessage, showNewest, goOnReading, cancel, firstUnreadId, look } = useMessageList(
    roomId,
    start,
    list,
  );
  const { messagesToDisplay, firstChunkIsInView, lastChunkIsInView, idsAfterGap, isEndMissing } = rows;

  const messageListHandle = useMeshContext(MessageListContext, (fields) => fields.messageListHandle);
  // Other components move the list through this object. It is replaced whenever one of the four
  // functions changes, and is null once the list has gone, so whoever reads it must expect null.
  useEffect(() => {
    messageListHandle.current = {
      scrollToMessage: showMessage,
      scrollToBottom: showNewest,
      goOnReading,
      giveUp: cancel,
    };
    return () => {
      messageListHandle.current = null;
    };
  }, [messageListHandle, showMessage, showNewest, goOnReading, cancel]);

  // Kept as three steps and not as a distance, so that scrolling renders this component again when
  // a step changes and not at every move.
  const [below, setBelow] = useState<'nothing' | 'a message' | 'many'>('nothing');
  const onMove = useCallback(
    (distance: number) => {
      const isNear = distance < CONSIDER_NEAR_BOTTOM_OF_LIST;
      // A distance of 39 counts as nothing. One of 40 is a message if it is still under
      // CONSIDER_NEAR_BOTTOM_OF_LIST, and from that limit on it is many.
      setBelow(distance < SHORTEST_ROW ? 'nothing' : isNear ? 'a message' : 'many');
      look();
    },
    [look],
  );
  // While the last chunk isn't loaded, the newest message is missing however near the end of the
  // rows is. A single message below brings the button only if there is an unread line; without
  // one, the small distance is let pass.
  const isMissingNewest =
    !lastChunkIsInView || below === 'many' || (below === 'a message' && firstUnreadId !== undefined);
  const repliedId = useSelector(selectors.selectReplyingSourceMessage(roomId))?.id;
  // Gathers what changes the look of rows, so that renderItem gets a new identity when one of
  // these values changes and otherwise keeps it.
  const shown = useMemo(
    () => ({ firstUnreadId, idsAfterGap, repliedId, enableSelection, selection, sizerWidth }),
    [firstUnreadId, idsAfterGap, repliedId, enableSelection, selection, sizerWidth],
  );
  // The order matters: the loader for a gap comes first, then the unread line, then the message,
  // since both speak of what lies directly above it.
  const renderItem = useCallback(
    (message: DisplayedMessage) => (
      <>
        {shown.idsAfterGap?.has(message.id) && gapLoader}
        {message.id === shown.firstUnreadId && <NotReadLine />}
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
      </>
    ),
    [roomId, openMessageActionSheet, shown],
  );
  const store = useStore<MessageDataSlice & UserSlice>();
  // Gives the test by which the row for an id is found. For a message that is known but hidden,
  // the test holds for every stored row that isn't later, so the nearest one is found only by
  // searching from the newest end. The store is read at the time of the call, which keeps this
  // function the same while messages arrive.
  const isRowOf = useCallback(
    (id: string) => {
      const message = MessageDataSelectors.selectMessageInRoom(roomId, id)(store.getState());
      const isHidden = message && !(id in selectors.selectUnorderedMessages(roomId)(store.getState()));
      // Whoever has read up to a message of somebody blocked finds the one before it.
      return isHidden ? (row: DisplayedMessage) => isStored(row) && !isLaterThan(row, message) : isShownBy(id);
    },
    [roomId, store],
  );
  const beginning = useMemo(() => <MessageListTop roomId={roomId} />, [roomId]);
  // The top shows either a loader or the beginning of the room, never both. The loader at the
  // bottom stays even with the last chunk in view as long as isEndMissing holds. Without rows
  // there is no button.
  return (
    <>
      <BidirectionalList
        handle={list}
        items={messagesToDisplay}
        renderItem={renderItem}
        getRenderKeyFromItem={getKey}
        getItemType={getItemType}
        isItemWithId={isRowOf}
        earlierEdgeComponent={firstChunkIsInView ? undefined : topLoader}
        beginning={firstChunkIsInView ? beginning : undefined}
        laterEdgeComponent={lastChunkIsInView && !isEndMissing ? undefined : bottomLoader}
        onScroll={onScroll}
        onMove={onMove}
        onScrollEndDrag={onScrollEndDrag}
      />
      {messagesToDisplay.length > 0 && isMissingNewest && <ScrollToBottomButton roomId={roomId} onPress={showNewest} />}
    </>
  );
}

/**
 * Made once outside the component, so each render passes the same elements and React needn't draw
 * them again.
 */
const topLoader = <BidirectionalLoader nativeID="top-messages-loader" />;
const gapLoader = <BidirectionalLoader nativeID="missing-messages-loader" />;
const bottomLoader = <BidirectionalLoader nativeID="bottom-messages-loader" />;

/** Until it's known where the user had stopped reading, there is nowhere to begin. */
export const BidirectionalMessageList = withDependencyWrapper(
  InnerMessageList,
  ({ roomId }: BidirectionalMessageListProps) => {
    const start = useStart(roomId, useRouteService<ConversationParams>().getParam('hasSent'));
    // No start means no props, and the fallback shows. InnerMessageList can thus rely on having a
    // start from its first render.
    return start && { start };
  },
  { Fallback: () => <View style={styles.fallback}>{bottomLoader}</View> },
);

const styles = StyleSheet.create({ fallback: { flex: 1, justifyContent: 'flex-end' } });
