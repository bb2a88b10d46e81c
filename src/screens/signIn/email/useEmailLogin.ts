/*
 * Takes an email address to the way of signing in that fits it: the provider's page, a mail for a
 * new password, or the password screen. login guards and reports, signIn looks the address up and
 * chooses. Leaving the screen during the lookup ends the attempt without a message.
 */
import { identity } from 'platform/identity';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { useFetchSSOProvider } from 'shared/components/auth';
import { Api } from 'shared/core/backend/api';
import { LoginActions } from 'shared/core/modules/login';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import { validateEmail } from 'shared/core/runtime/helpers';
import { useIsInFront, useNavigationService } from 'src/navigation';
import { describeAuthError, getOwnMessage } from '../authErrors';

/** Enough for the owner to know it again. Nothing for what is no address. */
function maskEmail(email: string): string | undefined {
  // The name anna becomes ******na, followed by the full domain. Without an @, domain is undefined
  // and there is no hint.
  const [name, domain] = email.split('@');
  return name && domain ? `******${name.slice(-2)}@${domain}` : undefined;
}

/** For an account without a password: its owner chooses one on the page that the mail leads to. */
export function useResetPassword(): (email: string) => Promise<void> {
  const navigation = useNavigationService();
  const isInFront = useIsInFront();
  return async (email) => {
    await identity.sendPasswordResetMail(email);
    // Declared only after the mail went out: if sending throws, neither this nor the navigation
    // happens.
    await Api.declarePasswordResetted(email);
    if (isInFront()) navigation.navigate('ForgotPasswordEmailSent', { email, mode: 'forced' });
  };
}

export function useEmailLogin() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const navigation = useNavigationService();
  const isInFront = useIsInFront();
  const fetchAuthenticationFlow = useFetchSSOProvider();
  const resetPassword = useResetPassword();
  const [email, setEmailText] = useState('');
  const [working, setWorking] = useState(false);
  const [error, setError] = useState<string>();
  const disabled = !validateEmail(email);

  const signIn = async () => {
    const hint = maskEmail(email);
    // Kept before the lookup, so the hint is set even when the attempt fails later.
    if (hint) dispatch(LoginActions.tryLoginHint({ hint, method: 'email' }));
    const { user, provider, linked } = await fetchAuthenticationFlow(email);
    if (!isInFront()) return;
    const needsNewPassword = user ? user.shouldResetPassword : false;
    // A provider is used for a linked account or for an address without one. An account that
    // exists but isn't linked goes on to its password, or to a new one if it needs that.
    if (provider && (linked || !user)) {
      const { id, offlineAccess } = provider;
      await identity.signInWithOpenIdConnect(id, { loginHint: email, offlineAccess });
    } else if (needsNewPassword) {
      await resetPassword(email);
    } else {
      navigation.navigate('EnterPassword', { email, exists: Boolean(user) });
    }
  };

  const login = useEnsureOnline(async () => {
    // The return key can fire again before the veil appears, so a second run stops here.
    if (working || disabled) return;
    setWorking(true);
    setError(undefined);
    try {
      await signIn();
    } catch (failure) {
      console.error('error on login', getOwnMessage(t, failure));
      setError(describeAuthError(t, failure));
    }
    // Reached after success and failure alike, since the catch doesn't return. Coming back from
    // the password screen finds the form usable.
    setWorking(false);
  }, []);

  const setEmail = (text: string) => {
    setEmailText(text);
    setError(undefined);
  };
  return { email, setEmail, disabled, login, working, error };
}
