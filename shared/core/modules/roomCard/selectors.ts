/*
 * Reads room cards out of the store and turns the ids kept for each list into sorted rows. Cards
 * lie in one record by room, while pages and pins hold only ids, so a changed card shows wherever
 * its id is listed. Selectors that take an id are memoized by it, which gives components the same
 * function on each call. The two list selectors are shared between equal query contexts instead,
 * and filter the cards once more, since a page may hold ids of cards that no longer match.
 */
import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import { shallowEqual } from 'react-redux';
import { getEmptyArray, lodashKeyResolver } from '../../runtime/helpers';
import { maybeId } from '../../runtime/sagaHelpers';
import { ReadingStatus } from '../filter/types';
import type { MemberRoomCard, RoomCard, RoomCardCursorContext, RoomCardQueryContext, RoomCardSlice } from './types';
import { computeSubscriptionFilterId, filter, isMemberCard } from './utils';

export const selectAllRoomCards = ({ roomCard }: RoomCardSlice) => roomCard.roomCards;
export const selectRoomCard = maybeId(
  (roomId) =>
    (state: RoomCardSlice): RoomCard | undefined =>
      selectAllRoomCards(state)[roomId],
);
export const selectIsRoomPinned = weakMapMemoize(
  (roomId?: string) => (state: RoomCardSlice) => selectRoomCard(roomId)(state)?.pinned,
);
/**
 * Only a member's own card can carry a pin. Without a card the answer is false, not undefined.
 */
export const selectIsRoomPinnable = weakMapMemoize((roomId?: string) => (state: RoomCardSlice) => {
  const roomCard = selectRoomCard(roomId)(state);
  return isMemberCard(roomCard) && !roomCard.archived;
});

export const selectRoomCardsPage = maybeId(
  (filterId) =>
    ({ roomCard }: RoomCardSlice) =>
      roomCard.pages[filterId],
);
export const selectRoomCardQueryContext = weakMapMemoize(
  (filterId?: string) => (state: RoomCardSlice) => selectRoomCardsPage(filterId)(state)?.query,
);
export const selectRoomCardSearchText = weakMapMemoize(
  (filterId?: string) => (state: RoomCardSlice) => selectRoomCardQueryContext(filterId)(state)?.filters.searchText,
);
export const selectAreRoomCardsLoading = weakMapMemoize(
  (filterId?: string) => (state: RoomCardSlice) => selectRoomCardsPage(filterId)(state)?.isLoading,
);
export const selectIsLoadingMoreRoomCards = weakMapMemoize(
  (filterId?: string) => (state: RoomCardSlice) => selectRoomCardsPage(filterId)(state)?.isLoadingMore,
);

export const selectRoomCardCursorContext = weakMapMemoize(
  (filterId?: string) => (state: RoomCardSlice) => selectRoomCardsPage(filterId)(state)?.cursorContext,
);
/**
 * Gives each field a selector of its own, so that a component is only told of changes in the field
 * it reads. The result is undefined while there is no such page.
 */
const selectFromCursorContext = <Name extends keyof RoomCardCursorContext>(name: Name) =>
  weakMapMemoize((filterId?: string) => (state: RoomCardSlice) => selectRoomCardCursorContext(filterId)(state)?.[name]);
export const selectCursorForFirstLoadedRoomCard = selectFromCursorContext('firstLoaded');
export const selectAlreadyMoreRoomCardsLoaded = selectFromCursorContext('alreadyMoreLoaded');
export const selectHasMoreRoomCards = selectFromCursorContext('hasMore');
export const selectRoomCardPageHasError = selectFromCursorContext('hasError');

export const selectArePinnedRoomCardsLoading = ({ roomCard }: RoomCardSlice) => roomCard.arePinnedRoomCardsLoading;
/**
 * Without a pool id, or for a pool with no pins stored, the list is empty rather than undefined.
 */
export const selectPinnedRoomCardIds = weakMapMemoize(
  (poolId?: string) =>
    ({ roomCard }: RoomCardSlice): readonly string[] =>
      (poolId && roomCard.pinnedRoomCardIds[poolId]) || getEmptyArray(),
);
/** An archived room keeps its pin, but no place: nobody could unpin it. */
export const selectPinnedRoomsAmount = weakMapMemoize(
  (poolId?: string) => (state: RoomCardSlice) =>
    selectPinnedRoomCardIds(poolId)(state).filter((roomId) => !selectRoomCard(roomId)(state)?.archived).length,
);

type ListSelector = (state: RoomCardSlice) => readonly RoomCard[];
type CreateListSelector = (queryContext: RoomCardQueryContext, justReadRoomId?: string) => ListSelector;

/** Every text that somebody types makes another query context. */
const MAXIMUM_LIST_SELECTORS = 50;

/** Query contexts that say the same share a selector. */
function memoizeByContent(create: CreateListSelector): CreateListSelector {
  // A Map goes through its keys in the order they were added, which is all that's needed to know
  // which selector was used last.
  const selectors = new Map<string, ListSelector>();
  return (queryContext, justReadRoomId) => {
    // The id of the room just read is part of the key, because the selector made for it has that
    // id built in.
    const key = lodashKeyResolver(queryContext, justReadRoomId);
    const selector = selectors.get(key) ?? create(queryContext, justReadRoomId);
    // The one used last comes last, and the one that nobody has used for longest goes.
    selectors.delete(key);
    selectors.set(key, selector);
    const [oldest] = selectors.keys();
    // The 51st entry pushes out the first. A component still holding that selector can go on using
    // it, but the next call with this context makes a new one.
    if (selectors.size > MAXIMUM_LIST_SELECTORS && oldest !== undefined) selectors.delete(oldest);
    return selector;
  };
}

/**
 * Sorts in place, so it must be given an array of its own, never one from the state. Cards without
 * a time count as time 0 and come last.
 */
const sortLatestFirst = <Card extends RoomCard>(roomCards: Card[], timeOf: (roomCard: Card) => Date | undefined) =>
  roomCards.sort((one, other) => (timeOf(other)?.getTime() ?? 0) - (timeOf(one)?.getTime() ?? 0));

/** A list of which no row has changed stays the same list. */
const keepUnchanged = { memoizeOptions: { resultEqualityCheck: shallowEqual } };

export const selectFilteredRoomCards = memoizeByContent((queryContext, justReadRoomId) => {
  const { filters } = queryContext;
  const selectPage = selectRoomCardsPage(computeSubscriptionFilterId(queryContext));
  const isShown = filter({ filters, pinned: false, justReadRoomId });
  // A room that has been read is no longer unread, so the live page may drop it while the user is
  // still in it. Its id is added only for the list of unread rooms; elsewhere the page itself
  // brings it.
  const extraIds = justReadRoomId && filters.readingStatus === ReadingStatus.UNREAD ? [justReadRoomId] : [];
  return createSelector(
    [
      (state: RoomCardSlice) => selectPage(state)?.idsFromSubscription,
      (state: RoomCardSlice) => selectPage(state)?.idsFromLoaded,
      selectAllRoomCards,
    ],
    (idsFromSubscription, idsFromLoaded, roomCards): readonly RoomCard[] => {
      // Until the page exists there is nothing to show, not even the room just read.
      if (!idsFromSubscription || !idsFromLoaded) return getEmptyArray();
      // A room may be on the live page and among the loaded ones; the set gives it one row.
      const ids = new Set([...extraIds, ...idsFromSubscription, ...idsFromLoaded]);
      // Ids without a card are skipped. Any change to any card runs this again, which is why the
      // result is compared row by row before it replaces the last one.
      const shown = [...ids].flatMap((id) => roomCards[id] ?? []).filter(isShown);
      return shown.length > 0 ? sortLatestFirst(shown, ({ lastEventAt }) => lastEventAt) : getEmptyArray();
    },
    keepUnchanged,
  );
});

export const selectFilteredPinnedRoomCards = memoizeByContent(({ poolId, filters }, justReadRoomId) => {
  const isShown = filter({ filters, pinned: true, justReadRoomId });
  return createSelector(
    [selectPinnedRoomCardIds(poolId), selectAllRoomCards],
    (ids, roomCards): readonly RoomCard[] => {
      // The ids alone don't decide: a card whose pin is gone, or that the filters leave out, gets
      // no row. The order follows the time of pinning, not the last event.
      const shown = ids.flatMap((id) => roomCards[id] ?? []).filter((card): card is MemberRoomCard => isShown(card));
      return shown.length > 0 ? sortLatestFirst(shown, ({ pinnedAt }) => pinnedAt) : getEmptyArray();
    },
    keepUnchanged,
  );
});
