import { useNavigation } from '@react-navigation/native';
import { useRef } from 'react';
import { useSelector } from 'react-redux';
import { useLeaveInvitation } from 'shared/components/auth';
import { type InviteState, selectInviteState } from 'shared/core/modules/app';
import { selectLastLoginInfos } from 'shared/core/modules/login';
import { selectAuthState } from 'shared/core/modules/user';
import { useAndroidBackHandler, useUpdate } from 'shared/uiKit/hooks';
import { AuthStackNavigator } from './navigators';
import { ScreenStack } from './ScreenStack';
import { useWayToCode } from './useWayToCode';

const routes = [
  'SignInPhone',
  'EnterPassword',
  'SignInEmail',
  'ConfirmationCode',
  'SignInSSO',
  'ForgotPasswordEmailSent',
  'WebView',
] as const;

const isInvited = ({ status }: InviteState) => status === 'valid' || status === 'joined';
const hasIdentityProvider = (invitation: InviteState) =>
  'identityProvider' in invitation && Boolean(invitation.identityProvider);

/**
 * Whoever has just signed in is still here until their data has come. An invitation that turns out not to be for them
 * would put other screens in place of these, and whoever leaves these backwards is signed out.
 */
function useInvitationToSignIn(): InviteState {
  const invitation = useSelector(selectInviteState);
  const isSignedIn = useSelector(selectAuthState) === 'signedIn';
  const atSignIn = useRef(invitation);
  if (!isSignedIn) atSignIn.current = invitation;
  return atSignIn.current;
}

/** The first screen of somebody invited has none to go back to: from there "back" leaves the invitation. */
function useWayOut(invitation: InviteState): void {
  const navigation = useNavigation();
  const leaveInvitation = useLeaveInvitation();
  useAndroidBackHandler(
    leaveInvitation &&
      (() => {
        if (navigation.canGoBack()) return false;
        leaveInvitation();
        return true;
      }),
  );
  // The stack would stay on its screen, which everybody else can leave.
  const hasWelcome = !isInvited(invitation);
  useUpdate(() => {
    if (hasWelcome) navigation.reset({ index: 0, routes: [{ name: 'Welcome' }] } as never);
  }, [hasWelcome]);
}

type Route = 'Welcome' | (typeof routes)[number];

function SignInStack(props: { routes: readonly Route[]; initialRouteName?: Route }) {
  useWayToCode();
  return <ScreenStack navigator={AuthStackNavigator} {...props} />;
}

/** Who was invited goes straight to signing in, the way they did last time. */
export function AuthStack() {
  const invitation = useInvitationToSignIn();
  const lastLogin = useSelector(selectLastLoginInfos);
  useWayOut(invitation);
  if (!isInvited(invitation)) {
    return <SignInStack key="usual" routes={['Welcome', ...routes]} />;
  }
  const usual = lastLogin?.method === 'phone' ? 'SignInPhone' : 'SignInEmail';
  const initialRouteName = hasIdentityProvider(invitation) ? 'SignInSSO' : usual;
  // A stack of its own: the other one wouldn't hear of another first screen.
  return <SignInStack key="invited" routes={routes} initialRouteName={initialRouteName} />;
}
