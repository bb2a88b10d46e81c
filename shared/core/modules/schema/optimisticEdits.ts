/*
 * Computes the immediate, local result of schema edits, mostly as the `expected` half of the
 * operations next door. The functions look up their target by key below the root section, then
 * write to the object they found, so callers must hand them a schema that may be modified.
 * Elements that are added or copied get `isOptimistic`, which tells them from those the back end
 * has confirmed. For drags, one function moves the element locally and another translates the same
 * drop into a container and an index without changing anything.
 */
import {
  addElementAfterColumnWithKey,
  type ColumnDefinition,
  type ElementPlacement,
  ensureSchemaColumnsIndex,
  getColumnDefinitionFromAutonumberingMode,
  getSchemaTitleColumn,
  legacyReorderElement,
  type Schema,
  type SchemaColumn,
  type SchemaElement,
  type SchemaSection,
  ZSchemaUtils,
} from '../../domain/schema';

/**
 * What the form builder's edits look like before the back end has made them. All change the schema in place, and leave it
 * as it is when it lacks what they are about.
 */

export function optimisticSchemaRename(schema: Schema, { name }: { name: string }): void {
  schema.name = name;
}

export function optimisticSchemaRenameColumn(
  { rootSection }: Schema,
  { columnKey, name }: { columnKey: string; name: string },
): void {
  const column = ZSchemaUtils.findColumn(rootSection, columnKey);
  if (column) column.name = name;
}

export function optimisticSchemaEditColumnDefinition(
  { rootSection }: Schema,
  { columnKey, definition }: { columnKey: string; definition: ColumnDefinition },
): void {
  const column = ZSchemaUtils.findColumn(rootSection, columnKey);
  // Merges instead of replacing: fields that `definition` lacks keep their values, and the column
  // remains the same object under the same key of its section.
  if (column) Object.assign(column, definition);
}

export function optimisticSchemaDeleteColumn({ rootSection }: Schema, { columnKey }: { columnKey: string }): void {
  ZSchemaUtils.deleteColumn(rootSection, columnKey);
}

export type SectionEdition = { key: string; edits: { name?: string; color?: string } };

export function optimisticSchemaEditSection({ rootSection }: Schema, { key, edits }: SectionEdition): void {
  const section = ZSchemaUtils.findElement(rootSection, key);
  // Covers both an unknown key and the key of a column, since the lookup finds either kind of
  // element.
  if (section?.elementType !== 'section') return;
  // With `||`, an empty string counts as no edit. For a section named "A", the edits `{ name: '',
  // color: 'red' }` leave "A" and change only the color.
  section.name = edits.name || section.name;
  section.color = edits.color || section.color;
}

/**
 * A field left out means "keep what is there", so callers pass only what was edited.
 */
export type MetadataEdition = {
  name?: string;
  icon?: string;
  /** Of the records' titles. */
  autonumbering?: { mode: 'autonumber' | 'manual'; prefix: string };
  /** Keys of the columns that a room's card shows. */
  display?: readonly string[];
};

export function optimisticSchemaEditMetadata(
  schema: Schema,
  { name, icon, autonumbering, display }: MetadataEdition,
): void {
  schema.name = name ?? schema.name;
  // Rooms take only the name and the card's columns from an edition. Returning here keeps `icon`
  // and `autonumbering` from touching them, and `display` is ignored for folders in turn.
  if (schema.collection === 'room') {
    schema.roomCardDisplayColumns = display ?? schema.roomCardDisplayColumns;
    return;
  }
  schema.icon = icon ?? schema.icon;
  // Stays undefined when no numbering was asked for or no title column is found, and either way
  // the definition is left alone.
  const titleColumn = autonumbering && getSchemaTitleColumn(schema);
  if (titleColumn) Object.assign(titleColumn, getColumnDefinitionFromAutonumberingMode(autonumbering));
}

type SectionToAdd = { section: SchemaSection; placement: ElementPlacement };

export function optimisticSchemaAddSection(schema: Schema, { section, placement }: SectionToAdd): void {
  // The flag goes on a copy, so the section in the payload remains as the caller made it.
  addElementAfterColumnWithKey(schema, { ...section, isOptimistic: true }, placement);
}

type ColumnToAdd = { column: SchemaColumn; containerKey: string; placement: ElementPlacement };

export function optimisticSchemaAddColumn(
  { rootSection }: Schema,
  { column, containerKey, placement }: ColumnToAdd,
): void {
  const container = ZSchemaUtils.findElement(rootSection, containerKey);
  if (container?.elementType !== 'section') return;
  const added: SchemaColumn = { ...column, isOptimistic: true };
  const elements = ZSchemaUtils.orderedSectionElements(container);
  const anchor = elements.findIndex(({ key }) => key === placement.key);
  // With a, b, c and the anchor b at 1, "after" gives 2 (a, b, new, c) and "before" gives 1 (a,
  // new, b, c).
  const place = placement.placement === 'after' ? anchor + 1 : anchor;
  // An anchor that isn't in this section gives -1, and the column goes to the end. Without this
  // check, "after" would put it first and "before" would put it ahead of the last element.
  elements.splice(anchor < 0 ? elements.length : place, 0, added);
  ensureSchemaColumnsIndex(elements);
  // The ordered list above serves to work out the indexes; it is this entry that makes the column
  // part of the section.
  container.elements[added.key] = added;
}

/** The keys of columns tell their values apart, so that only they have to be new at once. */
function copyElement(element: SchemaElement): SchemaElement {
  if (element.elementType === 'column') {
    return { ...element, key: `${element.key}_`, reportKey: `${element.reportKey}_`, isOptimistic: true };
  }
  // Children are copied recursively and filed under their new keys. Sections keep their own key
  // here, also nested ones.
  const elements = Object.values(element.elements).map(copyElement);
  return {
    ...element,
    elements: Object.fromEntries(elements.map((child) => [child.key, child])),
    isOptimistic: true,
  };
}

/** At the same place as its source, the copy comes after it. */
export function optimisticDuplicateSchemaElement({ rootSection }: Schema, { key }: { key: string }): void {
  const source = ZSchemaUtils.findWithContext(rootSection, key);
  if (!source) return;
  const copyKey = `${key}_`;
  // The keys come after the spread on purpose: `copyElement` leaves a section's key unchanged, so
  // without them a copied section would sit under `copyKey` but still call itself by its source's
  // key.
  source.parentSection.elements[copyKey] = { ...copyElement(source.element), key: copyKey, reportKey: copyKey };
}

/** As somebody drags an element onto another one. */
export type ElementDrop = {
  /** Key of what is dragged. */
  target: string;
  placement: ElementPlacement;
  /**
   * Matters only when the anchor is a section; on a column the drop still lands beside it.
   */
  tryToMoveInsideElement?: boolean;
};

export function legacyOptimisticSchemaReorderElement(
  schema: Schema,
  { target, placement, tryToMoveInsideElement }: ElementDrop,
): Schema {
  legacyReorderElement(schema, target, placement, tryToMoveInsideElement);
  return schema;
}

/**
 * Gives the drop as a container and an index, or null when the anchor or the dragged element isn't
 * in the schema.
 */
export function getContainerKeyAndIndexForReorder(
  { rootSection }: Schema,
  { target, placement: { key, placement }, tryToMoveInsideElement }: ElementDrop,
): { containerKey: string; index: number } | null {
  const anchor = ZSchemaUtils.findWithContext(rootSection, key);
  const moved = ZSchemaUtils.findWithContext(rootSection, target);
  if (!anchor || !moved) return null;
  const isContainer = tryToMoveInsideElement && anchor.element.elementType === 'section';
  const comesFromBehind = moved.element.index > anchor.element.index;
  // The index counts places once the dragged element has been taken out. Within one section,
  // dragging 3 after 1 gives 1 + 1 - 0 = 2, and before 1 gives 1 + 1 - 1 = 1. Dragging 0 after 2
  // gives 2, because the elements behind it have moved up by one; before 2 gives 1.
  return {
    containerKey: isContainer ? anchor.element.key : anchor.parentSection.key,
    index: anchor.element.index + (comesFromBehind ? 1 : 0) - (placement === 'before' ? 1 : 0),
  };
}
