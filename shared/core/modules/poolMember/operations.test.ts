/*
 * Checks what assigning or unassigning a role makes of a member's roles and grade, and how a
 * member's id splits into pool and user.
 */
import type { PoolMember, RoleId } from '../../domain/pool';
import { assignRoleOperation, unassignRoleOperation } from './operations';
import { PoolMemberIdHelper } from './poolMemberId';

jest.mock('../../backend/api', () => ({ Api: {} }));

const operations = { assign: assignRoleOperation.getOperation(), unassign: unassignRoleOperation.getOperation() };

// A row holds the roles before, the operation, its role, and the roles and grade expected after.
// Assigning std to an adm gives std and room with the grade standard; unassigning leaves the grade
// at the initial owner.
test.each<[RoleId[] | undefined, keyof typeof operations, RoleId, RoleId[] | undefined, PoolMember['grade']]>([
  [['adm'], 'assign', 'std', ['std', 'room'], 'standard'],
  [undefined, 'assign', 'room', ['room'], 'external'],
  [['std', 'room'], 'assign', 'adm', ['adm'], 'administrator'],
  // What is left amounts to is for the back end to say.
  [['adm'], 'unassign', 'adm', [], 'owner'],
  [undefined, 'unassign', 'adm', undefined, 'owner'],
])('%j, %s %s: %j', (roles, name, value, expected, grade) => {
  const id = PoolMemberIdHelper.create('pool', 'ann');
  const member: PoolMember = {
    id,
    poolId: 'pool',
    userId: 'ann',
    isCurrentMember: true,
    roles,
    grade: 'owner',
    updatedAt: new Date(0),
  };
  // The operation changes the member in place, so the same object is inspected afterwards.
  operations[name].expected({ [id]: member }, { id, value });
  expect([member.roles, member.grade]).toEqual([expected, grade]);
});

// An id without a separator yields an error text as the user instead of throwing, and a third part
// is dropped.
test.each([
  ['pool@ann', 'pool', 'ann'],
  ['pool', 'pool', 'UserId split error'],
  ['pool@ann@more', 'pool', 'ann'],
])('%s belongs to %s and %s', (id, poolId, userId) => {
  expect(PoolMemberIdHelper.split(id)).toEqual({ poolId, userId });
});
