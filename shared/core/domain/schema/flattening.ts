import type { SchemaColumn, SchemaElement, SchemaSection } from './types';
import { iterateColumns, iterateSections, orderedColumns, orderedSectionElements } from './walks';

const byKey = <Element extends SchemaElement>(elements: Iterable<Element>): Record<string, Element> =>
  Object.fromEntries(Array.from(elements, (element) => [element.key, element]));

/** The columns in display order, with their places in the whole as index. */
export const flattenSection = (element: SchemaElement): SchemaColumn[] =>
  orderedColumns(element).map((column, index) => ({ ...column, index }));

export const flattenColumnsDict = (element: SchemaElement): Record<string, SchemaColumn> =>
  element.elementType === 'section' ? byKey(iterateColumns(element)) : {};

/** The section's own elements, and the columns at any depth below them. */
export const flattenElementsDict = (element: SchemaElement): Record<string, SchemaElement> =>
  element.elementType === 'section' ? { ...element.elements, ...flattenColumnsDict(element) } : {};

/** Every section below the element. */
export const getAllSections = (element: SchemaElement): Record<string, SchemaSection> =>
  byKey(iterateSections(element));

export type ColumnWithPath = { path: readonly SchemaSection[]; column: SchemaColumn };

/** Each column with its sections, the starting one included. */
export function flattenColumnsWithPath(
  element: SchemaElement,
  path: readonly SchemaSection[] = [],
): Record<string, ColumnWithPath> {
  if (element.elementType === 'column') return { [element.key]: { path, column: element } };
  const innerPath = [...path, element];
  return Object.assign({}, ...orderedSectionElements(element).map((child) => flattenColumnsWithPath(child, innerPath)));
}

export type ElementWithPath = {
  path: readonly SchemaSection[];
  element: SchemaElement;
  /** A column's place in display order. */
  absoluteIndex?: number;
};

/** Each section and column below with its sections, the starting one excluded. */
export function flattenSectionWithPath(section: SchemaSection): Record<string, ElementWithPath> {
  const elements: Record<string, ElementWithPath> = {};
  let columnCount = 0;
  const walk = (holder: SchemaSection, path: readonly SchemaSection[]) => {
    for (const element of orderedSectionElements(holder)) {
      if (element.elementType === 'column') {
        elements[element.key] = { absoluteIndex: columnCount++, path, element };
      } else {
        elements[element.key] = { path, element };
        walk(element, [...path, element]);
      }
    }
  };
  walk(section, []);
  return elements;
}

/** Sorts columns of different sections, the outermost section counting most. */
export const getDisplayOrderFromPathAndColmun = (path: readonly SchemaSection[], column: SchemaColumn) =>
  path.reduce((order, section, depth) => order + section.index * (10 - depth) * 1000, column.index);

/** "Visit → Date". */
export const getStringPath = (path: readonly SchemaSection[], element: SchemaElement, skipFirst = true) =>
  [...path.slice(skipFirst ? 1 : 0), element].map(({ name }) => name).join(' → ');

export const getSectionLength = (elements: Readonly<Record<string, unknown>>) => Object.keys(elements).length;
