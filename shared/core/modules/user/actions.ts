import { createAction } from '@reduxjs/toolkit';
import type { CurrentUser, UserOnboardingState } from '../../domain/user';
import type { UserAuth, Users } from './types';

/**
 * disconnectUserCommand and userDisconnectedFromFirebase have different types, so dispatching the
 * first doesn't by itself reach what listens for the second. Creators without a type parameter
 * take no payload.
 */
export const UserActions = {
  blockUser: createAction<{ userId: string }>('@user/BLOCK_USER'),
  acknowledgeIntroductionSlidesDone: createAction('@user/ACKNOWLEDGE_INTRODUCTION_SLIDES_DONE'),
  acknowledgePoolOnboarding: createAction('@user/ACKNOWLEDGE_POOL_ONBOARDING'),
  acknowledgeConversationOnboarding: createAction('@user/ACKNOWLEDGE_CONVERSATION_ONBOARDING'),
  userConnectedToFirebase: createAction<{ userAuth: UserAuth }>('@user/USER_CONNECTED_TO_FIREBASE'),
  /** Every slice that holds something of the user's goes back to its initial state. */
  userDisconnectedFromFirebase: createAction('@user/USER_DISCONNECTED_FROM_FIREBASE'),
  disconnectUserCommand: createAction('@user/DISCONNECT_USER_COMMAND'),
  refreshAuth: createAction('@user/REFRESH_AUTH'),
  acknowledgeHomeEmptyState: createAction('@user/ACKNOWLEDGE_HOME_EMPTY_STATE'),
  workspaceCreated: createAction('@user/WORKSPACE_CREATED'),
  /** Takes a user id. */
  loadUser: createAction<string>('@user/LOAD_USER'),
};

/**
 * setCurrentUserOnboardingState carries a complete state or null, updateCurrentUserOnboardingState
 * just the fields to change. The pool actions name their poolId, so that reducers can tell one
 * pool's users and loading flag from another's.
 */
export const UserStateActions = {
  addBlockedUsers: createAction<{ userIds: readonly string[] }>('@user/state/ADD_BLOCKED_USERS'),
  loggedUserReceived: createAction<CurrentUser>('@user/state/LOGGED_USER_RECEIVED'),
  /** Null when the user has no onboarding document. */
  setCurrentUserOnboardingState: createAction<UserOnboardingState | null>(
    '@user/state/SET_CURRENT_USER_ONBOARDING_STATE',
  ),
  updateCurrentUserOnboardingState: createAction<Partial<UserOnboardingState>>(
    '@user/state/UPDATE_CURRENT_USER_ONBOARDING_STATE',
  ),
  setLoadingPoolUsers: createAction<{ poolId: string; isLoading: boolean }>('@user/state/SET_LOADING_POOL_USERS'),
  poolUsersUpdated: createAction<{ poolId: string; users: Users }>('@user/state/POOL_USERS_UPDATED'),
  addUnknownUsers: createAction<Users>('@user/state/ADD_UNKNOWN_USERS'),
  strangerAnswered: createAction<{ userId: string }>('@user/state/STRANGER_ANSWERED'),
  setMayShowHomeEmptyState: createAction<boolean>('@user/state/SET_MAY_SHOW_HOME_EMPTY_STATE'),
};
