/*
 * Signs in with a password, or creates the account when the address has none yet. The route says
 * which, but a failed creation can correct it. Both actions share one busy flag, so neither starts
 * while the other runs, and both report failures through fail.
 */
import { identity } from 'platform/identity';
import type { IdentityErrorCode } from 'platform/identity/contract';
import { IdentityError } from 'platform/identity/identityError';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import { trackEvent } from 'shared/core/runtime/analytics';
import { useIsInFront, useNavigationService, useRouteService } from 'src/navigation';

export type EnterPasswordParams = {
  email: string;
  /** Whether the address has an account. Otherwise one is created. */
  exists: boolean;
};

/**
 * Translation keys for the codes a person can act on. Any other code ends as internalError.
 */
const messages: Partial<Record<IdentityErrorCode, string>> = {
  'weak-password': 'weakPassword',
  'invalid-credentials': 'wrongPassword',
  'too-many-requests': 'tooManyRequests',
};

function findMessage(error: unknown): string {
  // False for a foreign error, undefined for a code without an entry. Both go on to the log.
  const message = error instanceof IdentityError && messages[error.code];
  if (message) return message;
  console.warn('The password step failed', error instanceof Error ? error.message : error);
  return 'internalError';
}

export function usePassword() {
  const { t } = useTranslation();
  const navigation = useNavigationService();
  const isInFront = useIsInFront();
  const routeService = useRouteService<EnterPasswordParams>();
  const email = routeService.getParam('email', '');
  // The param only gives the first value. createAccount may change it later.
  const [exists, setExists] = useState(() => routeService.getParam('exists', false));
  const [password, setPasswordText] = useState('');
  const [error, setError] = useState<string>();
  const [isBusy, setBusy] = useState(false);

  const createAccount = async () => {
    try {
      await identity.createAccountWithEmail(email, password);
    } catch (failure) {
      // Every other failure goes on to submit, which shows it.
      if (!(failure instanceof IdentityError) || failure.code !== 'email-taken') throw failure;
      // Most likely by an earlier try, whose answer got lost.
      setExists(true);
      // The same password is tried at once. If it's wrong, the person sees wrongPassword and the
      // next submit signs in directly.
      await identity.signInWithEmail(email, password);
    }
  };

  const fail = (failure: unknown) => {
    setError(t(findMessage(failure)));
    setBusy(false);
  };

  const submit = useEnsureOnline(async () => {
    if (!password || isBusy) return;
    setBusy(true);
    try {
      if (exists) await identity.signInWithEmail(email, password);
      else await createAccount();
    } catch (failure) {
      // exists is still the value from the render that began this submit. A wrong password after a
      // taken address therefore counts as a failed sign-up.
      trackEvent({ eventName: exists ? 'User Sign In Failure' : 'User Sign Up Failure' });
      fail(failure);
      return;
    }
    // Still busy: the app is about to replace this screen.
    if (exists) trackEvent({ eventName: 'User Sign In Success' });
  }, []);

  const sendResetMail = useEnsureOnline(async () => {
    if (isBusy) return;
    setBusy(true);
    try {
      await identity.sendPasswordResetMail(email);
    } catch (failure) {
      fail(failure);
      return;
    }
    // Unlike submit, this leaves the screen in place behind the next one, so it must be usable on
    // return.
    setBusy(false);
    if (isInFront()) navigation.navigate('ForgotPasswordEmailSent', { email, mode: 'user' });
  }, []);

  const setPassword = (text: string) => {
    setPasswordText(text);
    setError(undefined);
  };
  return { email, exists, password, setPassword, error, isBusy, submit, sendResetMail };
}
