import type { PoolMember } from '../../domain/pool';

export type PoolMemberState = { poolMembers: Readonly<Record<string, PoolMember>> };

/** The part of the store's state that this domain's selectors read. */
export type PoolMemberSlice = { poolMember: PoolMemberState };
