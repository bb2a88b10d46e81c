import { createReducer } from '@reduxjs/toolkit';
import { AppStateActions, changeAppState, updateExtractEmail, updateInviteState, updateNetworkState } from './actions';
import type { AppState } from './types';

const initialState: AppState = {
  isActive: true,
  navigationSwitch: 'loading',
  network: { isInternetReachable: true, networkType: 'non-cellular' },
  inviteState: { status: 'unknown' },
  isHandlingDeepLink: false,
};

/** Signing out changes nothing here: an invitation, say, is followed across it. */
export const appReducers = createReducer(initialState, (builder) => {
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
