/*
 * Keeps the settings by pool id and empties them when the user disconnects.
 */
import { createReducer } from '@reduxjs/toolkit';
import { UserActions } from '../user/actions';
import { UserPoolStateActions } from './actions';
import type { UserPoolState } from './types';

const initialState: UserPoolState = {};

export const userPoolReducers = createReducer(initialState, (builder) => {
  builder
    .addCase(UserActions.userDisconnectedFromFirebase, () => initialState)
    .addCase(UserPoolStateActions.setUserPool, (state, { payload }) => {
      // The entry is replaced, not merged, so a delivered {} removes an earlier filter and the
      // selector gives 'all' again.
      state[payload.poolId] = payload.userPool;
    })
    .addCase(UserPoolStateActions.setNotificationFilter, (state, { payload: { poolId, notificationFilter } }) => {
      state[poolId] = { notificationFilter };
    });
});
