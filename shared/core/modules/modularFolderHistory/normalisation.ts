/*
 * Turns the raw entries of a history into typed ones, read by the schema as it is now rather than
 * as it was when they were written. Each entry is handled by its type: its values take the type of
 * their present column where there is one, and it is marked where its column or section is
 * missing. Nothing is remembered between calls, so the workflow can pass the same documents again
 * when the schema changes.
 */
import { toColumnType, toRawColumnType } from '../../backend/normalisers/columns';
import { readList, readMap } from '../../backend/normalisers/reading';
import { alignModularRecordPropertiesWithSchemaColumn } from '../../backend/normalisers/records';
import type { RawHistoryEntry, RawProperty } from '../../backend/raw';
import type { ModularRecordProperty } from '../../domain/record/types';
import { parseDate } from '../../runtime/helpers';
import type { ModularFolderHistoryEntry, SchemaElementWithPaths } from './types';

/** What is known of each value is its type at the time. The column's own says more, such as whether it's a choice of one. */
function readProperty(property: RawProperty, key: string, elements: SchemaElementWithPaths): ModularRecordProperty {
  const element = elements[key]?.element;
  // A key without an element, or one that names a section, falls back on the stored type. A stored
  // "select" thus reads as "selectSingle" under such a column, but as "selectMultiple" once the
  // column is gone.
  const type = element?.elementType === 'column' ? element.type : toColumnType(property.columnType);
  // Reached only without a column, when the stored type has no counterpart among the column types.
  if (!type) throw new Error(`No column holds ${property.columnType}`);
  return alignModularRecordPropertiesWithSchemaColumn(property, type);
}

/**
 * Compares raw types, because several column types can share one: "select" under a "selectSingle"
 * column is still current, while "shortText" under a "number" column is outdated. A key that now
 * names a section isn't outdated, whatever was stored.
 */
function isOutdated({ columnType }: RawProperty, key: string, elements: SchemaElementWithPaths): boolean {
  const element = elements[key]?.element;
  return !element || (element.elementType === 'column' && toRawColumnType(element.type) !== columnType);
}

function readEntry(entry: RawHistoryEntry, elements: SchemaElementWithPaths): ModularFolderHistoryEntry | undefined {
  const { id, modularFolderId, by } = entry;
  const common = { id, modularFolderId, at: parseDate(entry.at), by };
  // Asks only whether the schema has something under the key. A column that has changed its type
  // therefore isn't missing here, though the entry of a creation would list it among its missing
  // columns.
  const aboutColumn = (key: string) => ({ ...common, key, isSchemaColumnMissing: !elements[key] });
  switch (entry.type) {
    // A creation carries many values at once, so it marks them by key instead of with a single
    // flag. Current ones yield undefined rather than false, as the map's type admits nothing but
    // true.
    case 'created':
      return {
        ...common,
        type: entry.type,
        properties: readMap(entry.properties, (property, key) => readProperty(property, key, elements)),
        missingSchemaColumns: readMap(
          entry.properties,
          (property, key) => isOutdated(property, key, elements) || undefined,
        ),
      };
    case 'propertyChecked':
    case 'propertyUnchecked':
      return { ...aboutColumn(entry.key), type: entry.type };
    case 'propertyDefined':
      return { ...aboutColumn(entry.key), type: entry.type, value: readProperty(entry.value, entry.key, elements) };
    case 'propertyChanged':
      return {
        ...aboutColumn(entry.key),
        type: entry.type,
        oldValue: readProperty(entry.oldValue, entry.key, elements),
        newValue: readProperty(entry.newValue, entry.key, elements),
      };
    case 'propertyErased':
      return {
        ...aboutColumn(entry.key),
        type: entry.type,
        oldValue: readProperty(entry.oldValue, entry.key, elements),
      };
    case 'sectionLocked':
    case 'sectionUnlocked':
      return {
        ...common,
        type: entry.type,
        section: entry.section,
        isSchemaSectionMissing: !elements[entry.section],
      };
    case 'locked':
    case 'unlocked':
      return { ...common, type: entry.type };
    // Documents come from the database, so a type that isn't listed above can occur at run time
    // despite the declared type.
    default:
      return undefined;
  }
}

/** Tells of each entry whether the schema still has what it's about. Leaves out what this version doesn't know. */
export const normalizeModularFolderHistoryEntries = (
  documents: readonly RawHistoryEntry[],
  schemaElementWithPaths: SchemaElementWithPaths,
): ModularFolderHistoryEntry[] => readList(documents, (document) => readEntry(document, schemaElementWithPaths));
