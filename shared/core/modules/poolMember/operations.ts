/*
 * Builds the two offline operations that give a pool member a role and take one away. In both,
 * `expected` edits the local copy of the member, while `mutate` sends the same change to the back
 * end, with the member's id split into pool and user by `toCall`.
 */
import { Api } from '../../backend/api';
import { type PoolMember, type RoleId, roleIdsToGrade } from '../../domain/pool';
import { EditOneOperationBuilder } from '../../offline/builders';
import { PoolMemberIdHelper } from './poolMemberId';

type RoleChange = { id: string; value: RoleId };

function toCall({ id, value }: RoleChange) {
  const { poolId, userId } = PoolMemberIdHelper.split(id);
  return { poolId, memberId: userId, roleId: value };
}

/**
 * 'room' is added to the roles there are, while another role takes their place, and 'std' brings
 * 'room' along: ['std'] with 'room' gives ['std', 'room'].
 */
function addRole(roles: readonly RoleId[], roleId: RoleId): readonly RoleId[] {
  if (roleId === 'room') return [...roles, roleId];
  return roleId === 'std' ? ['std', 'room'] : [roleId];
}

export const assignRoleOperation = EditOneOperationBuilder.create<PoolMember>()
  .payload<RoleChange>()
  .expected((member, { value }) => {
    member.roles = addRole(member.roles ?? [], value);
    member.grade = roleIdsToGrade(member.roles);
  })
  .mutate((change) => Api.assignRole(toCall(change)));

/** What the remaining roles amount to is for the back end to say. */
export const unassignRoleOperation = EditOneOperationBuilder.create<PoolMember>()
  .payload<RoleChange>()
  .expected((member, { value }) => {
    member.roles = member.roles?.filter((roleId) => roleId !== value);
  })
  .mutate((change) => Api.unassignRole(toCall(change)));
