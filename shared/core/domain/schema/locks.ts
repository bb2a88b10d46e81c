import { isAtLeastPoolAdmin, type UserPoolRole } from '../roles';
import type { SchemaElement, SchemaSection, SchemaTree } from './types';
import { orderedColumns } from './walks';

type SectionReference = { key: string; name: string };

/** A checkbox that locks its section and every section below, in the records where it is checked. */
export type LockingColumn = { columnKey: string; parentSection: SectionReference };

/** What can lock the sections of a schema, worked out once for all records. */
export type SchemaLockLookup = {
  /** The section that holds each element, by the element's key. */
  elementSectionKey: Record<string, string>;
  /** By section key. The locking columns are those of the outermost section first. */
  sections: Record<string, { section: SectionReference; lockingColumns: readonly LockingColumn[] }>;
  isCurrentUserAuthorizedToUnlock: boolean;
};

/** Whether one section of one record is locked. */
export type SectionLockInfo = {
  section: SectionReference;
  lockingColumns: readonly LockingColumn[];
  isLocked: boolean;
  lockedAt?: Date;
  lockedBy?: string;
  /** The outermost of the locked sections around. */
  highestLockedSectionKey?: string;
  recordTitle: string;
  isCurrentUserAuthorizedToUnlock: boolean;
};

export const SECTION_LOCK_INFO_FALLBACK: SectionLockInfo = {
  section: { key: '', name: '' },
  lockingColumns: [],
  isLocked: false,
  recordTitle: '',
  isCurrentUserAuthorizedToUnlock: false,
};

const isLocking = (element: SchemaElement) =>
  element.elementType === 'column' && element.type === 'checkbox' && element.isLockingSection;

export function getLockingColumnsForSection({ key, name, elements }: SchemaSection): LockingColumn[] {
  const parentSection = { key, name };
  return Object.values(elements)
    .filter(isLocking)
    .map((column) => ({ columnKey: column.key, parentSection }));
}

/** The keys of all locking columns. */
export const getLockingColumnsForSchema = (schema: SchemaTree): string[] =>
  orderedColumns(schema.rootSection)
    .filter(isLocking)
    .map(({ key }) => key);

export function computeSchemaLockLookup(rootSection: SchemaSection, role?: UserPoolRole): SchemaLockLookup {
  const lookup: SchemaLockLookup = {
    elementSectionKey: {},
    sections: {},
    isCurrentUserAuthorizedToUnlock: isAtLeastPoolAdmin(role),
  };
  const walk = (section: SchemaSection, outerLockingColumns: readonly LockingColumn[]) => {
    const { key, name, elements } = section;
    const lockingColumns = [...outerLockingColumns, ...getLockingColumnsForSection(section)];
    lookup.sections[key] = { section: { key, name }, lockingColumns };
    for (const element of Object.values(elements)) {
      lookup.elementSectionKey[element.key] = key;
      if (element.elementType === 'section') walk(element, lockingColumns);
    }
  };
  walk(rootSection, []);
  return lookup;
}
