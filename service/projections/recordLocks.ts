import type { RawProperties, Stored } from 'shared/core/backend/raw';
import type { Column, Section } from '../makers/schemaElements';

/** Where a column stands among the checkboxes that can lock it. */
export type ColumnPlace = {
  readonly column: Column;
  readonly sectionKey: string;
  /** The keys of the checkboxes that lock the column's own section. */
  readonly ownLocks: readonly string[];
  /** Of those that lock a section around it. */
  readonly outerLocks: readonly string[];
};

export const isLock = ({ definition }: Column): boolean =>
  definition.type === 'checkbox' && definition.isLockingSection === true;

/** All columns of a schema, by key, in the order of the screen. */
export function placesOf(section: Section, outerLocks: readonly string[] = []): Map<string, ColumnPlace> {
  const elements = Object.values(section.elements).sort((a, b) => a.index - b.index);
  const ownLocks = elements.flatMap((element) =>
    element.elementType === 'column' && isLock(element) ? [element.key] : [],
  );
  return new Map(
    elements.flatMap((element): [string, ColumnPlace][] =>
      element.elementType === 'column'
        ? [[element.key, { column: element, sectionKey: section.key, ownLocks, outerLocks }]]
        : [...placesOf(element, [...outerLocks, ...ownLocks])],
    ),
  );
}

const isChecked = (properties: Stored<RawProperties>) => (key: string) => properties[key]?.value === true;

export const isLocked = ({ ownLocks, outerLocks }: ColumnPlace, properties: Stored<RawProperties>): boolean =>
  [...ownLocks, ...outerLocks].some(isChecked(properties));

/** Whether this very checkbox is what has to be unchecked first. */
export const isOutermostLock = ({ outerLocks }: ColumnPlace, properties: Stored<RawProperties>): boolean =>
  !outerLocks.some(isChecked(properties));

export const hasLock = (places: ReadonlyMap<string, ColumnPlace>, properties: Stored<RawProperties>): boolean =>
  [...places.values()].some(({ column }) => isLock(column) && isChecked(properties)(column.key));
