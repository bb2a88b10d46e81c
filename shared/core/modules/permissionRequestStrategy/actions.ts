/*
 * Actions for counting the occasions to ask for notifications: the sagas listen to the first
 * group, and the reducer changes its state on the second, which the sagas dispatch.
 */
import { createAction } from '@reduxjs/toolkit';

export const PermissionRequestStrategyActions = {
  numberOfSessionsChanged: createAction('@permissionRequestStrategy/numberOfSessionsChanged'),
  didInvite: createAction('@permissionRequestStrategy/didInvite'),
};

export const PermissionRequestStrategyStateActions = {
  /** Takes a user id. */
  setCurrentSessionUserId: createAction<string>('@permissionRequestStrategy/state/setCurrentSessionUserId'),
  incrementNumberOfSessions: createAction('@permissionRequestStrategy/state/incrementNumberOfSessions'),
  incrementNumberOfSentInvites: createAction('@permissionRequestStrategy/state/incrementNumberOfSentInvites'),
};
