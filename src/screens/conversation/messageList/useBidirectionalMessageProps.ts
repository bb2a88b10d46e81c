import { useCallback, useEffect, useMemo, useReducer, useRef, useState } from 'react';
import { Dimensions } from 'react-native';
import { useSelector } from 'react-redux';
import { selectors } from 'shared/core/modules/message';
import { MessageDataSelectors } from 'shared/core/modules/messageData';
import {
  buildMessageRows,
  buildStandInRows,
  createBidirectional,
  createMessageSource,
  findAnchor,
  MessageLoader,
  type ScrollInfo,
} from 'shared/core/modules/messageWindow';
import { useLatest } from 'shared/uiKit/hooks';
import { useRetries } from './useRetries';

type ScrollParameters = Parameters<Parameters<typeof createBidirectional>[0]['scrollToDataId']>;
/** `keptRun` has the newest messages that the device has kept, oldest first, where these stand in for the others. */
type ScrollToDataId = (...parameters: [...ScrollParameters, keptRun?: readonly string[]]) => Promise<void>;

/** For so long an empty conversation is better than one that changes at once. */
export const PATIENCE_MS = 700;
/** Somebody who has looked for so long at what stands in has begun to read it. */
export const READING_MS = 3000;

/** What has to come on screen, however long the network takes. Without an id it's the newest message. */
type Target = { readonly id?: string };

/** Fewer may not fill the screen. */
const FEW_ROWS = 10;

/** Messages that the device has kept, in runs, oldest first. They stand in for a target that takes long. */
type StandIn = { readonly runs: readonly (readonly string[])[]; since: number; hasScrolled: boolean };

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
  const [target, setTarget] = useState<Target | undefined>({ id: startId });
  /** The same, known at once: more may be asked for before the next drawing. */
  const wanted = useRef(target);
  const [standIn, setStandIn] = useState<StandIn>();
  const latest = useLatest({ scrollToDataId, getIdRead, standIn });
  const [failureCount, countFailure] = useReducer((count: number) => count + 1, 0);

  const want = useCallback((next: Target | undefined) => {
    wanted.current = next;
    setTarget(next);
    if (!next) setStandIn(undefined);
  }, []);

  const [{ cancel, fetchKept, loadBoth, onScroll, resume, startFromId }] = useState(() => {
    const { fetchKept, ...source } = createMessageSource(roomId);
    const list = createBidirectional({
      ...source,
      pageSize: MessageLoader.PAGE_SIZE,
      edgeThreshold: Dimensions.get('window').height,
      onAnchorChange: setAnchorId,
      onEdgeFailure: countFailure,
      scrollToDataId(...scroll) {
        want(undefined);
        return latest.current.scrollToDataId(...scroll);
      },
    });
    const onScroll = (info: ScrollInfo) => {
      if (latest.current.standIn) latest.current.standIn.hasScrolled = true;
      list.onScroll(info);
    };
    return { ...list, onScroll, fetchKept };
  });

  const findIdRead = useCallback(() => {
    const { standIn, getIdRead } = latest.current;
    const isReading = standIn && (standIn.hasScrolled || Date.now() - standIn.since >= READING_MS);
    return isReading ? getIdRead(wanted.current?.id === undefined) : undefined;
  }, [latest]);
  const showKept = useCallback(async () => {
    const runs = (await fetchKept()).map((run) => run.map(({ id }) => id));
    const ids = runs.flat();
    const { standIn, scrollToDataId } = latest.current;
    const targetIndex = ids.indexOf(wanted.current?.id ?? '');
    const index = targetIndex < 0 ? ids.length - 1 : targetIndex;
    const id = ids[index];
    if (!wanted.current || standIn || id === undefined) return;
    setStandIn({ runs, since: Date.now(), hasScrolled: false });
    const keptRun = runs.findLast((run) => run.length > 0);
    await scrollToDataId(id, { index, length: ids.length }, false, false, keptRun);
  }, [fetchKept, latest]);

  /** One that began without network may fail only when the network is back. Nothing is repeated until then. */
  const underway = useRef<Promise<unknown>>(Promise.resolve());
  const show = useCallback(
    (next: Target) => {
      /** Of the network's silence and its failure, only the first brings out what is kept. */
      let keptShown: Promise<void> | undefined;
      const loseHope = () => {
        keptShown ??= showKept().catch(console.error);
        return keptShown;
      };
      const patience = setTimeout(loseHope, PATIENCE_MS);
      const attempt = startFromId(next.id, false, findIdRead)
        .then((isShown) => {
          if (isShown && wanted.current === next) want(undefined);
        })
        .catch((error) => {
          console.error(error);
          countFailure();
          return loseHope();
        })
        .finally(() => clearTimeout(patience));
      underway.current = Promise.all([underway.current, attempt]);
    },
    [findIdRead, showKept, startFromId, want],
  );
  /** The message that the user looks for, and that is still on its way. What they had opened doesn't come before it. */
  const soughtId = useRef<string>(undefined);
  const retry = useCallback(() => {
    resume();
    void underway.current.then(() => {
      if (wanted.current && soughtId.current === undefined) show(wanted.current);
    });
  }, [resume, show]);
  useEffect(retry, [retry]);
  useRetries(retry, failureCount);

  const giveUp = useCallback(() => {
    soughtId.current = undefined;
    cancel();
  }, [cancel]);
  const requestNewest = useCallback(() => {
    soughtId.current = undefined;
    const { standIn } = latest.current;
    // They have just turned away from what they read there.
    if (standIn) Object.assign(standIn, { since: Date.now(), hasScrolled: false });
    if (wanted.current && wanted.current.id === undefined) return;
    const newest = {};
    want(newest);
    show(newest);
  }, [latest, show, want]);
  const showMessage = useCallback(
    async (id: string, shouldAnimate?: boolean) => {
      const { standIn, scrollToDataId } = latest.current;
      const ids = standIn?.runs.flat() ?? [];
      const index = ids.indexOf(id);
      if (standIn && index >= 0) {
        standIn.hasScrolled = true;
        return scrollToDataId(id, { index, length: ids.length }, true, true);
      }
      soughtId.current = id;
      try {
        await startFromId(id, shouldAnimate);
      } finally {
        if (soughtId.current === id) soughtId.current = undefined;
        // What the conversation was to open with may have given way to this, which hasn't come on screen.
        if (wanted.current) retry();
      }
    },
    [latest, retry, startFromId],
  );

  const list = useSelector(MessageDataSelectors.selectMessageLinkedList(roomId));
  const messages = useSelector(selectors.selectUnorderedMessages(roomId));
  const optimisticMessages = useSelector(MessageDataSelectors.selectRoomOptimisticMessages(roomId));
  /** By the ids that they had while they waited. */
  const writtenIds = useRef(new Set<string>());
  for (const { id } of optimisticMessages) writtenIds.current.add(id);
  const rows = useMemo(() => {
    const stored = { messages, optimisticMessages };
    return target
      ? buildStandInRows({ ...stored, runs: standIn?.runs ?? [], writtenIds: writtenIds.current })
      : buildMessageRows({ ...stored, list, anchor: findAnchor(list, anchorId) });
  }, [target, standIn, list, anchorId, messages, optimisticMessages]);

  const isWhole = rows.firstChunkIsInView && rows.lastChunkIsInView;
  const isScanty = target === undefined && !isWhole && rows.messagesToDisplay.length < FEW_ROWS;
  // biome-ignore lint/correctness/useExhaustiveDependencies: somebody who is blocked may have written several pages in a row
  useEffect(() => {
    if (isScanty) loadBoth();
  }, [isScanty, list, loadBoth]);

  return { rows, isOpen: target === undefined, onScroll, requestNewest, showMessage, cancel: giveUp };
}
