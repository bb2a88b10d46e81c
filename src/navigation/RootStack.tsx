import { type ReactNode, useEffect, useRef } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { useRefreshSSOConnection, useShouldElevateToSSO } from 'shared/components/auth';
import { NetworkBanner } from 'shared/components/networkBanner';
import {
  type AppSlice,
  selectInviteState,
  selectIsHandlingDeepLink,
  selectNavigationSwitch,
} from 'shared/core/modules/app';
import { selectAuthState, selectCurrentUser, type UserSlice } from 'shared/core/modules/user';
import { invalidateStartTimeTracking } from 'shared/core/runtime/startTracking';
import { Preloader } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { AppStack } from './AppStack';
import { AuthStack } from './AuthStack';
import { InvitationInApp } from './InvitationInApp';
import { InvitationOnTheWay } from './InvitationOnTheWay';
import { InvalidInvitationStackNavigator, SSOElevationStackNavigator } from './navigators';
import { OnboardingStack } from './OnboardingStack';
import { ScreenStack } from './ScreenStack';
import { useIsLate } from './useIsLate';

/** What comes before the app itself: how long the app then took to show says nothing about its speed. */
function Detour({ children }: { children: ReactNode }) {
  useEffect(invalidateStartTimeTracking, []);
  return children;
}

/** What is awaited here comes by the network: without one, nobody should wonder why nothing happens. */
function OnTheWay() {
  const { top } = useSafeAreaInsets();
  return (
    <>
      <View style={{ paddingTop: top }}>
        <NetworkBanner />
      </View>
      <Preloader absoluteFill transparent />
    </>
  );
}

/**
 * Who signs in by a link is not known yet when the link has been dealt with. Whoever signs in on a screen stays there
 * meanwhile, but nobody should see the sign-in screens for that moment only.
 */
function useIsSignInDue(isSignedOut: boolean): boolean {
  const isSigningIn = useSelector(selectAuthState) === 'signedIn';
  const isShown = useRef(false);
  isShown.current = isSignedOut && (isShown.current || !isSigningIn);
  return isShown.current;
}

/**
 * Whoever was invited has opened the link, or has signed in and given their name, and joins now. In the app they go on with
 * their work meanwhile.
 */
function selectAwaitsInvitation(state: AppSlice & UserSlice): boolean {
  if (selectNavigationSwitch(state) === 'ok') return false;
  const invitation = selectInviteState(state);
  if (invitation.status === 'pending_check') return !invitation.isAsked;
  return invitation.status === 'valid' && Boolean(selectCurrentUser(state)?.username);
}

/** The one stack that fits where the person stands. What they do there changes their state, and with it the stack. */
export function RootStack() {
  const navigationSwitch = useSelector(selectNavigationSwitch);
  const isHandlingDeepLink = useSelector(selectIsHandlingDeepLink);
  const isSignInDue = useIsSignInDue(navigationSwitch === 'signed-out' && !isHandlingDeepLink);
  const isInvitationLate = useIsLate(useSelector(selectAwaitsInvitation));
  const shouldElevate = useShouldElevateToSSO();
  useRefreshSSOConnection();

  if (shouldElevate) {
    return (
      <Detour>
        <ScreenStack navigator={SSOElevationStackNavigator} routes={['SSOElevation']} />
      </Detour>
    );
  }
  if (isInvitationLate) {
    return (
      <Detour>
        <InvitationOnTheWay />
      </Detour>
    );
  }
  if (navigationSwitch === 'loading') return <OnTheWay />;
  if (isHandlingDeepLink || (navigationSwitch === 'signed-out' && !isSignInDue)) {
    return (
      <Detour>
        <OnTheWay />
      </Detour>
    );
  }
  if (navigationSwitch === 'ok') {
    return (
      <>
        <AppStack />
        <InvitationInApp />
      </>
    );
  }
  switch (navigationSwitch) {
    case 'invalid-invitation':
      return <ScreenStack navigator={InvalidInvitationStackNavigator} routes={['InvalidInvitation']} />;
    case 'signed-out':
      return (
        <Detour>
          <AuthStack />
        </Detour>
      );
    default:
      return (
        <Detour>
          <OnboardingStack step={navigationSwitch} />
        </Detour>
      );
  }
}
