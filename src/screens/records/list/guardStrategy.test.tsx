/*
 * Checks which guard a press on a card's checkbox leads to, for plain and locking boxes, in open
 * and locked sections. The cases share one section, roof, and differ in what has locked it.
 */
import { SECTION_LOCK_INFO_FALLBACK } from 'shared/core/domain/schema';
import { type CheckboxColumn, getStrategy } from './guardStrategy';

/**
 * Only the fields that matter here, hence the cast.
 */
const column = { key: 'done', name: 'Done', type: 'checkbox' } as CheckboxColumn;
const locking: CheckboxColumn = { ...column, isLockingSection: true };
const inSection = { ...SECTION_LOCK_INFO_FALLBACK, section: { key: 'roof', name: 'Roof' } };
/**
 * A lock that comes from the given section: roof is the box's own, any other key stands for one
 * further out.
 */
const lockedFrom = (highestLockedSectionKey: string, isCurrentUserAuthorizedToUnlock = true) => ({
  ...inSection,
  isLocked: true,
  highestLockedSectionKey,
  isCurrentUserAuthorizedToUnlock,
});

// For a locking box, roof equals its section's key, so it counts as the one that locked it and may
// be unchecked. With root the keys differ, and the press is refused.
test.each([
  ['an open one', column, inSection, false, 'checkConfirmation'],
  ['a checked one', column, inSection, true, 'uncheckConfirmation'],
  ['one in a section that another box has locked', column, lockedFrom('roof'), false, 'cantCheckParentLocked'],
  ['the same, checked', column, lockedFrom('roof'), true, 'cantUncheckParentLocked'],
  ['one that locks', locking, inSection, false, 'lockConfirmation'],
  ['one that has locked', locking, lockedFrom('roof'), true, 'unlockConfirmation'],
  ['the same, for somebody who may not unlock', locking, lockedFrom('roof', false), true, 'cantUnlockNotAllowed'],
  ['one that has locked, in a locked record', locking, lockedFrom('root'), true, 'cantUncheckParentLocked'],
])('a press on %s', (_, pressed, lockInfo, isChecked, expected) => {
  expect(getStrategy(pressed, lockInfo, isChecked)).toBe(expected);
});
