/*
 * Reads the counters and the counted user, going through selectState so that the slice is named in
 * one place. The user id is undefined until a session has been counted in this process.
 */
import type { PermissionRequestStrategySlice } from './types';

export const selectState = ({ permissionRequestStrategy }: PermissionRequestStrategySlice) => permissionRequestStrategy;
export const selectCurrentSessionUserId = (state: PermissionRequestStrategySlice) =>
  selectState(state).currentSessionUserId;
export const selectNumberOfSession = (state: PermissionRequestStrategySlice) => selectState(state).numberOfSessions;
export const selectNumberOfSentInvites = (state: PermissionRequestStrategySlice) =>
  selectState(state).numberOfSentInvites;
export const selectNumberOfSentMessages = (state: PermissionRequestStrategySlice) =>
  selectState(state).numberOfSentMessages;
