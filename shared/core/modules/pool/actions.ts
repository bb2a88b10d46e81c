/*
 * Declares what can be asked of the pool domain and what its reducer stores. `PoolActions` carry
 * requests and news for the sagas, `PoolStateActions` the results for the state: a `switchPool` is
 * followed by a `setPoolLocation`, which the subscriptions to the current pool go by.
 */
import { createAction } from '@reduxjs/toolkit';
import type { Pool } from '../../domain/pool';
import type { UserUnreadPools } from '../../domain/user';
import type { PoolLocation } from './types';

/** Start on this pool as soon as the user's pools are known. Without a pool id, forget that wish. */
export const startOnPool = createAction<{ poolId?: string }>('@pool/START_ON_POOL');
/**
 * Replaces the whole list. Its order counts, since `selectPoolAndColor` picks a pool's colour by
 * its place there.
 */
export const updateLocations = createAction<readonly PoolLocation[]>('@pool/UPDATE_LOCATIONS');
export const setPoolByName = createAction<{ poolName: string }>('@pool/SET_POOL_BY_NAME');
export const setPoolById = createAction<{ poolId: string }>('@pool/SET_POOL_BY_Id');
/**
 * The prefix is part of the action's type, and pool.test.ts compares it literally, so both have to
 * change together.
 */
export const subscribeToPool = createAction<{ poolId: string }>('@stopppingPoint/SUBSCRIBE_TO_POOL');
export const unsubscribeFromPool = createAction<{ poolId: string }>('@stopppingPoint/UNSUBSCRIBE_FROM_POOL');
export const uploadLogo = createAction<{ file: { filename: string; path: string }; poolId: string }>(
  '@pool/UPLOAD_LOGO',
);
export const updateUserUnreadPools = createAction<UserUnreadPools>('@pool/UPDATE_USER_UNREAD_POOLS');
/**
 * Leaves the state as it is while that pool hasn't been read.
 */
export const setLogo = createAction<{ logo: string; poolId: string }>('@pool/SET_LOGO');

export const PoolActions = {
  switchPool: createAction<PoolLocation>('@pool/SWITCH_POOL'),
  receivePools: createAction<{ pools: readonly Pool[] }>('@pool/RECEIVE_POOLS'),
  createPoolFromPool: createAction<{
    name: string;
    poolCreationReason: string;
    companySize: string;
    companyIndustry: string;
    userJob: string;
  }>('@pool/CREATE_POOL_FROM_POOL'),
};

export const PoolStateActions = {
  setPoolLocation: createAction<PoolLocation>('@pool/SET_POOL_LOCATION'),
  setPools: createAction<readonly Pool[]>('@pool/SET_POOLS'),
};
