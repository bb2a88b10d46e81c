/*
 * Reads the history of one record from the store: its entries, whether they are loading for the
 * first time, and the schema elements that they refer to. Each selector is made by a factory
 * memoized on its arguments, so the same id gives back the same selector, and with it the cache
 * that createSelector keeps. All of them start from selectHistory, which finds nothing for a
 * record without a history, and each has an answer for that case. Entries are copied before they
 * are sorted, as sorting in place would change the store's own array.
 */
import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import { type SchemaColumn, ZSchemaUtils } from 'shared/core/domain/schema';
import type {
  ModularFolderHistoryEntry,
  ModularFolderHistorySlice,
  SchemaElementWithPaths,
} from 'shared/core/modules/modularFolderHistory';

type ColumnWithPaths = Readonly<Record<string, SchemaElementWithPaths[string] & { element: SchemaColumn }>>;

/**
 * Shared constants rather than new literals: a selector that made a fresh empty value on each call
 * would look changed to useSelector and draw its component again. They are frozen because every
 * caller gets the same one.
 */
const noEntries: readonly ModularFolderHistoryEntry[] = Object.freeze([]);
const noElements: SchemaElementWithPaths = Object.freeze({});
const noColumns: ColumnWithPaths = Object.freeze({});

const selectHistory =
  (modularFolderId: string) =>
  ({ modularFolderHistory }: ModularFolderHistorySlice) =>
    modularFolderHistory.histories[modularFolderId];

/** Newest first. */
export const selectOrderedModularFolderHistory = weakMapMemoize((modularFolderId: string) =>
  createSelector([selectHistory(modularFolderId)], (history) =>
    history ? [...history.data].sort((a, b) => b.at.getTime() - a.at.getTime()) : noEntries,
  ),
);

export const selectModularFolderHistoryFirstLoading = weakMapMemoize(
  (modularFolderId: string) => (state: ModularFolderHistorySlice) => {
    // True only during the first fetch. A refresh of a history that was already fetched gives
    // false, and so does a record whose history isn't in the store yet.
    const history = selectHistory(modularFolderId)(state);
    return history !== undefined && !history.hasFetched && history.isLoading;
  },
);

/** The sections and columns that the entries were read by. */
export const selectModularFolderHistoryEntrySchemaElementWithPaths = weakMapMemoize(
  (modularFolderId: string) => (state: ModularFolderHistorySlice) =>
    selectHistory(modularFolderId)(state)?.schemaElementWithPaths ?? noElements,
);

/**
 * Undefined for a key that the history doesn't hold, although the type of an index access may not
 * say so.
 */
export const selectModularFolderHistoryEntrySchemaElementWithPath = weakMapMemoize(
  (modularFolderId: string, key: string) => (state: ModularFolderHistorySlice) =>
    selectModularFolderHistoryEntrySchemaElementWithPaths(modularFolderId)(state)[key],
);

/**
 * Filtering builds a new object, so this one goes through createSelector: the result stays the
 * same until the history itself changes.
 */
export const selectModularFolderHistoryEntrySchemaColumnWithPaths = weakMapMemoize((modularFolderId: string) =>
  createSelector([selectHistory(modularFolderId)], (history) =>
    history
      ? (Object.fromEntries(
          Object.entries(history.schemaElementWithPaths).filter(([, { element }]) => element.elementType === 'column'),
        ) as ColumnWithPaths)
      : noColumns,
  ),
);

export const selectModularFolderHistoryEntrySchemaColumn = weakMapMemoize(
  (modularFolderId: string, key: string) => (state: ModularFolderHistorySlice) =>
    selectModularFolderHistoryEntrySchemaColumnWithPaths(modularFolderId)(state)[key]?.element,
);

/** "Visit → Date": the element with the sections around it. Nothing for one that the schema has no more. */
export const selectModularFolderHistoryEntryElementName = weakMapMemoize(
  (modularFolderId: string, key: string) => (state: ModularFolderHistorySlice) => {
    // Without an element the undefined is passed on, and no path is built.
    const found = selectModularFolderHistoryEntrySchemaElementWithPath(modularFolderId, key)(state);
    return found && ZSchemaUtils.getStringPath(found.path, found.element, false);
  },
);
