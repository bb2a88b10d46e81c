/*
 * Reads the files out of a record and finds the schema column where new ones may go. The readers
 * rely on `getPropertyField` falling back to an empty list, so a key that is absent, cleared or of
 * another column type adds nothing. The geolocated variants build on the same flat list. The
 * search for a column walks the schema instead of the record, so it also finds columns that hold
 * no value yet.
 */
import { filterAttachments } from '../../runtime/helpers';
import { type Attachment, type AttachmentType, getAttachmentWithGPS, getIndexedAttachmentWithGPS } from '../attachment';
import { executeCondition } from '../condition/executeCondition';
import { GEOLOCATED_ATTACHMENT_TYPES } from '../constants';
import { getLockingColumnsForSection } from '../schema/locks';
import type { SchemaColumn, SchemaTree } from '../schema/types';
import { iterateColumns } from '../schema/walks';
import { hasAtLeastOneLockedColumn } from './locks';
import { getPropertyField } from './properties';
import type { ModularRecord, ModularRecordProperties } from './types';

/**
 * Narrows the union by its `type`, so that asking for one kind of file gives that kind back
 * without a cast.
 */
type AttachmentOf<Type extends AttachmentType> = Extract<Attachment, { type: Type }>;

/** The record's files of these kinds, column after column. */
export const getModularFolderAttachments = <Type extends AttachmentType>(
  { properties }: Pick<ModularRecord, 'properties'>,
  types: readonly Type[],
): AttachmentOf<Type>[] =>
  Object.keys(properties).flatMap((key) =>
    filterAttachments(getPropertyField(properties, key, 'attachment', []), types),
  );

/** As `getModularFolderAttachments`, of one column when a key is given. */
export const getModularFolderAttachmentColumn = <Type extends AttachmentType>(
  record: Pick<ModularRecord, 'properties'>,
  columnKey: string | undefined,
  types: readonly Type[],
): AttachmentOf<Type>[] =>
  columnKey
    ? filterAttachments(getPropertyField(record.properties, columnKey, 'attachment', []), types)
    : getModularFolderAttachments(record, types);

export const getGeolocatedModularFolderAttachments = (record: Pick<ModularRecord, 'properties'>) =>
  getAttachmentWithGPS(getModularFolderAttachments(record, GEOLOCATED_ATTACHMENT_TYPES));

/**
 * Each index is a place in the list before files without a position are dropped, so a carousel
 * must show that same unfiltered list for the index to fit.
 */
export const getIndexedGeolocatedModularFolderCarouselItems = (record: Pick<ModularRecord, 'properties'>) =>
  getIndexedAttachmentWithGPS(getModularFolderAttachments(record, GEOLOCATED_ATTACHMENT_TYPES));

/** The first column of the record that may receive files. */
export function getValidAttachmentColumn(
  properties: ModularRecordProperties,
  { rootSection }: SchemaTree,
): SchemaColumn<'attachment'> | undefined {
  // A checked lock of the root section closes the whole record, so it is tested before any column
  // is looked at.
  const rootLocks = getLockingColumnsForSection(rootSection).map(({ columnKey }) => columnKey);
  if (hasAtLeastOneLockedColumn(properties, rootLocks)) return undefined;
  for (const column of iterateColumns(rootSection)) {
    if (column.type !== 'attachment') continue;
    const { condition } = column;
    // A column without a condition is open at once. Otherwise the record's current values decide,
    // and a column whose condition fails is passed over for the next.
    if (!condition || executeCondition(rootSection, {}, {}, properties, condition, 'folder')) return column;
  }
  return undefined;
}
