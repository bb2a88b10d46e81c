/*
 * Answers which records a screen may show for some visibilities and perhaps one schema, and
 * whether their lists have all come. `createOrigin` turns each visibility into its list of ids, a
 * test for completeness and a test for records made on the device. `selectFolders` merges these
 * origins into one dictionary, the ordered and geolocated variants build on that, and
 * `withLoading` adds `isLoaded`. Queries for a room are rewritten as general ones, so they share
 * the same cached selectors.
 */
import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import { shallowEqual } from 'react-redux';
import { getGeolocatedModularFolders } from '../../domain/record';
import type { ModularFolder } from '../../domain/record/types';
import { OfflineModularFolderSelectors } from './offlineBundle';
import { orderFolders } from './ordering';
import {
  type ModularFolderSlice,
  type ModularFolders,
  type ModularFolderVisibility,
  ModularFolderVisibilityType,
} from './types';

/** `isLoaded` once every list that was asked for has come. Until then there may be a few records of them. */
type Visible<Folders> = { readonly isLoaded: boolean; readonly folders: Folders };

/**
 * One object for all empty results, so that they are equal by reference.
 */
const noFolders: ModularFolders = Object.freeze({});

/** A change somewhere else leaves the very list that was there, and its screen at rest. */
const keepUnchanged = { memoizeOptions: { resultEqualityCheck: shallowEqual } };

/** One selector for arguments that say the same. */
function memoizeByContent<Arguments, Selector>(create: (given: Arguments) => Selector) {
  // Callers write their queries inline, and a new object would miss a cache that goes by identity.
  // The JSON text is the key instead, so arguments must survive being written and parsed.
  const selectorOf = weakMapMemoize((content: string) => create(JSON.parse(content) as Arguments));
  // Fields that are undefined drop out of the text: a query with `schemaId: undefined` and one
  // without it share a selector. The order of fields and visibilities counts, and another order
  // just gets its own cache.
  return (given: Arguments): Selector => selectorOf(JSON.stringify(given));
}

/** The ids that the back end has listed, if it has, and which of the records made on this device belong with them. */
function createOrigin(visibility: ModularFolderVisibility) {
  switch (visibility.type) {
    case ModularFolderVisibilityType.User:
      return {
        selectIds: ({ modularFolders }: ModularFolderSlice) => modularFolders.folderByVisibility.userVisible,
        selectIsWhole: () => true,
        // No test of room or pool: each record made on this device belongs to its user's list.
        isCreatedHere: () => true,
      };
    case ModularFolderVisibilityType.Room: {
      const { roomId } = visibility;
      // A blank id gives no origin, and the callers' `flatMap` leaves it out.
      if (!roomId) return undefined;
      return {
        // Undefined until the room's first list has come, which `selectAreLoaded` takes as not
        // loaded.
        selectIds: ({ modularFolders }: ModularFolderSlice) => modularFolders.folderByVisibility.roomVisible[roomId],
        // Only 'partial' holds the room back. Without a note, the presence of the list alone
        // decides.
        selectIsWhole: ({ modularFolders }: ModularFolderSlice) => modularFolders.keptLists[roomId] !== 'partial',
        isCreatedHere: (record: ModularFolder) => record.roomId === roomId,
      };
    }
    case ModularFolderVisibilityType.Pool: {
      const { poolId } = visibility;
      if (!poolId) return undefined;
      return {
        selectIds: ({ modularFolders }: ModularFolderSlice) => modularFolders.folderByVisibility.poolVisible[poolId],
        selectIsWhole: () => true,
        isCreatedHere: (record: ModularFolder) => record.poolId === poolId,
      };
    }
    default:
      return undefined;
  }
}

type Query = { visibilities: readonly ModularFolderVisibility[]; schemaId?: string };

const selectFolders = memoizeByContent(({ visibilities, schemaId }: Query) => {
  const origins = visibilities.flatMap((visibility) => createOrigin(visibility) ?? []);
  // One input per origin, so the array of lists is renewed only when one of them changes. Its
  // positions match those of `origins`, which the loop below depends on.
  const selectLists = createSelector(
    origins.map(({ selectIds }) => selectIds),
    (...lists) => lists,
  );
  return createSelector(
    [OfflineModularFolderSelectors.selectDetails, selectLists],
    ({ state, created }, lists): ModularFolders => {
      // Keyed by id, so a record that both the user's and the pool's list name appears once.
      const folders: Record<string, ModularFolder> = {};
      const add = (record: ModularFolder | undefined) => {
        // A listed id may have no record yet, as the ids are stored before the records. Such an id
        // is skipped until its record comes.
        if (record && (schemaId === undefined || record.schemaId === schemaId)) folders[record.id] = record;
      };
      const createdHere = Object.values(created);
      for (const [index, { isCreatedHere }] of origins.entries()) {
        // An origin without a list counts as empty here, so records made on the device show before
        // the back end has answered.
        for (const id of lists[index] ?? []) add(state[id]);
        createdHere.filter(isCreatedHere).forEach(add);
      }
      return Object.keys(folders).length > 0 ? folders : noFolders;
    },
    keepUnchanged,
  );
});

const selectAreLoaded = memoizeByContent((visibilities: readonly ModularFolderVisibility[]) => {
  const origins = visibilities.flatMap((visibility) => createOrigin(visibility) ?? []);
  // All origins must have a list, and a whole one. If no origin is left, `every` is true: the
  // result is loaded and empty.
  return (state: ModularFolderSlice) =>
    origins.every(({ selectIds, selectIsWhole }) => selectIds(state) !== undefined && selectIsWhole(state));
});

/**
 * Sorts again only when `selectFolders` gives another dictionary. A change to records outside the
 * query doesn't.
 */
const selectOrderedFolders = memoizeByContent((query: Query) =>
  createSelector([selectFolders(query)], (folders): readonly ModularFolder[] => orderFolders(folders)),
);

/**
 * Wraps the flag and the records in one object that stays the same until either changes.
 */
const withLoading = <Folders>(
  { visibilities }: Query,
  selectThem: (state: ModularFolderSlice) => Folders,
): ((state: ModularFolderSlice) => Visible<Folders>) =>
  createSelector([selectAreLoaded(visibilities), selectThem], (isLoaded, folders) => ({ isLoaded, folders }));

export const selectModularFoldersWithSchemaIdAndVisibility = memoizeByContent((query: Query) =>
  withLoading(query, selectFolders(query)),
);

export const selectOrderedModularFoldersWithSchemaIdAndVisibility = memoizeByContent((query: Query) =>
  withLoading(query, selectOrderedFolders(query)),
);

type RoomQuery = { roomId: string; schemaId?: string };

const toQuery = ({ roomId, schemaId }: RoomQuery): Query => ({
  visibilities: [{ type: ModularFolderVisibilityType.Room, roomId }],
  schemaId,
});

export const selectModularFoldersWithRoomIdAndSchemaId = (query: RoomQuery) =>
  selectModularFoldersWithSchemaIdAndVisibility(toQuery(query));

export const selectOrderedModularFoldersWithRoomIdAndSchemaId = (query: RoomQuery) =>
  selectOrderedModularFoldersWithSchemaIdAndVisibility(toQuery(query));

/**
 * Gives the bare list without `isLoaded`, so an empty one may also mean that nothing has come yet.
 */
export const selectGeolocatedModularFoldersWithRoomIdAndSchemaId = memoizeByContent((query: RoomQuery) =>
  createSelector([selectOrderedFolders(toQuery(query))], getGeolocatedModularFolders),
);

/**
 * Three records with the schemas s1, s2 and s1 give two under s1 and one under s2. Groups keep the
 * dictionary's order, not that of `orderFolders`, and a schema without records has no key.
 */
export const selectModularFoldersBySchemaId = weakMapMemoize((roomId: string) =>
  createSelector([selectModularFoldersWithRoomIdAndSchemaId({ roomId })], ({ isLoaded, folders }) => {
    const bySchemaId: Record<string, ModularFolder[]> = {};
    for (const folder of Object.values(folders)) {
      bySchemaId[folder.schemaId] ??= [];
      bySchemaId[folder.schemaId]?.push(folder);
    }
    return { isLoaded, folders: bySchemaId as Readonly<Record<string, readonly ModularFolder[]>> };
  }),
);
