/*
 * Looks up single records by id and works out what screens need from them. Selectors that take an
 * id are factories: `weakMapMemoize` hands back the same selector for the same id, so the cache of
 * a `createSelector` inside survives from one call to the next. The values that are worked out
 * start from `selectOfflineModularFolder`, so they include changes made on the device. Where the
 * schema matters too, it is found through the record's own `schemaId`, which is why those
 * selectors need the schema slice as well.
 */
import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import type { AttachmentType } from '../../domain/attachment';
import {
  getIndexedGeolocatedModularFolderCarouselItems,
  getModularFolderAttachments,
  getModularFolderHighlighedCheckboxValue,
  getModularFolderSummary,
  getModularRecordTitle,
  ModularRecordUtils,
} from '../../domain/record';
import type { ModularFolder } from '../../domain/record/types';
import type { FolderSchema } from '../../domain/schema/types';
import { offlineReduxBundle } from '../../offline/offlineReduxBundle';
import { getEmptyArray } from '../../runtime/helpers';
import { maybeId } from '../../runtime/sagaHelpers';
import { selectFolderSchema } from '../schema/selectors';
import type { SchemaSlice } from '../schema/types';
import { getModularFolderIconWithColor } from './icons';
import { OfflineModularFolderSelectors } from './offlineBundle';
import type { ModularFolderCarouselContent, ModularFolderSlice, RoomLoadStatus } from './types';
import { selectModularFoldersWithRoomIdAndSchemaId } from './visibleSelectors';

export * from './visibleSelectors';

type State = ModularFolderSlice & SchemaSlice;

/** As the back end sent them. */
export const selectModularFolders = ({ modularFolders }: ModularFolderSlice) => modularFolders.modularFolders;

/** As the back end sent it. */
export const selectPristineModularFolder = weakMapMemoize(
  (id: string) =>
    (state: ModularFolderSlice): ModularFolder | undefined =>
      selectModularFolders(state)[offlineReduxBundle.selectCorrespondingId(id)(state)],
);

/**
 * A room without an entry reads as 'none', so callers have no undefined to handle.
 */
export const selectModularFolderRoomLoadStatus = weakMapMemoize(
  (roomId: string) =>
    ({ modularFolders }: ModularFolderSlice): RoomLoadStatus =>
      modularFolders.roomLoadStatus[roomId] ?? 'none',
);

export const selectModularFolderCarousel = ({ modularFolders }: ModularFolderSlice) => modularFolders.carousel;

/**
 * The object built below is a new one, so it goes through `createSelector`: the same one comes
 * back until the carousel's state is replaced.
 */
export const selectModularFolderCarouselColumnInfo = createSelector(
  [selectModularFolderCarousel],
  (carousel): Pick<ModularFolderCarouselContent, 'initialIndex' | 'folderId' | 'column'> | undefined => {
    // The carousel is absent before the first opening and `{ show: false }` after a closing. Both
    // end here, and past this check the type has the content's fields.
    if (!carousel?.show) {
      console.warn('This should not be called if carousel is closed');
      return undefined;
    }
    const { initialIndex, folderId, column } = carousel;
    return { initialIndex, folderId, column };
  },
);

/** With the changes that the back end doesn't know yet, also under the id that it had before the back end gave one. */
export const selectOfflineModularFolder = maybeId((id): ((state: ModularFolderSlice) => ModularFolder | undefined) =>
  OfflineModularFolderSelectors.select(id),
);

/**
 * An unknown record is passed on as undefined, so `getModularRecordTitle` decides what its title
 * is.
 */
export const selectModularFolderTitle = weakMapMemoize(
  (id?: string) => (state: ModularFolderSlice) => getModularRecordTitle(selectOfflineModularFolder(id)(state)),
);
/**
 * Zero stands both for a record with nothing pending and for a record that isn't there. Ask
 * `selectModularFolderExists` to tell them apart.
 */
export const selectModularFolderPendingOperations = weakMapMemoize(
  (id?: string) => (state: ModularFolderSlice) =>
    selectOfflineModularFolder(id)(state)?.pendingOptimisticOperations ?? 0,
);
export const selectModularFolderExists = weakMapMemoize(
  (id?: string) => (state: ModularFolderSlice) => selectOfflineModularFolder(id)(state) !== undefined,
);
export const selectModularFolderProperties = weakMapMemoize(
  (id?: string) => (state: ModularFolderSlice) => selectOfflineModularFolder(id)(state)?.properties,
);
export const selectModularFolderSchemaId = weakMapMemoize(
  (id?: string) => (state: ModularFolderSlice) => selectOfflineModularFolder(id)(state)?.schemaId,
);
/**
 * The `?? undefined` turns null into undefined, so there is one empty value to test for.
 */
export const selectModularFolderGeolocation = weakMapMemoize(
  (id?: string) => (state: ModularFolderSlice) => selectOfflineModularFolder(id)(state)?.geolocation ?? undefined,
);

/**
 * Two steps: the record gives the schema id, and that gives the schema. Each call returns a new
 * function that caches nothing itself. `fromRecordAndSchema` calls it inside its memoized factory,
 * so there it is made once per id.
 */
export const selectOfflineModularFolderSchema =
  (id?: string) =>
  (state: State): FolderSchema | undefined =>
    selectFolderSchema(selectModularFolderSchemaId(id)(state))(state);

/** Computed from the record and its schema, and only when one of them changes. */
const fromRecordAndSchema = <Result>(
  compute: (record: ModularFolder | undefined, schema: FolderSchema | undefined) => Result,
) =>
  weakMapMemoize((id?: string) =>
    createSelector([selectOfflineModularFolder(id), selectOfflineModularFolderSchema(id)], compute),
  );

/**
 * The arguments change places here: the schema goes first. Either may still be undefined, and it
 * is passed on like that.
 */
export const selectModularFolderIconAndColor = fromRecordAndSchema((record, schema) =>
  getModularFolderIconWithColor(schema, record),
);

/** Whether the record is done. Nothing where no checkbox tells. */
export const selectModularFolderCompletedValue = fromRecordAndSchema((record, schema) =>
  record && schema ? getModularFolderHighlighedCheckboxValue(schema.highlightedCheckbox, record)?.value : false,
);

/**
 * Undefined until both the record and its schema are known, and also if the lookup finds no
 * column.
 */
export const selectModularFolderFirstValidAttachmentColumn = fromRecordAndSchema((record, schema) =>
  record && schema ? ModularRecordUtils.getValidAttachmentColumn(record.properties, schema) : undefined,
);

/**
 * Unlike its neighbours this needs only the record. A schema that hasn't come is passed on as
 * undefined, and an unknown record gives false.
 */
export const selectModularFolderHasAtLeastOneLockedColumn = fromRecordAndSchema(
  (record, schema) => record !== undefined && ModularRecordUtils.hasAtLeastOneLockedColumn(record.properties, schema),
);

/**
 * The types come as one string because memoizing compares arrays by identity: a caller that writes
 * its list inline would get a new selector, and a new result, at each call. Two types 'a' and 'b'
 * arrive as 'a,b' and are split again below. The order counts, so 'b,a' has a selector of its own.
 */
const selectAttachmentsOfTypes = weakMapMemoize((id: string, types: string) =>
  createSelector([selectOfflineModularFolder(id)], (record) =>
    record ? getModularFolderAttachments(record, types.split(',') as AttachmentType[]) : getEmptyArray(),
  ),
);
/**
 * Joins with a comma, which the `split` in `selectAttachmentsOfTypes` relies on.
 */
export const selectModularFolderAttachments = (id: string, types: readonly AttachmentType[]) =>
  selectAttachmentsOfTypes(id, types.join());

/**
 * Cached per record: the items are collected again only when this record is replaced, not when
 * another one changes.
 */
export const selectModularFolderGeolocatedAttachments = weakMapMemoize((id: string) =>
  createSelector([selectOfflineModularFolder(id)], (record) =>
    record ? getIndexedGeolocatedModularFolderCarouselItems(record) : getEmptyArray(),
  ),
);

/**
 * Counts across all rooms. The filter runs again whenever the array of records changes, but the
 * result is a plain number, so a component that reads it stays at rest while the count is the
 * same.
 */
export const selectModularFolderCountForSchemaId = weakMapMemoize((schemaId: string) =>
  createSelector(
    [OfflineModularFolderSelectors.selectAllArray],
    (records) => records.filter((record) => record.schemaId === schemaId).length,
  ),
);

/**
 * "Snags (2/5)": the schema's name, how many records the room has, and how many of them are done if one can tell. The name
 * alone until the records are known.
 */
export const selectModularFoldersSummary = weakMapMemoize((roomId: string, schemaId: string) =>
  createSelector(
    [selectFolderSchema(schemaId), selectModularFoldersWithRoomIdAndSchemaId({ roomId, schemaId })],
    (schema, { isLoaded, folders }) => {
      // Two cases in one: without a schema the title is empty, and with a schema whose list hasn't
      // come it is the bare name. A count over the few records that may already be there would be
      // too low.
      if (!schema || !isLoaded) return schema?.name ?? '';
      return `${schema.name} (${getModularFolderSummary(schema.highlightedCheckbox, Object.values(folders))})`;
    },
  ),
);
