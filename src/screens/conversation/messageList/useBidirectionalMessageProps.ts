import { useCallback, useEffect, useMemo, useReducer, useRef, useState } from 'react';
import { Dimensions } from 'react-native';
import { useSelector } from 'react-redux';
import { selectIsInternetReachable } from 'shared/core/modules/app';
import { selectors } from 'shared/core/modules/message';
import { MessageDataSelectors } from 'shared/core/modules/messageData';
import {
  buildMessageRows,
  createBidirectional,
  createBottomLinkedList,
  createMessageSource,
  findAnchor,
  LinkedListHelpers,
  type MessageLinkedList,
  MessageLoader,
} from 'shared/core/modules/messageWindow';
import { useLatest, useUpdate } from 'shared/uiKit/hooks';

type ScrollToDataId = Parameters<typeof createBidirectional>[0]['scrollToDataId'];

/** A connection that broke for a moment may have cost the messages, and no report of the network says so. */
const RETRY_MS = 2000;

/** The part of the room's messages that is on screen, from the start on around the one that is named. */
export function useBidirectionalMessageProps(
  startId: string | undefined,
  roomId: string,
  scrollToDataId: ScrollToDataId,
) {
  const [anchorId, setAnchorId] = useState<string>();
  const scroll = useLatest(scrollToDataId);
  /** What the device has kept of the conversation, shown until it can be opened. */
  const [keptList, setKeptList] = useState<MessageLinkedList>();
  const [{ fetchKept, onScroll, startFromId }] = useState(() => {
    const { fetchKept, ...source } = createMessageSource(roomId);
    const list = createBidirectional({
      ...source,
      pageSize: MessageLoader.PAGE_SIZE,
      edgeThreshold: Dimensions.get('window').height,
      onAnchorChange(id) {
        setAnchorId(id);
        if (id !== undefined) setKeptList(undefined);
      },
      scrollToDataId: (...target) => scroll.current(...target),
    });
    return { ...list, fetchKept };
  });
  const isOpen = useLatest(anchorId !== undefined);
  const showKept = useCallback(async () => {
    const ids = (await fetchKept()).map(({ id }) => id);
    if (ids.length > 0 && !isOpen.current) setKeptList(createBottomLinkedList(ids, false));
  }, [fetchKept, isOpen]);
  const [failureCount, countFailure] = useReducer((count: number) => count + 1, 0);
  const attempt = useRef(Promise.resolve());
  const open = useCallback(() => {
    // One that began without network may fail only when the network is back. Nothing else is tried until then.
    attempt.current = attempt.current
      .then(() => (isOpen.current ? undefined : startFromId(startId, false)))
      .catch((error) => {
        console.error(error);
        countFailure();
        return showKept().catch(console.error);
      });
  }, [isOpen, showKept, startFromId, startId]);
  useEffect(open, [open]);
  // A conversation that was opened without network shows no more than the device has kept.
  const isInternetReachable = useSelector(selectIsInternetReachable);
  useUpdate(() => {
    if (isInternetReachable) open();
  }, [isInternetReachable]);
  useEffect(() => {
    if (failureCount === 0 || !isInternetReachable) return;
    const timer = setTimeout(open, RETRY_MS);
    return () => clearTimeout(timer);
  }, [failureCount, isInternetReachable, open]);

  const list = useSelector(MessageDataSelectors.selectMessageLinkedList(roomId));
  const messages = useSelector(selectors.selectUnorderedMessages(roomId));
  const optimisticMessages = useSelector(MessageDataSelectors.selectRoomOptimisticMessages(roomId));
  const rows = useMemo(() => {
    const shown = keptList
      ? { list: keptList, anchor: LinkedListHelpers.getEarliest(keptList) }
      : { list, anchor: findAnchor(list, anchorId) };
    return buildMessageRows({ ...shown, messages, optimisticMessages });
  }, [keptList, list, anchorId, messages, optimisticMessages]);
  return { rows, onScroll, startFromId, isOpen: anchorId !== undefined };
}
