import { useSelector } from 'react-redux';
import { type InviteState, selectInviteState } from 'shared/core/modules/app';
import { selectLastLoginInfos } from 'shared/core/modules/login';
import { AuthStackNavigator } from './navigators';
import { ScreenStack } from './ScreenStack';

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

/** Who was invited goes straight to signing in, the way they did last time. */
export function AuthStack() {
  const invitation = useSelector(selectInviteState);
  const lastLogin = useSelector(selectLastLoginInfos);
  if (!isInvited(invitation)) {
    return <ScreenStack navigator={AuthStackNavigator} routes={['Welcome', ...routes]} />;
  }
  const usual = lastLogin?.method === 'phone' ? 'SignInPhone' : 'SignInEmail';
  const initialRouteName = hasIdentityProvider(invitation) ? 'SignInSSO' : usual;
  return <ScreenStack navigator={AuthStackNavigator} routes={routes} initialRouteName={initialRouteName} />;
}
