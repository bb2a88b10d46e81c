/*
 * Finds elements in a schema tree in two ways. Lookups by key mostly go through one recursive
 * search that also returns the parent section and the path, and then narrow the result to a column
 * or section. Lookups by type or attachment mode go through the columns in display order, stopping
 * at the first match or collecting all of them.
 */
import type { ColumnDefinition, ZColumnType } from './columnTypes';
import type { SchemaColumn, SchemaElement, SchemaSection, SchemaTree } from './types';
import { iterateColumns, orderedColumns } from './walks';

type Found<Element extends SchemaElement> = {
  element: Element;
  /**
   * The very object in the tree, not a copy. The edits delete from its `elements` and compare it
   * by identity.
   */
  parentSection: SchemaSection;
  /** From the section where the search began to the one that holds the element. */
  path: SchemaSection[];
};

/** The first element below the section with that key; never the section itself. */
export function findWithContext(
  section: SchemaSection,
  key: string,
  path: readonly SchemaSection[] = [],
): Found<SchemaElement> | undefined {
  // A new array for each level, so sibling branches do not see each other's sections. For `who` in
  // `people` in `visit`, the path ends up as root, `visit`, `people`.
  const innerPath = [...path, section];
  // Goes by the order of the record, not by `index`. That makes no difference as long as keys are
  // unique in the tree.
  for (const element of Object.values(section.elements)) {
    if (element.key === key) return { element, parentSection: section, path: innerPath };
    // False for a column, which has nothing below it; undefined for a section without a match.
    // Both let the loop go on.
    const found = element.elementType === 'section' && findWithContext(element, key, innerPath);
    if (found) return found;
  }
  return undefined;
}

/**
 * Carries the check on `elementType` over to the whole result, which the compiler would not narrow
 * by itself. Nothing found counts as no match.
 */
const isFound = <Type extends SchemaElement['elementType']>(
  found: Found<SchemaElement> | undefined,
  elementType: Type,
): found is Found<Extract<SchemaElement, { elementType: Type }>> => found?.element.elementType === elementType;

/**
 * Undefined if the key belongs to a section; the search does not go on for a column with the same
 * key.
 */
export function findColumnWithContext(section: SchemaSection, key: string) {
  const found = findWithContext(section, key);
  return isFound(found, 'column') ? found : undefined;
}

/**
 * The starting section is not found by its own key: asking the root for `root` gives undefined.
 */
export function findSectionWithContext(section: SchemaSection, key: string) {
  const found = findWithContext(section, key);
  return isFound(found, 'section') ? found : undefined;
}

/** The element itself, or the first one below it with that key. */
export function findElement(element: SchemaElement, key: string): SchemaElement | undefined {
  // Unlike `findWithContext`, this can return the starting element, which lets `reorderElement`
  // name the root as its target.
  if (element.key === key) return element;
  return element.elementType === 'section' ? findWithContext(element, key)?.element : undefined;
}

/**
 * For an element directly in the given section, this is that section's own key.
 */
export const getParentSectionKey = (section: SchemaSection, key: string) =>
  findWithContext(section, key)?.parentSection.key;

/** Tells columns of these types. */
export const isColumnOfType =
  <Type extends ZColumnType>(...types: readonly Type[]) =>
  (column: SchemaColumn): column is SchemaColumn<Type> =>
    types.some((type) => type === column.type);

/** The column with that key, if it is of one of the types. */
export function findColumn<Type extends ZColumnType = ZColumnType>(
  section: SchemaSection,
  key: string,
  types?: Type | readonly Type[],
): SchemaColumn<Type> | undefined {
  const column = findColumnWithContext(section, key)?.element;
  if (!column) return undefined;
  // `flat` lets a single type and a list go the same way. Without `types` any column will do, but
  // an empty list matches none.
  const isWanted = types === undefined || [types].flat().some((type) => type === column.type);
  // The cast is needed because the test inside `some` does not narrow the column's type. It holds
  // because the type has just been compared.
  return isWanted ? (column as SchemaColumn<Type>) : undefined;
}

/** The first in display order. Looks no further than that. */
function findFirstColumn<Column extends SchemaColumn>(
  element: SchemaElement,
  isWanted: (column: SchemaColumn) => column is Column,
): Column | undefined {
  for (const column of iterateColumns(element)) if (isWanted(column)) return column;
  return undefined;
}

export const getColumnByKey = (element: SchemaElement, key: string) =>
  findFirstColumn(element, (column): column is SchemaColumn => column.key === key);

/** The section's own element at that place. */
export const getColumnByIndex = (section: SchemaSection, index: number) =>
  Object.values(section.elements).find((element) => element.index === index);

/**
 * Undefined also when the key leads to a column that is not a checkbox.
 */
export const getHiglightedCheckboxColumn = (section: SchemaSection, key: string) =>
  findColumn(section, key, 'checkbox');

/**
 * With several types, the place in the tree decides, not the order of the arguments. Without any
 * type the result is undefined.
 */
export const getFirstColumnOfType = <Type extends ZColumnType>(schema: SchemaTree, ...types: readonly Type[]) =>
  findFirstColumn(schema.rootSection, isColumnOfType(...types));

export const hasColumnOfType = (schema: SchemaTree, type: ZColumnType) =>
  getFirstColumnOfType(schema, type) !== undefined;

export const getColumnsOfType = <Type extends ZColumnType>(schema: SchemaTree, type: Type) =>
  orderedColumns(schema.rootSection).filter(isColumnOfType(type));

/**
 * The mode is compared as it is stored, so asking for undefined finds an attachment column that
 * has no mode.
 */
export const getAttachmentColumnOfMode = (schema: SchemaTree, mode: ColumnDefinition<'attachment'>['mode']) =>
  findFirstColumn(
    schema.rootSection,
    (column): column is SchemaColumn<'attachment'> => column.type === 'attachment' && column.mode === mode,
  );
