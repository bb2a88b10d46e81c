import { useCallback, useEffect, useMemo, useReducer, useRef, useState } from 'react';
import { Dimensions } from 'react-native';
import { useSelector } from 'react-redux';
import { selectIsInternetReachable } from 'shared/core/modules/app';
import { selectors } from 'shared/core/modules/message';
import { MessageDataSelectors } from 'shared/core/modules/messageData';
import {
  buildMessageRows,
  createBidirectional,
  createMessageSource,
  findAnchor,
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
  const [{ onScroll, startFromId }] = useState(() =>
    createBidirectional({
      ...createMessageSource(roomId),
      pageSize: MessageLoader.PAGE_SIZE,
      edgeThreshold: Dimensions.get('window').height,
      onAnchorChange: setAnchorId,
      scrollToDataId: (...target) => scroll.current(...target),
    }),
  );
  const isOpen = useLatest(anchorId !== undefined);
  const [failureCount, countFailure] = useReducer((count: number) => count + 1, 0);
  const attempt = useRef(Promise.resolve());
  const open = useCallback(() => {
    // One that began without network may fail only when the network is back. Nothing else is tried until then.
    attempt.current = attempt.current
      .then(() => (isOpen.current ? undefined : startFromId(startId, false)))
      .catch((error) => {
        console.error(error);
        countFailure();
      });
  }, [isOpen, startFromId, startId]);
  useEffect(open, [open]);
  // A conversation that was opened without network has nothing to show yet.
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
  const rows = useMemo(
    () => buildMessageRows({ list, anchor: findAnchor(list, anchorId), messages, optimisticMessages }),
    [list, anchorId, messages, optimisticMessages],
  );
  return { rows, onScroll, startFromId };
}
