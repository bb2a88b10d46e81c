/*
 * Looks up the provider for the signed-in email and lets the person link it or skip the step. A
 * successful link ends in refreshAuth, a skip in a flag in the memory state. Failures stay here as
 * a translated text.
 */
import type { TFunction } from 'i18next';
import { identity } from 'platform/identity';
import { IdentityError } from 'platform/identity/identityError';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { useSSOProvider } from 'shared/components/auth';
import { useAuth } from 'shared/core/modules/actor';
import { MemoryStateActions } from 'shared/core/modules/memory';
import { UserActions } from 'shared/core/modules/user';
import { trackEvent } from 'shared/core/runtime/analytics';
import { getOwnMessage } from '../authErrors';

/**
 * Both codes mean that trying again won't help, so they get their own message instead of the
 * generic one.
 */
const takenCodes: readonly string[] = ['linked-to-other-account', 'email-taken'];

function describeLinkingError(t: TFunction, error: unknown, name: string): string {
  const isTaken = error instanceof IdentityError && takenCodes.includes(error.code);
  if (isTaken) return t('sso.link.error.already-in-use', { name });
  const isLeft = error instanceof IdentityError && error.code === 'cancelled';
  const reason = isLeft ? t('auth.error.firebase.popupClosed') : getOwnMessage(t, error);
  return t('sso.link.error.generic', { name, error: reason });
}

export function useSSOElevation() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const email = useAuth()?.email ?? '';
  const { data } = useSSOProvider(email);
  // A null provider becomes undefined here, so the checks below need only one empty case.
  const provider = data?.provider || undefined;
  const name = provider?.name || 'SSO';
  const [error, setError] = useState<string>();
  const [isBusy, setBusy] = useState(false);

  const link = async () => {
    trackEvent({ eventName: 'SSO Link Account', provider_id: provider?.id });
    // isReady only says that the lookup has answered, perhaps without a provider, so that is
    // checked here too.
    if (!provider || isBusy) return;
    setBusy(true);
    setError(undefined);
    const { id, offlineAccess } = provider;
    try {
      // Where the address is linked already, signing in is enough. Otherwise the provider is added
      // to the current account.
      if (data?.linked) await identity.signInWithOpenIdConnect(id, { loginHint: email, offlineAccess });
      else await identity.linkOpenIdConnect(id, { offlineAccess });
    } catch (failure) {
      setError(describeLinkingError(t, failure, name));
      // Only a failure lifts the veil, and the return keeps refreshAuth from running after it.
      setBusy(false);
      return;
    }
    // Still busy: this screen goes as soon as the new way of signing in is known.
    dispatch(UserActions.refreshAuth());
  };

  const skip = () => {
    trackEvent({ eventName: 'SSO Skip Linking', provider_id: provider?.id });
    dispatch(MemoryStateActions.setSSOElevationSkipped());
  };
  return { provider, name, isReady: data !== undefined, error, isBusy, link, skip };
}
