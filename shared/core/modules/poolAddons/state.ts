/*
 * Holds the add-ons of one pool at a time: what arrives replaces the earlier ones whole, and a
 * disconnecting user brings back the default with planning off.
 */
import { createReducer } from '@reduxjs/toolkit';
import { UserActions } from '../user/actions';
import { PoolAddonsActions } from './actions';
import type { PoolAddonsState } from './types';

const initialState: PoolAddonsState = { poolAddons: { planning: false } };

export const poolAddonsReducer = createReducer(initialState, (builder) => {
  builder
    .addCase(UserActions.userDisconnectedFromFirebase, () => initialState)
    .addCase(PoolAddonsActions.set, (_state, { payload: { poolAddons = initialState.poolAddons } }) => ({
      poolAddons,
    }));
});
