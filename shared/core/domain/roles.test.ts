/*
 * Tests that a missing pool, role or pool id makes a user an outsider, and how ranks compare.
 */
import { getUserPoolRole, isAtLeastPoolAdmin, isRoleHigher, isRoleStrictlyHigher, type UserPoolRole } from './roles';

test.each([
  ['p', 'owner'],
  ['unset', 'outsider'],
  ['other', 'outsider'],
  [undefined, 'outsider'],
])('the role in the pool %s', (poolId, expected) => {
  expect(getUserPoolRole({ pools: { p: { role: 'owner' }, unset: {} } }, poolId)).toBe(expected);
});

// "emperor" has no rank, and comparing undefined with a number is false, so unknown roles are
// refused.
test.each<[unknown, boolean]>([
  ['owner', true],
  ['administrator', true],
  ['standard', false],
  ['emperor', false],
  [undefined, false],
])('%s is at least an administrator: %s', (role, expected) => {
  expect(isAtLeastPoolAdmin(role as UserPoolRole | undefined)).toBe(expected);
});

test('nobody is an outsider, who is below everybody else', () => {
  // Without arguments the first compares outsider with standard, the second outsider with itself.
  expect([isRoleHigher(), isRoleStrictlyHigher(), isRoleHigher('external', 'external')]).toEqual([false, false, true]);
});
