/*
 * Stores where the user is, where they can go and which pools have been read. Handlers change the
 * draft of `createReducer`, and a disconnected user's state is dropped by returning to the initial
 * one.
 */
import { createReducer } from '@reduxjs/toolkit';
import { UserActions } from '../user/actions';
import { PoolStateActions, setLogo, startOnPool, updateLocations, updateUserUnreadPools } from './actions';
import type { PoolState } from './types';

const initialState: PoolState = { pools: {}, unreadPools: {}, fetchedOnce: false };

export const poolReducers = createReducer(initialState, (builder) => {
  builder
    .addCase(startOnPool, (state, { payload }) => {
      state.startPoolId = payload.poolId;
    })
    .addCase(updateLocations, (state, { payload }) => {
      state.locations = [...payload];
    })
    .addCase(updateUserUnreadPools, (state, { payload }) => {
      state.unreadPools = payload.unreadPools;
    })
    .addCase(setLogo, (state, { payload }) => {
      const pool = state.pools[payload.poolId];
      // A logo for a pool that hasn't been read is dropped.
      if (pool) pool.logoDownloadUrl = payload.logo;
    })
    .addCase(PoolStateActions.setPoolLocation, (state, { payload }) => {
      state.currentLocation = payload;
    })
    .addCase(PoolStateActions.setPools, (state, { payload }) => {
      // Adds to what is held: pools from earlier reads stay, and one with the same id is replaced.
      for (const pool of payload) state.pools[pool.id] = pool;
      // Set for an empty list too.
      state.fetchedOnce = true;
    })
    .addCase(UserActions.userDisconnectedFromFirebase, () => initialState);
});
