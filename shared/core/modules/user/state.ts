/*
 * Keeps what is known of the signed-in user and of the people around them. The cases change an
 * Immer draft in place, except the sign-out, which returns a fresh state and so drops everything
 * gathered since the sign-in.
 */
import { createReducer } from '@reduxjs/toolkit';
import type { UserOnboardingState } from '../../domain/user';
import { UserActions, UserStateActions } from './actions';
import type { UserState } from './types';

/**
 * authState is 'loading' until the first word about the sign-in; a later sign-out leads to
 * 'signedOut' and not back here.
 */
const initialState: UserState = {
  authState: 'loading',
  users: {},
  poolUsers: {},
  isLoadingPoolUsers: false,
  blockedUserIds: {},
  mayShowHomeEmptyState: false,
};

const nothingToShow: UserOnboardingState = {
  shouldShowConversationOnboardingButton: false,
  shouldShowPoolOnboarding: false,
};

export const userReducers = createReducer(initialState, (builder) => {
  builder
    .addCase(UserActions.userConnectedToFirebase, (state, { payload }) => {
      state.authState = 'signedIn';
      state.userAuth = payload.userAuth;
    })
    .addCase(UserActions.userDisconnectedFromFirebase, () => ({ ...initialState, authState: 'signedOut' }))
    .addCase(UserStateActions.addBlockedUsers, (state, { payload }) => {
      for (const userId of payload.userIds) state.blockedUserIds[userId] = true;
    })
    .addCase(UserStateActions.loggedUserReceived, (state, { payload }) => {
      state.currentUser = payload;
    })
    .addCase(UserStateActions.setCurrentUserOnboardingState, (state, { payload }) => {
      // null means that the back end knows nothing: nothing is shown then, and fetched is false.
      state.onboarding = { fetched: payload !== null, state: payload ?? nothingToShow };
    })
    .addCase(UserStateActions.updateCurrentUserOnboardingState, (state, { payload }) => {
      // A change made before the back end has answered leaves fetched false.
      const { fetched, state: known } = state.onboarding ?? { fetched: false, state: nothingToShow };
      state.onboarding = { fetched, state: { ...known, ...payload } };
    })
    .addCase(UserStateActions.setLoadingPoolUsers, (state, { payload }) => {
      state.isLoadingPoolUsers = payload.isLoading;
    })
    .addCase(UserStateActions.poolUsersUpdated, (state, { payload }) => {
      // The pool's map is replaced but the common one is added to: whoever has left the pool is
      // gone from its list and still has a name.
      state.poolUsers[payload.poolId] = payload.users;
      Object.assign(state.users, payload.users);
    })
    .addCase(UserStateActions.addUnknownUsers, (state, { payload }) => {
      Object.assign(state.users, payload);
    })
    // Asked for again, somebody unknown stays so: their name would come and go.
    .addCase(UserActions.loadUser, (state, { payload: userId }) => {
      state.strangers ??= {};
      state.strangers[userId] ??= 'coming';
    })
    .addCase(UserStateActions.strangerAnswered, (state, { payload: { userId } }) => {
      state.strangers ??= {};
      // The ??= of loadUser leaves this value alone, so a further request does not bring back
      // 'coming'.
      state.strangers[userId] = 'unknown';
    })
    .addCase(UserStateActions.setMayShowHomeEmptyState, (state, { payload }) => {
      state.mayShowHomeEmptyState = payload;
    });
});
