/*
 * Checks that selectUserPools joins locations, workspaces and unread counts as the menu needs
 * them.
 */
import type { Pool } from 'shared/core/domain/pool';
import type { PoolLocation, PoolSlice } from 'shared/core/modules/pool';
import { selectUserPools } from './userPools';

jest.mock('platform/storage', () => ({ storage: { getItem: async () => null } }));

const at = (poolId: string): PoolLocation => ({ poolId, roleType: 'internal' });
const makeState = (state: Partial<PoolSlice['pool']>) =>
  ({ pool: { pools: {}, unreadPools: {}, fetchedOnce: true, ...state } }) as PoolSlice;

test('a workspace is listed once it has arrived, in its place', () => {
  const [a, c] = ['a', 'c'].map((id) => ({ id }) as Pool);
  // b has a location but no workspace, so c and a remain, in the order of locations and not of
  // pools. c has no unread entry and gets 0.
  const state = { locations: ['c', 'b', 'a'].map(at), pools: { a, c } as Record<string, Pool>, unreadPools: { a: 2 } };
  expect(selectUserPools(makeState(state))).toEqual([
    { location: at('c'), pool: c, unreadCount: 0 },
    { location: at('a'), pool: a, unreadCount: 2 },
  ]);
  // With no locations in the state, the selector's default gives an empty list.
  expect(selectUserPools(makeState({}))).toEqual([]);
});
