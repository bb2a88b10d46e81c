/** What a user is in a pool. */
export const UserPoolRole = {
  OUTSIDER: 'outsider',
  EXTERNAL: 'external',
  STANDARD: 'standard',
  ADMIN: 'administrator',
  OWNER: 'owner',
} as const;
export type UserPoolRole = (typeof UserPoolRole)[keyof typeof UserPoolRole];

/** From a role to its rank, and back. */
export enum UserRoleRank {
  outsider,
  external,
  standard,
  administrator,
  owner,
}

/** By pool id. */
type Memberships = Readonly<Record<string, { readonly role?: UserPoolRole }>>;

type Member<Pools = Memberships> = { readonly pools?: Pools };

export const getUserPoolRole = (user?: Member, poolId?: string): UserPoolRole =>
  (poolId && user?.pools?.[poolId]?.role) || UserPoolRole.OUTSIDER;

/** The user's pools, once they are known. */
export const canDetermineCurrentPool = <Pools>(user?: Member<Pools>): Pools | undefined => user?.pools;

/** "At least", despite its name. */
export const isRoleHigher = (
  role: UserPoolRole = UserPoolRole.OUTSIDER,
  other: UserPoolRole = UserPoolRole.STANDARD,
): boolean => UserRoleRank[role] >= UserRoleRank[other];

export const isRoleStrictlyHigher = (
  role: UserPoolRole = UserPoolRole.OUTSIDER,
  other: UserPoolRole = UserPoolRole.OUTSIDER,
): boolean => UserRoleRank[role] > UserRoleRank[other];

export const isPoolOwner = (role?: UserPoolRole): boolean => isRoleHigher(role, UserPoolRole.OWNER);
export const isAtLeastPoolAdmin = (role?: UserPoolRole): boolean => isRoleHigher(role, UserPoolRole.ADMIN);
export const isAtLeastPoolStandard = (role?: UserPoolRole): boolean => isRoleHigher(role, UserPoolRole.STANDARD);
