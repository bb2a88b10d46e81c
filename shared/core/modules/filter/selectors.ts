/*
 * Reads the filters of a pool and counts those that narrow its list. The selectors are made per
 * pool id and memoized, so that asking again for the same pool gives the same function. They build
 * on `selectPoolFilterState`, which falls back to the shared default object when there is no pool
 * id or no entry.
 */
import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import { DEFAULT_ROOM_FILTERS } from './state';
import { type FilterSlice, ReadingStatus, type RoomFilters, Visibility } from './types';

export const selectFilterState = ({ filter }: FilterSlice) => filter;

export const selectPoolFilterState = weakMapMemoize(
  (poolId?: string) =>
    (state: FilterSlice): RoomFilters =>
      (poolId && selectFilterState(state)[poolId]) || DEFAULT_ROOM_FILTERS,
);
export const selectRoomFilterLabelIds = weakMapMemoize(
  (poolId?: string) => (state: FilterSlice) => selectPoolFilterState(poolId)(state).labelIds,
);
export const selectRoomFilterArchived = weakMapMemoize(
  (poolId?: string) => (state: FilterSlice) => selectPoolFilterState(poolId)(state).showArchived,
);

/** How many filters narrow the list, for the button that opens them. A search text stands in a field of its own. */
export function getActiveFiltersCountAndText(filters: RoomFilters) {
  const { visibility, readingStatus, statusId, labelIds, responsibleId, showArchived } = filters;
  const chosen = [
    visibility !== Visibility.MEMBER,
    readingStatus !== ReadingStatus.ALL,
    statusId !== undefined,
    responsibleId !== undefined,
    showArchived,
  ];
  // Each label counts by itself, the other filters once: visibility "all", two labels and the
  // archive give 4, shown as "(4)".
  const activeFiltersCount = chosen.filter(Boolean).length + labelIds.length;
  return { activeFiltersCount, activeFiltersCountAsText: activeFiltersCount > 0 ? `(${activeFiltersCount})` : '' };
}

/**
 * The count comes as a new object, so it is made again only when the pool's filters have changed.
 */
export const selectActiveFiltersCountAndText = weakMapMemoize((poolId?: string) =>
  createSelector([selectPoolFilterState(poolId)], getActiveFiltersCountAndText),
);
