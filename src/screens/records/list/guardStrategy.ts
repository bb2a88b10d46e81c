import { type CheckboxGuardStrategy, getAppropriateCheckboxGuardStrategy } from 'shared/components/modular/details';
import type { SchemaColumn, SectionLockInfo } from 'shared/core/domain/schema';

export type CheckboxColumn = SchemaColumn<'checkbox'>;

/** What a press on the checkbox of a card leads to. */
export function getStrategy(
  { isLockingSection = false }: CheckboxColumn,
  { isLocked, highestLockedSectionKey, section, isCurrentUserAuthorizedToUnlock }: SectionLockInfo,
  isChecked: boolean,
): CheckboxGuardStrategy {
  // What has locked the section from inside is the one box that can be unchecked in it.
  const hasLockedIt = isLockingSection && highestLockedSectionKey === section.key;
  if (isLocked && !hasLockedIt) return isChecked ? 'cantUncheckParentLocked' : 'cantCheckParentLocked';
  return getAppropriateCheckboxGuardStrategy(
    isLockingSection,
    isChecked,
    isCurrentUserAuthorizedToUnlock,
    highestLockedSectionKey,
    section.key,
  );
}
