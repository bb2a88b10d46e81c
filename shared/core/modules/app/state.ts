import { createReducer } from '@reduxjs/toolkit';
import { persistReducer } from '../../runtime/persistence';
import { UserActions } from '../user/actions';
import { AppStateActions, changeAppState, updateExtractEmail, updateInviteState, updateNetworkState } from './actions';
import type { AppState, InviteState } from './types';

const initialState: AppState = {
  isActive: true,
  navigationSwitch: 'loading',
  network: { isInternetReachable: true, networkType: 'non-cellular' },
  inviteState: { status: 'unknown' },
  isHandlingDeepLink: false,
};

const reducer = createReducer(initialState, (builder) => {
  builder
    .addCase(changeAppState, (state, { payload }) => {
      state.isActive = payload;
    })
    .addCase(updateExtractEmail, (state, { payload }) => {
      state.extractEmail = payload;
    })
    .addCase(updateNetworkState, (state, { payload }) => {
      state.network = payload;
    })
    .addCase(updateInviteState, (state, { payload }) => {
      state.inviteState = payload;
    })
    // One that is still good is followed across a sign-out. The welcome is for the one who has joined.
    .addCase(UserActions.userDisconnectedFromFirebase, (state) => {
      if (state.inviteState.status === 'joined') state.inviteState = { status: 'unknown' };
      // The next one's exports must not go to the former one's address.
      state.extractEmail = undefined;
      state.showConversationOnboarding = undefined;
    })
    .addCase(AppStateActions.setIsHandlingDeepLink, (state, { payload }) => {
      state.isHandlingDeepLink = payload.isHandlingDeepLink;
    })
    .addCase(AppStateActions.setNavigationSwitch, (state, { payload }) => {
      state.navigationSwitch = payload;
    })
    .addCase(AppStateActions.setUtmParams, (state, { payload }) => {
      state.utmParams = payload;
    })
    .addCase(AppStateActions.setDynamicLinkForDebug, (state, { payload }) => {
      state.dynamicLinkForDebug = payload;
    })
    .addCase(AppStateActions.showConversationOnboarding, (state, { payload }) => {
      state.showConversationOnboarding = payload;
    });
});

export const INVITATION_KEY = 'invitation';

/** A sign-in may lead out of the app, to a code in a message, and the phone may end the app meanwhile. */
export const appReducers = persistReducer<AppState>(
  {
    key: INVITATION_KEY,
    whitelist: ['inviteState'],
    onRestore: (value) => {
      const invitation = value as InviteState;
      switch (invitation.status) {
        case 'valid':
        case 'joined':
          return invitation;
        // Whoever was asked whether it's for them is asked anew.
        case 'pending_check':
          return { status: 'pending_check', key: invitation.key };
        default:
          return { status: 'unknown' };
      }
    },
  },
  reducer,
);
