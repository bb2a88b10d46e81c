/*
 * Counts sessions, invitations and sent messages, and stores the counts across restarts. Signing
 * out returns to the initial state, counted user included, so whoever signs in next starts from
 * zero.
 */
import { createReducer } from '@reduxjs/toolkit';
import { persistReducer } from '../../runtime/persistence';
import { updateSentMessagesCount } from '../message/actions';
import { UserActions } from '../user/actions';
import { PermissionRequestStrategyStateActions } from './actions';
import type { PermissionRequestStrategyState } from './types';

export const PERMISSION_REQUEST_STRATEGY_STORAGE_KEY = 'permissionRequestStrategy';

const initialState: PermissionRequestStrategyState = {
  numberOfSessions: 0,
  numberOfSentInvites: 0,
  numberOfSentMessages: 0,
};

/**
 * currentSessionUserId is missing from the whitelist for a reason: restored in a new process, it
 * would make countSessionSaga return before counting.
 */
export const permissionRequestStrategyReducers = persistReducer(
  {
    key: PERMISSION_REQUEST_STRATEGY_STORAGE_KEY,
    version: 0,
    whitelist: ['numberOfSessions', 'numberOfSentInvites', 'numberOfSentMessages'],
  },
  createReducer(initialState, (builder) => {
    builder
      .addCase(PermissionRequestStrategyStateActions.setCurrentSessionUserId, (state, { payload }) => {
        state.currentSessionUserId = payload;
      })
      .addCase(PermissionRequestStrategyStateActions.incrementNumberOfSessions, (state) => {
        state.numberOfSessions += 1;
      })
      .addCase(PermissionRequestStrategyStateActions.incrementNumberOfSentInvites, (state) => {
        state.numberOfSentInvites += 1;
      })
      .addCase(updateSentMessagesCount, (state) => {
        // Counted on the message action itself, so the saga that listens to it has nothing to
        // increment, unlike the one for invitations.
        state.numberOfSentMessages += 1;
      })
      .addCase(UserActions.userDisconnectedFromFirebase, () => initialState);
  }),
);
