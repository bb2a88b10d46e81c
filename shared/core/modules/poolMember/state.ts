/*
 * Keeps the pool members that the offline bundle sets, merged into the record already there, and
 * returns to the empty initial state when the user is disconnected from Firebase.
 */
import { createReducer } from '@reduxjs/toolkit';
import { UserActions } from '../user/actions';
import { mergeInPlace } from './mergeInPlace';
import { OfflinePoolMemberStateActions } from './offlineBundle';
import type { PoolMemberState } from './types';

const initialState: PoolMemberState = { poolMembers: {} };

export const poolMemberReducers = createReducer(initialState, (builder) => {
  builder
    .addCase(OfflinePoolMemberStateActions.set, ({ poolMembers }, { payload }) => {
      mergeInPlace(poolMembers, payload.aggregates);
    })
    .addCase(UserActions.userDisconnectedFromFirebase, () => initialState);
});
