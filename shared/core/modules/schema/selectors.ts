/*
 * Reads schemas and what is derived from them out of the store. Nearly everything starts from the
 * offline bundle's view, is split into folder and room schemas, and is then narrowed by pool or
 * schema id; only the loading flags and the created column's key come from the raw slice. Most
 * selectors are factories: `weakMapMemoize` returns the same selector for the same id, and
 * `createSelector` inside it keeps the last results. Both layers are needed for a reader to get
 * the same object until its input changes.
 */
import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import { getUserPoolRole } from '../../domain/roles';
import { ZSchemaUtils } from '../../domain/schema';
import { type ZColumnType, ZSchemaRemarkableColumns } from '../../domain/schema/columnTypes';
import type { ElementWithPath } from '../../domain/schema/flattening';
import type { SchemaLockLookup } from '../../domain/schema/locks';
import type { FolderSchema, RoomSchema, Schema, SelectColumn } from '../../domain/schema/types';
import { orderByIndex } from '../../domain/schema/walks';
import { getEmptyArray } from '../../runtime/helpers';
import { maybeId } from '../../runtime/sagaHelpers';
import { selectCurrentPoolLocation } from '../pool/selectors';
import type { PoolSlice } from '../pool/types';
import { selectCurrentUser } from '../user/selectors';
import type { UserSlice } from '../user/types';
import { OfflineSchemaSelectors } from './offlineBundle';
import type { SchemaSlice, Schemas } from './types';

/** By id. */
type Dictionary<Value> = Readonly<Record<string, Value>>;

const noOptions: SelectColumn['options'] = Object.freeze({});
const noElements: Dictionary<ElementWithPath> = Object.freeze({});
const noLocks: SchemaLockLookup = Object.freeze({
  elementSectionKey: {},
  sections: {},
  isCurrentUserAuthorizedToUnlock: false,
});

/**
 * Builds a new dictionary at each call, so it belongs inside `createSelector`. The schemas in it
 * are the same objects as before, which lets selectors further down notice that theirs hasn't
 * changed.
 */
const filterSchemas = <Kept extends Schema>(schemas: Schemas, isKept: (schema: Schema) => schema is Kept) =>
  Object.fromEntries(Object.entries(schemas).filter(([, schema]) => isKept(schema))) as Dictionary<Kept>;

/**
 * Without the pending edits; meant for the fields of the slice that aren't schemas.
 */
export const selectState = ({ schema }: SchemaSlice) => schema;

/** All schemas are read with the edits that the back end doesn't know yet. */
const selectAll: (state: SchemaSlice) => Schemas = OfflineSchemaSelectors.selectAll;

export const selectFolderSchemas = createSelector([selectAll], (schemas) =>
  filterSchemas(schemas, (schema): schema is FolderSchema => schema.collection === 'folder'),
);
export const selectRoomSchemas = createSelector([selectAll], (schemas) =>
  filterSchemas(schemas, (schema): schema is RoomSchema => schema.collection === 'room'),
);
/**
 * One selector per pool. Were it created anew on every call, it would start with an empty cache
 * and filter again each time. Both folder and room schemas of the other pools are kept.
 */
export const selectSchemasExcludingPool = weakMapMemoize((poolId: string) =>
  createSelector([selectAll], (schemas) =>
    filterSchemas(schemas, (schema): schema is Schema => schema.poolId !== poolId),
  ),
);

/** The schema that shapes the rooms of a pool. */
export const selectRoomSchema = weakMapMemoize((poolId?: string) =>
  createSelector([selectRoomSchemas], (schemas) => Object.values(schemas).find((schema) => schema.poolId === poolId)),
);
/**
 * Plain property reads like this one need no `createSelector`: the lookup behind them is cached
 * already, and the value is passed on as it is.
 */
export const selectRoomSchemaId = weakMapMemoize(
  (poolId?: string) => (state: SchemaSlice) => selectRoomSchema(poolId)(state)?.id,
);
export const selectRoomSchemaPillColumns = weakMapMemoize(
  (poolId?: string) => (state: SchemaSlice) => selectRoomSchema(poolId)(state)?.roomCardDisplayColumns,
);

/**
 * Key and type are fixed once per exported selector, the pool at each use. The type is part of the
 * search: a column with the right key but another type counts as absent, so the callers can rely
 * on the fields of that type.
 */
const selectRoomSchemaColumn = <Type extends ZColumnType>(key: string, type: Type) =>
  weakMapMemoize((poolId?: string) =>
    createSelector(
      [selectRoomSchema(poolId)],
      (schema) => schema && ZSchemaUtils.findColumn(schema.rootSection, key, type),
    ),
  );
export const selectRoomSchemaLabelsColumn = selectRoomSchemaColumn(
  ZSchemaRemarkableColumns.ROOM_LABELS,
  'selectMultiple',
);
/**
 * Falls back to the shared empty options both when the pool has no room schema and when its labels
 * column is absent or of another type.
 */
export const selectRoomSchemaLabelsOptions = weakMapMemoize(
  (poolId?: string) => (state: SchemaSlice) => selectRoomSchemaLabelsColumn(poolId)(state)?.options ?? noOptions,
);
export const selectRoomSchemaStatusColumn = selectRoomSchemaColumn(
  ZSchemaRemarkableColumns.ROOM_STATUS,
  'selectSingle',
);

export const selectPoolFolderSchemasDict = weakMapMemoize((poolId?: string) =>
  createSelector([selectFolderSchemas], (schemas) =>
    filterSchemas(schemas, (schema): schema is FolderSchema => schema.poolId === poolId),
  ),
);
/**
 * `sort` works in place, which is fine here because `Object.values` has just made the array; the
 * dictionary in the cache isn't touched. Schemas b at 1 and a at 0 come out as a, b.
 */
export const selectPoolFolderSchemas = weakMapMemoize((poolId?: string) =>
  createSelector([selectPoolFolderSchemasDict(poolId)], (schemas): readonly FolderSchema[] =>
    Object.values(schemas).sort(orderByIndex),
  ),
);
export const selectPoolFolderSchemaCount = weakMapMemoize(
  (poolId?: string) => (state: SchemaSlice) => selectPoolFolderSchemas(poolId)(state).length,
);
/** The pool's task lists. */
export const selectCheckboxSchema = weakMapMemoize((poolId?: string) =>
  createSelector([selectPoolFolderSchemasDict(poolId)], (schemas) =>
    Object.values(schemas).find(({ type }) => type === 'checkbox'),
  ),
);
/**
 * A pool without an entry gives undefined, which `selectSchemaExists` treats like "not loaded
 * yet".
 */
export const selectAreSchemasLoaded = maybeId(
  (poolId) => (state: SchemaSlice) => selectState(state).areSchemasLoadedByPoolId[poolId],
);

/**
 * The id of a room schema gives undefined here; `selectSchema` finds both kinds.
 */
export const selectFolderSchema = maybeId((schemaId) => (state: SchemaSlice) => selectFolderSchemas(state)[schemaId]);
/**
 * A schema is in one of the two dictionaries according to its collection, so the order of the
 * lookups doesn't affect the result. The written return type matters, as an index access alone
 * would hide that the schema can be absent.
 */
export const selectSchema = maybeId(
  (schemaId) =>
    (state: SchemaSlice): Schema | undefined =>
      selectFolderSchemas(state)[schemaId] ?? selectRoomSchemas(state)[schemaId],
);
export const selectOfflineModularFolderSchema = maybeId((schemaId): ((state: SchemaSlice) => Schema | undefined) =>
  OfflineSchemaSelectors.select(schemaId),
);
/**
 * Also true for a schema that is known only from the device or from an earlier visit to its pool,
 * since it asks for the schema and not for the pool's loading flag.
 */
export const selectSchemaLoaded = weakMapMemoize(
  (schemaId?: string) => (state: SchemaSlice) => selectSchema(schemaId)(state) !== undefined,
);
/** As long as the schemas of the current pool are on their way, every schema is taken to exist. */
export const selectSchemaExists = weakMapMemoize(
  (schemaId?: string) => (state: SchemaSlice & PoolSlice) =>
    selectSchemaLoaded(schemaId)(state) || !selectAreSchemasLoaded(selectCurrentPoolLocation(state)?.poolId)(state),
);

export const selectSchemaName = weakMapMemoize(
  (schemaId?: string) => (state: SchemaSlice) => selectSchema(schemaId)(state)?.name,
);
export const selectSchemaRootSection = weakMapMemoize(
  (schemaId?: string) => (state: SchemaSlice) => selectSchema(schemaId)(state)?.rootSection,
);
/**
 * `||` and not `??`, so an empty icon gets the default as well.
 */
export const selectSchemaIcon = weakMapMemoize(
  (schemaId?: string) => (state: SchemaSlice) => selectSchema(schemaId)(state)?.icon || 'unchecked',
);
export const selectSchemaCollection = weakMapMemoize(
  (schemaId?: string) => (state: SchemaSlice) => selectSchema(schemaId)(state)?.collection,
);
/**
 * Goes through the folder schemas because `type` is read from those only; for a room schema the
 * answer is undefined.
 */
export const selectSchemaType = weakMapMemoize(
  (schemaId?: string) => (state: SchemaSlice) => selectFolderSchema(schemaId)(state)?.type,
);

/**
 * Depends on the root section instead of the whole schema, so an edit that leaves the section's
 * object alone, such as a new name, doesn't flatten it again.
 */
export const selectSchemaElementsWithPath = weakMapMemoize((schemaId?: string) =>
  createSelector([selectSchemaRootSection(schemaId)], (rootSection) =>
    rootSection ? ZSchemaUtils.flattenSectionWithPath(rootSection) : noElements,
  ),
);
export const selectSchemaOrderedColumns = weakMapMemoize((schemaId?: string) =>
  createSelector([selectSchemaRootSection(schemaId)], (rootSection) =>
    rootSection ? ZSchemaUtils.orderedColumns(rootSection) : getEmptyArray(),
  ),
);
/**
 * Cached by the pair of id and type: asking one schema for its dates and then for its users keeps
 * two separate results. An unknown schema gives the shared empty array.
 */
export const selectSchemaColumnsOfType = weakMapMemoize(
  <Type extends ZColumnType>(schemaId: string | undefined, type: Type) =>
    createSelector([selectSchema(schemaId)], (schema) =>
      schema ? ZSchemaUtils.getColumnsOfType(schema, type) : getEmptyArray(),
    ),
);
export const selectSchemaFirstColumnOfType = weakMapMemoize(
  <Type extends ZColumnType>(schemaId: string | undefined, type: Type) =>
    createSelector([selectSchema(schemaId)], (schema) => schema && ZSchemaUtils.getFirstColumnOfType(schema, type)),
);
/**
 * Makes a new function at each call, but the result is a string or undefined, so comparing results
 * still works.
 */
export const selectSchemaFirstColumnKeyOfType =
  (schemaId: string | undefined, type: ZColumnType) => (state: SchemaSlice) =>
    selectSchemaFirstColumnOfType(schemaId, type)(state)?.key;
export const selectSchemaHasGeolocationColumn = weakMapMemoize(
  (schemaId?: string) => (state: SchemaSlice) =>
    selectSchemaFirstColumnOfType(schemaId, 'geolocation')(state) !== undefined,
);

/**
 * Looks for the title column with the one type that numbers by itself. A title of any other type,
 * or a schema not there yet, gives false.
 */
export const selectIsSchemaModularFolderTitleAutomated = weakMapMemoize((schemaId?: string) =>
  createSelector([selectSchemaRootSection(schemaId)], (rootSection) =>
    Boolean(
      rootSection && ZSchemaUtils.findColumn(rootSection, ZSchemaRemarkableColumns.TITLE, 'automatedAutoIncrement'),
    ),
  ),
);

/** The checkbox that tells whether a record is done. */
export const selectSchemaHighlightedColumn = weakMapMemoize((schemaId?: string) =>
  createSelector([selectFolderSchema(schemaId)], (schema) =>
    schema?.highlightedCheckbox
      ? ZSchemaUtils.getHiglightedCheckboxColumn(schema.rootSection, schema.highlightedCheckbox)
      : undefined,
  ),
);
/**
 * The key of the column that was found, not the stored one. If `highlightedCheckbox` is "title"
 * and that isn't a checkbox, this gives undefined where the raw field would give "title".
 */
export const selectSchemaHighlightedColumnKey = weakMapMemoize(
  (schemaId?: string) => (state: SchemaSlice) => selectSchemaHighlightedColumn(schemaId)(state)?.key,
);

/**
 * Takes the user's role in the schema's own pool, which need not be the pool that is open. It
 * isn't memoized, since the selector below calls it just once per schema id.
 */
const selectCurrentUserRoleForSchema = (schemaId?: string) => (state: SchemaSlice & UserSlice) =>
  getUserPoolRole(selectCurrentUser(state), selectSchema(schemaId)(state)?.poolId);
/**
 * Computed again when the root section or the role changes, because the lookup also tells whether
 * this user may unlock. An unknown schema gets `noLocks`, which grants nothing.
 */
export const selectSchemaLockLookup = weakMapMemoize((schemaId?: string) =>
  createSelector([selectSchemaRootSection(schemaId), selectCurrentUserRoleForSchema(schemaId)], (rootSection, role) =>
    rootSection ? ZSchemaUtils.computeSchemaLockLookup(rootSection, role) : noLocks,
  ),
);

export const selectCreatedColumn = weakMapMemoize((schemaId?: string) => (state: SchemaSlice) => {
  const created = selectState(state).createdColumnKey;
  // The state holds one created key at a time, together with its schema, so another schema gets
  // undefined. The second `?.` is for the case where both sides are undefined: without a created
  // key and without an id, the comparison holds although there is nothing to read.
  return created?.schemaId === schemaId ? created?.columnKey : undefined;
});
