/*
 * Reads the app's part of the store. Stored objects, such as the network state, are handed out as
 * they are and stay the same until a reducer replaces them. The address for exports also depends
 * on the signed-in user, hence the wider state it takes.
 */
import { selectCurrentUserAuth } from '../user/selectors';
import type { UserSlice } from '../user/types';
import type { AppSlice } from './types';

export const selectNavigationSwitch = ({ app }: AppSlice) => app.navigationSwitch;
export const selectInviteState = ({ app }: AppSlice) => app.inviteState;
export const selectIsActive = ({ app }: AppSlice) => app.isActive;
export const selectNetwork = ({ app }: AppSlice) => app.network;
export const selectIsInternetReachable = ({ app }: AppSlice) => app.network.isInternetReachable;
export const selectIsHandlingDeepLink = ({ app }: AppSlice) => app.isHandlingDeepLink;
export const selectUtmParams = ({ app }: AppSlice) => app.utmParams;
export const selectDynamicLinkForDebug = ({ app }: AppSlice) => app.dynamicLinkForDebug;
/**
 * Absent at first and again after a sign-out, which counts as no.
 */
export const selectShouldShowConversationOnboarding = ({ app }: AppSlice) => app.showConversationOnboarding === true;

/** Where to send an export: the address entered last, else that of the account, else none. */
export const selectSavedExportEmail = (state: AppSlice & UserSlice) =>
  state.app.extractEmail || selectCurrentUserAuth(state)?.email || '';
