import type { Pool } from '../../domain/pool';

export const PoolRoleType = { AT_LEAST_STANDARD: 'internal', EXTERNAL: 'external' } as const;
export type PoolRoleType = (typeof PoolRoleType)[keyof typeof PoolRoleType];

/** A pool the user can switch to. With another role type it's another location. */
export type PoolLocation = { readonly poolId: string; readonly roleType: PoolRoleType };

export const isSameLocation = (one: PoolLocation, other?: PoolLocation): boolean =>
  one.poolId === other?.poolId && one.roleType === other.roleType;

export type PoolState = {
  /** Where to start once the locations are known. */
  startPoolId?: string;
  currentLocation?: PoolLocation;
  /** In the order in which the user joined. Absent until they are known. */
  locations?: readonly PoolLocation[];
  /** Every pool read so far, by id. */
  pools: Readonly<Record<string, Pool>>;
  /** Number of unread rooms by pool id. */
  unreadPools: Readonly<Record<string, number>>;
  fetchedOnce: boolean;
};

/** The part of the store's state that this domain's selectors read. */
export type PoolSlice = { pool: PoolState };
