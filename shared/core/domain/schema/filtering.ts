/*
 * Derives new schema trees by mapping or dropping columns, without changing the tree that comes
 * in. The schema-level functions build on one another: dropping by type negates a type test, which
 * becomes a predicate for the recursive filter.
 */
import type { ZColumnType } from './columnTypes';
import { isColumnOfType } from './search';
import type { SchemaColumn, SchemaElement, SchemaSection, SchemaTree } from './types';

type ColumnPredicate = (column: SchemaColumn) => boolean;

/** A new tree with another column in the place of each. */
export const mapColumns = (section: SchemaSection, map: (column: SchemaColumn) => SchemaColumn): SchemaSection => ({
  ...section,
  elements: Object.fromEntries(
    Object.entries(section.elements).map(([key, element]) => [
      key,
      element.elementType === 'section' ? mapColumns(element, map) : map(element),
    ]),
  ),
});

/** Only drops columns. A section that is not to be kept is left as it is, with all that it holds. */
export function deepFilterElements(section: SchemaSection, keep: (element: SchemaElement) => boolean): SchemaSection {
  // This returns the original section, not a copy. A predicate that refuses sections therefore
  // stops the filtering at the root.
  if (!keep(section)) return section;
  const elements: SchemaSection['elements'] = {};
  for (const [key, element] of Object.entries(section.elements)) {
    // The call itself asks `keep` about the section, and its result is stored either way, so a
    // section emptied of columns stays in the tree.
    if (element.elementType === 'section') elements[key] = deepFilterElements(element, keep);
    else if (keep(element)) elements[key] = element;
  }
  // Sections passed through are new objects, but the kept columns are shared with the original
  // tree: changing one in place shows in both.
  return { ...section, elements };
}

/**
 * Lets every section pass, so that the predicate reaches columns at any depth.
 */
export const withSpecificColumns = <Schema extends SchemaTree>(schema: Schema, predicate: ColumnPredicate): Schema => ({
  ...schema,
  rootSection: deepFilterElements(
    schema.rootSection,
    (element) => element.elementType === 'section' || predicate(element),
  ),
});

export const withoutSpecificColumns = <Schema extends SchemaTree>(schema: Schema, predicate: ColumnPredicate) =>
  withSpecificColumns(schema, (column) => !predicate(column));

/**
 * An empty list of types drops nothing.
 */
export const withoutColumnsOfType = <Schema extends SchemaTree>(schema: Schema, types: readonly ZColumnType[]) =>
  withoutSpecificColumns(schema, isColumnOfType(...types));
