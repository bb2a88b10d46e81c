/*
 * Actions that change the room filters of one pool, named by the `poolId` in the payload. The
 * other fields of a payload are laid over that pool's entry, and fields that it doesn't name keep
 * their value unless the reducer clears them.
 */
import { createAction } from '@reduxjs/toolkit';
import type { RoomFilters, Visibility } from './types';

type ForPool<Fields> = Fields & { poolId: string };

export const setRoomFilterSearchText = createAction<ForPool<{ searchText: string }>>(
  '@filters/SET_ROOM_FILTER_SEARCH_TEXT',
);

export const FilterStateActions = {
  /** Leaves the search text as it is. */
  setRoomFilters: createAction<ForPool<Omit<RoomFilters, 'searchText'>>>('@filter/SET_ROOM_FILTERS'),
  resetFilters: createAction<{ poolId: string }>('@filters/RESET_FILTERS'),
  setRoomReconciliatedFilters: createAction<
    ForPool<Pick<RoomFilters, 'visibility' | 'statusId' | 'labelIds' | 'responsibleId'>>
  >('@filters/SET_ROOM_RECONCILIATED_FILTERS'),
  setRoomFilterVisibility: createAction<ForPool<{ visibility: Visibility }>>('@filter/SET_ROOM_FILTER_VISIBILITY'),
};
