import { findElement, findSectionWithContext, findWithContext } from './search';
import type { ElementPlacement, SchemaElement, SchemaSection, SchemaTree } from './types';
import { orderedSectionElements } from './walks';

/** All of these change the tree in place: they show an edit before the back end has made it. */

export function ensureSchemaColumnsIndex(elements: readonly SchemaElement[]): void {
  for (const [index, element] of elements.entries()) element.index = index;
}

/** A position past the end appends. */
function insertElement(section: SchemaSection, element: SchemaElement, position: number): void {
  const elements = orderedSectionElements(section);
  elements.splice(Math.max(position, 0), 0, element);
  ensureSchemaColumnsIndex(elements);
  section.elements[element.key] = element;
}

/** A section that went into itself would leave the tree with all that it holds. */
const canHold = (section: SchemaSection, moved: SchemaElement) => !findElement(moved, section.key);

/** Takes sections away as well. Tells whether there was one. */
export function deleteColumn(element: SchemaElement, key: string): boolean {
  const found = element.elementType === 'section' && findWithContext(element, key);
  if (!found) return false;
  delete found.parentSection.elements[key];
  return true;
}

export function getIndexFromPlacement(schema: SchemaTree, { key, placement }: ElementPlacement): number {
  const anchor = findWithContext(schema.rootSection, key)?.element;
  if (!anchor) return 0;
  return placement === 'before' ? anchor.index : anchor.index + 1;
}

/** Goes into the named section, or else into the one that holds the element of the placement. */
export function addElementAfterColumnWithKey(
  schema: SchemaTree,
  element: SchemaElement,
  placement: ElementPlacement,
  sectionKey?: string,
): void {
  const anchor = findWithContext(schema.rootSection, placement.key);
  if (!anchor) return;
  const section = sectionKey ? findSectionWithContext(schema.rootSection, sectionKey)?.element : undefined;
  insertElement(section ?? anchor.parentSection, element, getIndexFromPlacement(schema, placement));
}

/** Moves an element into a section, after the one named there, or else to its front. */
export function reorderElement(
  schema: SchemaTree,
  { targetKey, sectionKey, afterKey }: { targetKey: string; sectionKey: string; afterKey?: string },
): void {
  const moved = findWithContext(schema.rootSection, targetKey);
  const section = findElement(schema.rootSection, sectionKey);
  if (!moved || section?.elementType !== 'section' || !canHold(section, moved.element)) return;
  delete moved.parentSection.elements[targetKey];
  const previous = orderedSectionElements(section).findIndex(({ key }) => key === afterKey);
  insertElement(section, moved.element, previous + 1);
}

/** Moves an element next to another one, or into it when that is a section and `moveInside` says so. */
export function legacyReorderElement(
  schema: SchemaTree,
  movedKey: string,
  { key, placement }: ElementPlacement,
  moveInside = false,
): void {
  const moved = findWithContext(schema.rootSection, movedKey);
  const anchor = findWithContext(schema.rootSection, key);
  if (!moved || !anchor || movedKey === key) return;
  const section = moveInside && anchor.element.elementType === 'section' ? anchor.element : anchor.parentSection;
  if (!canHold(section, moved.element)) return;

  // An element that leaves its place before the anchor takes the anchor one place back.
  const comesFromBefore = moved.parentSection === anchor.parentSection && moved.element.index <= anchor.element.index;
  const position = anchor.element.index + (placement === 'before' ? 0 : 1) - (comesFromBefore ? 1 : 0);
  delete moved.parentSection.elements[movedKey];
  insertElement(section, moved.element, position);
}
