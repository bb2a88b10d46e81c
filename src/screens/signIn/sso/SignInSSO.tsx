import { useIsFocused } from '@react-navigation/native';
import { identity } from 'platform/identity';
import { IdentityError } from 'platform/identity/identityError';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { AuthScreenContent, AuthScreenTitle, getSupportedAuthencationFlow } from 'shared/components/auth';
import { ZelforLogo } from 'shared/components/zelforLogo';
import { selectInviteState } from 'shared/core/modules/app';
import { MemoryStateActions } from 'shared/core/modules/memory';
import { Button, DefaultLayoutHeader } from 'shared/uiKit';
import { useNavigationService } from 'src/navigation';
import { createAuthScreen } from 'src/navigation/createAuthScreen';
import { describeAuthError, getOwnMessage } from '../authErrors';
import { CguLinks, SignInError, useSigninTitleForInvitation } from '../pieces';

/** A hosted service may keep them to itself. Who has no password then came by phone. */
async function findSignInMethods(email: string): Promise<readonly string[]> {
  const methods = await identity.getSignInMethods(email);
  if (methods.length > 0) return methods;
  const { user } = await getSupportedAuthencationFlow(email);
  return user ? [user.shouldResetPassword ? 'phone' : 'password'] : [];
}

/** Leads to the way in which an account signs in that is not linked to the provider yet. Says whether there is one. */
function useUsualSignIn(): (email: string) => Promise<boolean> {
  const navigation = useNavigationService();
  return async (email) => {
    const methods = await findSignInMethods(email);
    if (methods.includes('password')) navigation.navigate('EnterPassword', { email, exists: true });
    else if (methods.includes('phone')) navigation.navigate('SignInPhone');
    else return false;
    return true;
  };
}

/** Who comes back from the usual sign-in has given up the invitation, and this screen leads nowhere without one. */
function useStartWithoutInvitation(isInvited: boolean): void {
  const navigation = useNavigationService();
  const isLost = useIsFocused() && !isInvited;
  useEffect(() => {
    if (isLost) navigation.replace('Welcome');
  }, [isLost, navigation]);
}

function useInvitationSSO() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const signInAsUsual = useUsualSignIn();
  const invitation = useSelector(selectInviteState);
  const provider = 'identityProvider' in invitation ? invitation.identityProvider : undefined;
  useStartWithoutInvitation(provider !== undefined);
  const [error, setError] = useState<string>();
  const [isBusy, setBusy] = useState(false);

  const explain = async (failure: unknown) => {
    if (failure instanceof IdentityError && failure.code === 'account-exists-with-other-method' && failure.email) {
      // An earlier "not now" was about another question: this person wants to join.
      dispatch(MemoryStateActions.resetSSOElevationSkipped());
      if (await signInAsUsual(failure.email)) return;
    }
    setError(describeAuthError(t, failure, provider?.name || 'SSO'));
  };

  const signIn = async () => {
    if (!provider) return;
    setBusy(true);
    try {
      await identity.signInWithOpenIdConnect(provider.id, { offlineAccess: provider.offlineAccess });
    } catch (failure) {
      setBusy(false);
      await explain(failure).catch((reason) => console.error('No sign-in methods', getOwnMessage(t, reason)));
    }
    // Still busy after a success: the app is about to replace this screen.
  };
  return { error, isBusy, signIn };
}

export function SignInSSO() {
  const { t } = useTranslation();
  const title = useSigninTitleForInvitation();
  const { error, isBusy, signIn } = useInvitationSSO();
  return (
    <AuthScreenContent
      footer={
        <>
          <Button text={t(isBusy ? 'sso.signin.connecting' : 'sso.signin.next')} disabled={isBusy} onPress={signIn} />
          <CguLinks />
        </>
      }
    >
      <AuthScreenTitle>{title ?? ''}</AuthScreenTitle>
      <SignInError>{error}</SignInError>
    </AuthScreenContent>
  );
}

export const SignInSSOScreen = createAuthScreen(SignInSSO, {
  NavigationOptions: { header: () => <DefaultLayoutHeader noDivider headerLeft={<ZelforLogo height={32} />} /> },
});
