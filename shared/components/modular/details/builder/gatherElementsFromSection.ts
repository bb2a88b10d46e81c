import { type SchemaElement, type SchemaSection, ZSchemaUtils } from 'shared/core/domain/schema';

/** A run of columns that nothing interrupts, below one header. */
export type ElementGroup = {
  /** Place of the header among the elements of all groups, two for each. */
  headerIndice: number;
  editorsKeys: readonly string[];
} & (
  | { type: 'orphan' }
  /** The columns are the section's own, not those of the sections in it. */
  | { type: 'section'; sectionKey: string }
);

/** Cuts what is shown of a section into groups, in display order. `before` are those that come in front of it. */
export function gatherElementsFromSection(
  section: SchemaSection,
  isShown: (element: SchemaElement) => boolean,
  before: readonly ElementGroup[] = [],
): ElementGroup[] {
  const groups: ElementGroup[] = [];
  let pendingKeys: string[] = [];

  function closeRun(): void {
    if (pendingKeys.length === 0) return;
    const run = { headerIndice: 2 * (before.length + groups.length), editorsKeys: pendingKeys };
    groups.push(
      section.key === ZSchemaUtils.rootSectionKey
        ? { ...run, type: 'orphan' }
        : { ...run, type: 'section', sectionKey: section.key },
    );
    pendingKeys = [];
  }

  for (const element of ZSchemaUtils.orderedSectionElements(section)) {
    if (!isShown(element)) continue;
    if (element.elementType === 'column') {
      pendingKeys.push(element.key);
    } else {
      closeRun();
      groups.push(...gatherElementsFromSection(element, isShown, [...before, ...groups]));
    }
  }
  closeRun();
  return groups;
}
