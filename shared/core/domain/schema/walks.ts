import type { SchemaColumn, SchemaElement, SchemaSection, SelectColumn } from './types';

/** Ways through the tree in display order: a section's elements by index, a subsection's columns in its place. */

export const rootSectionKey = 'root';

export const orderByIndex = (a: { readonly index: number }, b: { readonly index: number }) => a.index - b.index;

export const orderedSectionElements = (section: SchemaSection) => Object.values(section.elements).sort(orderByIndex);

export const orderedSectionColumns = (section: SchemaSection) =>
  orderedSectionElements(section).filter((element) => element.elementType === 'column');

export const orderOptions = (column: SelectColumn) =>
  Object.entries(column.options).sort(([, a], [, b]) => orderByIndex(a, b));

export function* iterateColumns(element: SchemaElement): Generator<SchemaColumn, void> {
  if (element.elementType === 'column') yield element;
  else for (const child of orderedSectionElements(element)) yield* iterateColumns(child);
}

/** Each column with the key of the section that holds it. Those of the element itself get the given key. */
export function* iterateColumnsWithParentSection(
  sectionKey: string,
  element: SchemaElement,
): Generator<[sectionKey: string, column: SchemaColumn], void> {
  if (element.elementType === 'column') {
    yield [sectionKey, element];
    return;
  }
  for (const child of orderedSectionElements(element)) {
    yield* iterateColumnsWithParentSection(child.elementType === 'section' ? child.key : sectionKey, child);
  }
}

/** A copy of every section below the element, each after the sections inside it. */
export function* iterateSections(element: SchemaElement): Generator<SchemaSection, void> {
  if (element.elementType === 'column') return;
  for (const child of orderedSectionElements(element)) {
    if (child.elementType === 'column') continue;
    yield* iterateSections(child);
    yield { ...child };
  }
}

export function* iterateAllSections(section: SchemaSection): Generator<SchemaSection, void> {
  yield section;
  yield* iterateSections(section);
}

export const orderedColumns = (element: SchemaElement) => [...iterateColumns(element)];
