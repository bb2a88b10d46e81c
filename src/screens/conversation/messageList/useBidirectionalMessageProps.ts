import { useCallback, useEffect, useMemo, useReducer, useRef, useState } from 'react';
import { Dimensions } from 'react-native';
import { useSelector } from 'react-redux';
import type { Message } from 'shared/core/domain/message';
import { selectIsInternetReachable } from 'shared/core/modules/app';
import { MessageHelper, selectors, utils } from 'shared/core/modules/message';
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
  type ScrollInfo,
} from 'shared/core/modules/messageWindow';
import { useLatest, useUpdate } from 'shared/uiKit/hooks';

type ScrollToDataId = Parameters<typeof createBidirectional>[0]['scrollToDataId'];

/** A connection that broke for a moment may have cost the messages, and no report of the network says so. */
const RETRY_MS = 2000;
/** Somebody who has looked for so long at what stood in has begun to read it. */
const READING_MS = 3000;
/** For so long an empty conversation is better than one that changes at once. */
export const PATIENCE_MS = 700;

/**
 * The part of the room's messages that is on screen, from the start on around the one that is named. `getIdRead` tells at
 * which message somebody reads, unless they look at the end because they wanted to.
 */
export function useBidirectionalMessageProps(
  startId: string | undefined,
  roomId: string,
  scrollToDataId: ScrollToDataId,
  getIdRead: (isEndWanted: boolean) => string | undefined,
) {
  const [anchorId, setAnchorId] = useState<string>();
  /** What the device has kept of the conversation. It stands in for what the back end is asked for. */
  const [keptList, setKeptList] = useState<MessageLinkedList>();
  /** What has to come on screen, however long the network takes. Without an id it's the newest message. */
  const [wanted, setWanted] = useState<{ readonly id?: string } | undefined>({ id: startId });
  const latest = useLatest({ scrollToDataId, getIdRead, keptList, wanted });
  const [failureCount, countFailure] = useReducer((count: number) => count + 1, 0);

  const stoodInAt = useRef(0);
  const hasScrolled = useRef(false);
  const [{ fetchKept, onScroll, resume, startFromId }] = useState(() => {
    const { fetchKept, ...source } = createMessageSource(roomId);
    const list = createBidirectional({
      ...source,
      pageSize: MessageLoader.PAGE_SIZE,
      edgeThreshold: Dimensions.get('window').height,
      onAnchorChange: setAnchorId,
      onEdgeFailure: countFailure,
      getIdRead() {
        const { wanted, keptList, getIdRead } = latest.current;
        const isReading = hasScrolled.current || Date.now() - stoodInAt.current >= READING_MS;
        return keptList && isReading ? getIdRead(wanted?.id === undefined) : undefined;
      },
      scrollToDataId(...target) {
        setKeptList(undefined);
        setWanted(undefined);
        return latest.current.scrollToDataId(...target);
      },
    });
    const onScroll = (info: ScrollInfo) => {
      hasScrolled.current = true;
      list.onScroll(info);
    };
    return { ...list, onScroll, fetchKept };
  });

  const stoodInFor = useRef<object>(undefined);
  const standIn = useCallback(async () => {
    const ids = (await fetchKept()).map(({ id }) => id);
    const { wanted, keptList, scrollToDataId } = latest.current;
    if (!wanted || keptList || stoodInFor.current === wanted || ids.length === 0) return;
    stoodInFor.current = wanted;
    stoodInAt.current = Date.now();
    hasScrolled.current = false;
    setKeptList(createBottomLinkedList(ids, false));
    const wantedIndex = wanted.id === undefined ? -1 : ids.indexOf(wanted.id);
    const index = wantedIndex < 0 ? ids.length - 1 : wantedIndex;
    await scrollToDataId(ids[index] ?? '', { index, length: ids.length }, false, false);
  }, [fetchKept, latest]);

  /** One that began without network may fail only when the network is back. Nothing is repeated until then. */
  const underway = useRef<Promise<unknown>>(Promise.resolve());
  const show = useCallback(
    (target: { readonly id?: string }) => {
      const patience = setTimeout(() => standIn().catch(console.error), PATIENCE_MS);
      const attempt = startFromId(target.id, false)
        .then(() => {
          if (latest.current.wanted !== target) return;
          setKeptList(undefined);
          setWanted(undefined);
        })
        .catch((error) => {
          console.error(error);
          countFailure();
          return standIn().catch(console.error);
        })
        .finally(() => clearTimeout(patience));
      underway.current = Promise.all([underway.current, attempt]);
    },
    [latest, standIn, startFromId],
  );
  const retry = useCallback(() => {
    resume();
    void underway.current.then(() => {
      if (latest.current.wanted) show(latest.current.wanted);
    });
  }, [latest, resume, show]);
  const requestNewest = useCallback(() => {
    const { wanted } = latest.current;
    if (wanted && wanted.id === undefined) return;
    const target = {};
    setWanted(target);
    show(target);
  }, [latest, show]);
  const showMessage = useCallback(
    async (id: string, shouldAnimate?: boolean) => {
      const { keptList, scrollToDataId } = latest.current;
      if (!keptList?.has(id)) return startFromId(id, shouldAnimate);
      const index = LinkedListHelpers.positionOfAnchored(keptList, id, id);
      await scrollToDataId(id, { index, length: keptList.size }, true, true);
    },
    [latest, startFromId],
  );

  useEffect(retry, [retry]);
  const isInternetReachable = useSelector(selectIsInternetReachable);
  useUpdate(() => {
    if (isInternetReachable) retry();
  }, [isInternetReachable]);
  useEffect(() => {
    if (failureCount === 0 || !isInternetReachable) return;
    const timer = setTimeout(retry, RETRY_MS);
    return () => clearTimeout(timer);
  }, [failureCount, isInternetReachable, retry]);

  const list = useSelector(MessageDataSelectors.selectMessageLinkedList(roomId));
  const messages = useSelector(selectors.selectUnorderedMessages(roomId));
  const optimisticMessages = useSelector(MessageDataSelectors.selectRoomOptimisticMessages(roomId));
  /** The ids of all that was written here: what has been sent in the meantime stays where it was. */
  const writtenIds = useRef(new Set<string>());
  for (const { id } of optimisticMessages) writtenIds.current.add(id);
  const rows = useMemo(() => {
    if (!wanted) return buildMessageRows({ list, anchor: findAnchor(list, anchorId), messages, optimisticMessages });
    const isSent = (message: Message) =>
      MessageHelper.isPersisted(message) && writtenIds.current.has(utils.getKeyFromMessage(message));
    const sentIds = utils.sortMessages(messages).flatMap((message) => (isSent(message) ? message.id : []));
    const ids = [...new Set([...(keptList?.keys() ?? []), ...sentIds])];
    const standIn = createBottomLinkedList(ids, false);
    return buildMessageRows({ list: standIn, anchor: standIn.get(ids[0] ?? ''), messages, optimisticMessages });
  }, [keptList, wanted, list, anchorId, messages, optimisticMessages]);

  return { rows, isOpen: wanted === undefined, onScroll, requestNewest, showMessage };
}
