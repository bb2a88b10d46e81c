/*
 * Declares the Redux actions for lists of room cards and for single cards, in two groups. Those in
 * RoomCardActions ask for something, such as a subscription or a further page, while those in
 * RoomCardStateActions carry cards, cursors and flags for the store. Sagas also use the creators'
 * match functions to recognise an action that passes by, as the pin workflow does with a new list
 * of pinned rooms.
 */
import { createAction } from '@reduxjs/toolkit';
import type { RoomCard, RoomCardCursor, RoomCardQueryContext, RoomCards } from './types';

/**
 * These small types are combined into the payloads, so that an action's type shows whether it
 * concerns a filtered list, a pool or one room.
 */
type FilterId = { filterId: string };
type PoolId = { poolId: string };
type RoomId = { roomId: string };
/**
 * Both actions for pinned rooms carry the user as well as the pool, so whoever ends a subscription
 * must still know both.
 */
type PinnedSubscription = PoolId & { userId: string };

export const RoomCardActions = {
  subscribe: createAction<RoomCardQueryContext>('@roomCard/subscribe'),
  unsubscribe: createAction<RoomCardQueryContext>('@roomCard/unsubscribe'),
  subscribeToPinned: createAction<PinnedSubscription>('@roomCard/subscribeToPinned'),
  unsubscribeFromPinned: createAction<PinnedSubscription>('@roomCard/unsubscribeFromPinned'),
  subscribeToRoomMemberCard: createAction<RoomId>('@roomCard/subscribeToRoomMemberCard'),
  unsubscribeFromRoomMemberCard: createAction<RoomId>('@roomCard/unsubscribeFromRoomMemberCard'),
  loadMore: createAction<FilterId>('@roomCard/loadMore'),
  updateSearchText: createAction<FilterId & { value?: string }>('@roomCard/updateSearchText'),
};

/**
 * The cursor may be left out, so that a list can also be said to have none.
 */
type CursorChange = FilterId & { cursor?: RoomCardCursor };

/**
 * The type strings must differ from each other and from those above, because match compares
 * nothing else. The date in setPinned has to reach the card as the very same object: checkPin
 * compares it by identity to see whether a list from the back end has replaced it, and a copy with
 * an equal time would count as replaced.
 */
export const RoomCardStateActions = {
  setPageInitialState: createAction<FilterId & { queryContext: RoomCardQueryContext }>(
    '@roomCard/state/setPageInitialState',
  ),
  setIsLoading: createAction<FilterId & { isLoading: boolean }>('@roomCard/state/setIsLoading'),
  setIsLoadingMore: createAction<FilterId & { isLoadingMore: boolean }>('@roomCard/state/setLoadingMore'),
  setHasError: createAction<FilterId & { hasError: boolean }>('@roomCard/state/setHasError'),
  setFromSubscription: createAction<FilterId & { roomCards: RoomCards }>('@roomCard/state/setFromSubscription'),
  setLoadedIds: createAction<FilterId & { roomCards: RoomCards }>('@roomCard/state/setLoaded'),
  addToLoaded: createAction<PoolId & FilterId & { roomCards: RoomCards }>('@roomCard/state/addToLoaded'),
  setCursorForLastAtAll: createAction<CursorChange>('@roomCard/state/setCursorContext'),
  setCursorForFirstLoadedDoc: createAction<CursorChange>('@roomCard/state/setCursorForLastAtAll'),
  setCursorForLastFromSubscription: createAction<CursorChange>('@roomCard/state/setCursorForLastFromSubscription'),
  setHasMore: createAction<FilterId & { hasMore: boolean }>('@roomCard/state/setHasMore'),
  setAlreadyMoreLoaded: createAction<FilterId & { alreadyMoreLoaded: boolean }>('@roomCard/state/setAlreadyMoreLoaded'),
  setSearchText: createAction<FilterId & { searchText?: string }>('@roomCard/state/setSearchText'),
  /** The list ends with the live page again. */
  resetLoaded: createAction<FilterId>('@roomCard/state/resetLoaded'),
  setRoomCard: createAction<RoomId & { roomCard: RoomCard }>('@roomCard/state/setRoomCard'),
  deleteRoomCard: createAction<RoomId>('@roomCard/deleteRoomCard'),
  resetState: createAction('@roomCard/state/resetState'),
  resetPinnedState: createAction<PoolId>('@roomCard/state/resetPinnedState'),
  setPinnedRoomCards: createAction<PoolId & { roomCards: RoomCards }>('@roomCard/state/setPinnedRoomCards'),
  setArePinnedRoomCardsLoading: createAction<{ is: boolean }>('@roomCard/state/setArePinnedRoomCardsLoading'),
  setPinned: createAction<PoolId & RoomId & { at: Date }>('@roomCard/state/setPinned'),
  setUnpinned: createAction<PoolId & RoomId>('@roomCard/state/setUnpinned'),
};
