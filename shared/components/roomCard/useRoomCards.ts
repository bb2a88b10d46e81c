import { useCallback, useEffect, useMemo } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { selectIsInternetReachable } from 'shared/core/modules/app';
import type { RoomFilters } from 'shared/core/modules/filter';
import {
  RoomCardActions,
  RoomCardUtils,
  selectArePinnedRoomCardsLoading,
  selectFilteredPinnedRoomCards,
  selectFilteredRoomCards,
  selectRoomCardSearchText,
  selectRoomCardsPage,
} from 'shared/core/modules/roomCard';
import { SchemaActions } from 'shared/core/modules/schema';
import { selectCurrentUserId } from 'shared/core/modules/user';
import { useDebounce, useLatest } from 'shared/uiKit/hooks';

/** As long as this after the last letter, the back end joins in the search. */
const TYPING_PAUSE_MS = 400;

/** So long people read that a load has failed, before it's tried again. */
const RETRY_PAUSE_MS = 5000;

export type RoomCardsOptions = {
  /** Without one there is nothing to show yet. */
  poolId: string | undefined;
  filters: RoomFilters;
  /** Loads one page after the other, for whoever can't scroll to the next. */
  loadAll?: boolean;
  /** Keeps the pages of a screen apart from those of others with the same filters. */
  filterIdPrefix?: string;
  /** Stays among the unread rooms until another one is opened. */
  justReadRoomId?: string;
};

/** Keeps the lists open that the cards come from. */
function useRoomCardFeeds(filterId: string | undefined, options: RoomCardsOptions, userId: string | undefined): void {
  const dispatch = useDispatch();
  const { poolId } = options;
  const latest = useLatest(options);

  useEffect(() => {
    if (!poolId) return;
    dispatch(SchemaActions.subscribe({ poolId }));
    return () => void dispatch(SchemaActions.unsubscribe({ poolId }));
  }, [dispatch, poolId]);

  useEffect(() => {
    if (!poolId || !userId) return;
    dispatch(RoomCardActions.subscribeToPinned({ poolId, userId }));
    return () => void dispatch(RoomCardActions.unsubscribeFromPinned({ poolId, userId }));
  }, [dispatch, poolId, userId]);

  // The list's name says all there is to say of it but for the search text, for which it stays open.
  useEffect(() => {
    const { poolId, filters, filterIdPrefix } = latest.current;
    if (!filterId || !poolId || !userId) return;
    const query = { poolId, userId, filters, filterIdPrefix };
    dispatch(RoomCardActions.subscribe(query));
    return () => void dispatch(RoomCardActions.unsubscribe(query));
  }, [dispatch, filterId, userId, latest]);
}

/** The rooms of a workspace that pass the filters, page by page, for as long as the caller shows. */
export function useRoomCards({ filters: given, ...options }: RoomCardsOptions) {
  const { poolId, loadAll = false, filterIdPrefix, justReadRoomId } = options;
  // The blank that phones put behind each completed word is no part of what is looked for.
  const searchText = given.searchText?.trim();
  const filters = useMemo(() => ({ ...given, searchText }), [given, searchText]);
  const { readingStatus } = filters;
  const dispatch = useDispatch();
  const userId = useSelector(selectCurrentUserId);
  const [query, filterId] = useMemo(() => {
    const context = { poolId: poolId ?? '', userId: userId ?? '', filters, filterIdPrefix };
    const isKnown = poolId !== undefined && userId !== undefined;
    return [context, isKnown ? RoomCardUtils.computeSubscriptionFilterId(context) : undefined] as const;
  }, [poolId, userId, filters, filterIdPrefix]);
  useRoomCardFeeds(filterId, { ...options, filters }, userId);

  const pinnedRoomCards = useSelector(selectFilteredPinnedRoomCards(query, justReadRoomId));
  const otherRoomCards = useSelector(selectFilteredRoomCards(query, justReadRoomId));
  const arePinnedLoading = useSelector(selectArePinnedRoomCardsLoading);
  const page = useSelector(selectRoomCardsPage(filterId));
  const isThereMore = page?.cursorContext.hasMore ?? false;
  const isLoadingMore = page?.isLoadingMore ?? false;
  // Without network, a list that the device hasn't kept looks like an empty one.
  const isUnknown = !useSelector(selectIsInternetReachable) && page?.idsFromSubscription.length === 0;
  const hasError = isUnknown || (page?.cursorContext.hasError ?? false);

  const appliedSearchText = useSelector(selectRoomCardSearchText(filterId));
  useEffect(() => {
    if (filterId && searchText !== appliedSearchText) {
      dispatch(RoomCardActions.updateSearchText({ filterId, value: searchText }));
    }
  }, [dispatch, filterId, searchText, appliedSearchText]);

  const settledSearchText = useDebounce(searchText, TYPING_PAUSE_MS);
  const isTyping = settledSearchText !== searchText;
  const mayLoadMore = isThereMore && !isLoadingMore && !isTyping;
  const latest = useLatest({ filterId, mayLoadMore });
  const loadMore = useCallback(() => {
    const { filterId, mayLoadMore } = latest.current;
    if (filterId && mayLoadMore) dispatch(RoomCardActions.loadMore({ filterId }));
  }, [dispatch, latest]);

  // The cards at hand are narrowed with every letter. Whether there are others, only the back end knows.
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new text or list asks once
  useEffect(loadMore, [loadMore, settledSearchText, filterId]);
  useEffect(() => {
    if (loadAll && mayLoadMore && !hasError) loadMore();
  }, [loadAll, mayLoadMore, hasError, loadMore]);

  // A list too short to be scrolled has no other way to ask again.
  useEffect(() => {
    if (!hasError || !mayLoadMore) return;
    const timer = setTimeout(loadMore, RETRY_PAUSE_MS);
    return () => clearTimeout(timer);
  }, [hasError, mayLoadMore, loadMore]);

  const isJustReadListed = readingStatus === 'unread' && otherRoomCards.some(({ roomId }) => roomId === justReadRoomId);
  const latestListed = useLatest(isJustReadListed);
  // biome-ignore lint/correctness/useExhaustiveDependencies: what has become of the room then changes nothing
  useEffect(() => {
    if (!justReadRoomId || !latestListed.current) return;
    dispatch(RoomCardActions.subscribeToRoomMemberCard({ roomId: justReadRoomId }));
    return () => void dispatch(RoomCardActions.unsubscribeFromRoomMemberCard({ roomId: justReadRoomId }));
  }, [dispatch, justReadRoomId, readingStatus]);

  return {
    pinnedRoomCards,
    otherRoomCards,
    isLoading: arePinnedLoading || (page?.isLoading ?? false),
    isThereMore,
    isLoadingMore,
    loadMore,
    isTyping,
    hasError,
  };
}
