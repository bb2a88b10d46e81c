/*
 * Turns stored schemas, room schema visibilities, views and workflows into domain types.
 * normalizeSchema chooses the folder or room reader by collection, and both hand the root section
 * to normalizeSchemaSection, which walks the tree of elements by recursion. A part that can't be
 * read becomes undefined and is left out by readMap or readSnapshots, so its siblings survive.
 * Conditions on elements, views and workflows share one converter.
 */
import type {
  FolderSchema,
  RoomSchema,
  RoomSchemaVisibility,
  Schema,
  SchemaColumn,
  SchemaElementDescription,
  SchemaSection,
  SchemaView,
  Workflow,
} from '../../domain/schema/types';
import { parseDate } from '../../runtime/helpers';
import type {
  RawColumn,
  RawElementDescription,
  RawFolderSchema,
  RawRoomSchema,
  RawRoomSchemaVisibility,
  RawSchema,
  RawSchemaElement,
  RawSchemaView,
  RawSection,
  RawWorkflow,
} from '../raw';
import { normalizeFileReference } from './attachments';
import { toColumnDefinitionFromFirestoreColumnDefinition } from './columns';
import { normalizeCompositeCondition } from './conditions';
import { readMap, readSnapshots, type Snapshot } from './reading';

/**
 * A null image or document becomes undefined, so the domain knows just one form of absence.
 */
export const normalizeSchemaElementDescription = ({
  text,
  image,
  document,
}: RawElementDescription): SchemaElementDescription => ({
  text,
  image: image ? normalizeFileReference(image) : undefined,
  document: document ? normalizeFileReference(document) : undefined,
});

/**
 * Holds what columns and sections have in common. An absent condition or description skips its
 * converter and stays absent.
 */
const readElement = ({ key, reportKey, index, name, condition, description }: RawSchemaElement) => ({
  key,
  reportKey,
  index,
  name,
  condition: condition && normalizeCompositeCondition(condition),
  description: description && normalizeSchemaElementDescription(description),
});

export function normalizeSchemaColumn(column: RawColumn): SchemaColumn | undefined {
  // Gives undefined for a definition that is missing or unknown. The column is then reported and
  // left out instead of failing the whole schema.
  const definition = toColumnDefinitionFromFirestoreColumnDefinition(column.definition);
  if (!definition) {
    console.warn('Could not deserialize schema column', column);
    return undefined;
  }
  // The definition is spread last, so its fields win over those above that have the same name.
  return {
    ...readElement(column),
    elementType: 'column',
    isOptimistic: false,
    nonDeletable: column.nonDeletable,
    nonEditableName: column.nonEditableName,
    ...definition,
  };
}

/**
 * Calls normalizeSchemaSection, which calls this again for each child, so sections are read as
 * deep as they are nested. An unknown element type gives undefined without a warning, unlike an
 * unreadable column.
 */
function normalizeSchemaElement(element: RawSchemaElement) {
  switch (element.elementType) {
    case 'column':
      return normalizeSchemaColumn(element);
    case 'section':
      return normalizeSchemaSection(element);
    default:
      return undefined;
  }
}

export const normalizeSchemaSection = (section: RawSection): SchemaSection => ({
  ...readElement(section),
  elementType: 'section',
  color: section.color,
  elements: readMap(section.elements, normalizeSchemaElement),
});

/**
 * Only checkbox is kept as a type. Any other value, or none, reads as custom: a stored kanban
 * gives custom.
 */
export const normalizeFolderSchema = (id: string, data: RawFolderSchema): FolderSchema => ({
  id,
  collection: 'folder',
  type: data.type === 'checkbox' ? 'checkbox' : 'custom',
  poolId: data.poolId,
  name: data.name,
  description: data.description,
  icon: data.icon,
  color: data.color,
  index: data.index,
  autoIncrement: data.autoIncrement,
  highlightedCheckbox: data.highlightedCheckbox,
  defaultVisibility: data.defaultVisibility,
  rootSection: normalizeSchemaSection(data.rootSection),
  updatedAt: parseDate(data.updatedAt),
});

/**
 * The icon is fixed here and not read from the data.
 */
export const normalizeRoomSchema = (id: string, data: RawRoomSchema): RoomSchema => ({
  id,
  collection: 'room',
  poolId: data.poolId,
  name: data.name,
  icon: 'message-circle-01',
  roomCardDisplayColumns: data.roomCardDisplayColumns,
  rootSection: normalizeSchemaSection(data.rootSection),
  updatedAt: parseDate(data.updatedAt),
});

/**
 * The default answers collections that this code doesn't know. With machine, for example, the
 * result is undefined and normalizeSchemas skips the entry.
 */
export function normalizeSchema(id: string, data: RawSchema): Schema | undefined {
  switch (data.collection) {
    case 'folder':
      return normalizeFolderSchema(id, data);
    case 'room':
      return normalizeRoomSchema(id, data);
    default:
      return undefined;
  }
}

export const normalizeSchemas = (snapshots: readonly Snapshot<RawSchema>[]) =>
  readSnapshots(snapshots, normalizeSchema);

/**
 * An absent whitelist stays absent while an empty one becomes an empty set, so a caller can tell
 * the two apart. Duplicates collapse in the set.
 */
export const normalizeRoomSchemaVisibility = (
  roomId: string,
  { whitelist, updatedAt }: RawRoomSchemaVisibility,
): RoomSchemaVisibility => ({
  roomId,
  whitelist: whitelist && new Set(whitelist),
  updatedAt: parseDate(updatedAt),
});

export const normalizeSchemaViews = (snapshots: readonly Snapshot<RawSchemaView>[]) =>
  readSnapshots(
    snapshots,
    (id, { name, schemaId, filters, formats }): SchemaView => ({
      id,
      name,
      schemaId,
      filters: normalizeCompositeCondition(filters),
      formats,
    }),
  );

/**
 * The actions are passed on as stored. Only the condition and the times are converted.
 */
export const normalizeWorkflows = (snapshots: readonly Snapshot<RawWorkflow>[]) =>
  readSnapshots(
    snapshots,
    (id, { schemaId, poolId, name, condition, actions, enabled, createdAt, updatedAt }): Workflow => ({
      id,
      schemaId,
      poolId,
      name,
      condition: normalizeCompositeCondition(condition),
      actions,
      enabled,
      createdAt: parseDate(createdAt),
      updatedAt: parseDate(updatedAt),
    }),
  );
