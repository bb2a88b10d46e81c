import type { UserPoolRole } from '../roles';
import {
  computeSchemaLockLookup,
  getLockingColumnsForSchema,
  type SchemaLockLookup,
  SECTION_LOCK_INFO_FALLBACK,
  type SectionLockInfo,
} from '../schema/locks';
import type { SchemaSection, SchemaTree } from '../schema/types';
import { getTitle } from './properties';
import type { ModularRecordProperties } from './types';

/** The state of the section with that key, or of the one that holds the element with that key. */
export function getSectionLockInfoWithSchemaLockLookup(
  { sections, elementSectionKey, isCurrentUserAuthorizedToUnlock }: SchemaLockLookup,
  properties: ModularRecordProperties,
  key: string,
): SectionLockInfo {
  const entry = sections[key] ?? sections[elementSectionKey[key] ?? ''];
  if (!entry) return SECTION_LOCK_INFO_FALLBACK;

  // From the outermost to the innermost.
  const locks = entry.lockingColumns.filter(({ columnKey }) => properties[columnKey]?.value === true);
  const innermost = locks.at(-1);
  const lock = innermost && properties[innermost.columnKey];
  return {
    ...entry,
    isLocked: lock !== undefined,
    lockedAt: lock?.updatedAt,
    lockedBy: lock?.updatedBy,
    highestLockedSectionKey: locks[0]?.parentSection.key,
    recordTitle: getTitle(properties),
    isCurrentUserAuthorizedToUnlock,
  };
}

export const getSectionLockInfo = (
  rootSection: SchemaSection,
  properties: ModularRecordProperties,
  key: string,
  role?: UserPoolRole,
) => getSectionLockInfoWithSchemaLockLookup(computeSchemaLockLookup(rootSection, role), properties, key);

/** Whether one of the boxes is checked. Of a schema, those that lock a section count. */
export function hasAtLeastOneLockedColumn(
  properties: ModularRecordProperties,
  columns?: readonly string[] | SchemaTree,
): boolean {
  if (!columns) return false;
  const keys = 'rootSection' in columns ? getLockingColumnsForSchema(columns) : columns;
  return keys.some((key) => properties[key]?.value === true);
}
