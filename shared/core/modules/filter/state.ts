import { createReducer, type Draft } from '@reduxjs/toolkit';
import { createAsyncMigrate } from '../../runtime/migrations';
import { persistReducer } from '../../runtime/persistence';
import { UserActions } from '../user/actions';
import { FilterStateActions, setRoomFilterSearchText } from './actions';
import { type FilterState, ReadingStatus, type RoomFilters, Visibility } from './types';

export const DEFAULT_ROOM_FILTERS: RoomFilters = {
  visibility: Visibility.MEMBER,
  readingStatus: ReadingStatus.ALL,
  labelIds: [],
  showArchived: false,
};

export const initialFilterState: FilterState = {};

/** Storage key of the slice. */
export const FILTERS_KEY = 'filters';

type Change = { payload: Partial<RoomFilters> & { poolId: string } };

/** A change to the same values keeps the filters as they are: the lists would otherwise load again. */
function changeFilters(state: Draft<FilterState>, { payload: { poolId, ...changes } }: Change): void {
  const filters = state[poolId] ?? { ...DEFAULT_ROOM_FILTERS };
  Object.assign(state, { [poolId]: Object.assign(filters, changes) });
}

const reducer = createReducer(initialFilterState, (builder) => {
  builder
    .addCase(setRoomFilterSearchText, changeFilters)
    // Without a status or a responsible, the list isn't narrowed to the one before.
    .addCase(FilterStateActions.setRoomFilters, (state, { payload }) =>
      changeFilters(state, { payload: { statusId: undefined, responsibleId: undefined, ...payload } }),
    )
    .addCase(FilterStateActions.setRoomReconciliatedFilters, changeFilters)
    .addCase(FilterStateActions.setRoomFilterVisibility, changeFilters)
    .addCase(FilterStateActions.resetFilters, (state, { payload }) => {
      delete state[payload.poolId];
    })
    .addCase(UserActions.userDisconnectedFromFirebase, () => initialFilterState);
});

export const filterReducers = persistReducer<FilterState>(
  {
    key: FILTERS_KEY,
    version: 1,
    // What was stored before has another form.
    migrate: createAsyncMigrate({ 1: () => ({}) }),
    // Nobody wants to find the list narrowed by what they looked for yesterday.
    onRestore: (filters) => ({ ...filters, searchText: '' }),
  },
  reducer,
);
