/*
 * Defines the actions about the app as a whole, such as its network state, invitations and
 * navigation. They only carry their payload. Reducers tell them apart by the type string, so no
 * two may share one.
 */
import { createAction } from '@reduxjs/toolkit';
import type { AppNetworkState, InviteState, NavigationSwitch, UtmParams } from './types';

/** True when the app comes to the foreground, false when it leaves. */
export const changeAppState = createAction<boolean>('@app/APP_STATE_CHANGE');
/**
 * The address entered for exports. With an empty one, selectSavedExportEmail falls back to the
 * account's address.
 */
export const updateExtractEmail = createAction<string>('@app/UPDATE_EXTRACT_EMAIL');
/**
 * Has no payload, so it can ask for long polling but not take that back.
 */
export const forceFirestoreLongPolling = createAction('@app/FORCE_FIRESTORE_LONG_POLLING');
export const updateNetworkState = createAction<AppNetworkState>('@app/UPDATE_NETWORK_STATE');
export const updateInviteState = createAction<InviteState>('@app/UPDATE_INVITE_STATE');

export const AppStateActions = {
  setIsHandlingDeepLink: createAction<{ isHandlingDeepLink: boolean }>('@app/SET_IS_HANDLING_DEEP_LINK'),
  setNavigationSwitch: createAction<NavigationSwitch>('@app/SET_NAVIGATION_SWITCH'),
  setUtmParams: createAction<UtmParams>('@app/SET_UTM_PARAMS'),
  setDynamicLinkForDebug: createAction<string>('@app/SET_DYNAMIC_LINK_FOR_DEBUG'),
  showConversationOnboarding: createAction<boolean>('@app/SHOW_CONVERSATION_ONBOARDING'),
};

export const CarouselStateActions = {
  /** Closes every open media carousel. */
  close: createAction('@carousel/state/CLOSE'),
};
