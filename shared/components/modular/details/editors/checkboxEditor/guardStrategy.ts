/** What a press on a checkbox leads to: a question, or the reason why it can't be done. */
export type CheckboxGuardStrategy =
  | 'checkConfirmation'
  | 'uncheckConfirmation'
  | 'lockConfirmation'
  | 'unlockConfirmation'
  | 'cantLockParentLocked'
  | 'cantUnlockNotAllowed'
  | 'cantUnlockParentLocked'
  // These two are for lists of records, where a checkbox shows without its section.
  | 'cantCheckParentLocked'
  | 'cantUncheckParentLocked';

/** `highestLockedSectionKey` is that of the outermost locked section around the checkbox, `sectionKey` that of its own. */
export function getAppropriateCheckboxGuardStrategy(
  isLockingSection: boolean,
  isChecked: boolean,
  isCurrentUserAuthorizedToUnlock: boolean,
  highestLockedSectionKey: string | undefined,
  sectionKey: string,
): CheckboxGuardStrategy {
  if (!isLockingSection) return isChecked ? 'uncheckConfirmation' : 'checkConfirmation';
  const isLockedFromOutside = Boolean(highestLockedSectionKey) && highestLockedSectionKey !== sectionKey;
  if (!isChecked) return isLockedFromOutside ? 'cantLockParentLocked' : 'lockConfirmation';
  if (!isCurrentUserAuthorizedToUnlock) return 'cantUnlockNotAllowed';
  return isLockedFromOutside ? 'cantUnlockParentLocked' : 'unlockConfirmation';
}
