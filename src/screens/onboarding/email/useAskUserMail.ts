/*
 * Saves the person's mail address and signs them in anew. The backend takes the address and
 * answers with a token, the token gives a fresh identity, and that identity goes into the store. A
 * failure on the way ends in one error toast and marks the field. The screen binds the returned
 * state and submit.
 */
import type { TFunction } from 'i18next';
import { identity } from 'platform/identity';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { Api } from 'shared/core/backend/api';
import { HttpError } from 'shared/core/backend/errors';
import { untilAnswered } from 'shared/core/backend/untilAnswered';
import { showError } from 'shared/core/modules/alert';
import { isOfflineFailure } from 'shared/core/modules/apiCalls';
import { UserActions } from 'shared/core/modules/user';
import { trackEvent } from 'shared/core/runtime/analytics';

/**
 * Maps error codes to translation keys.
 */
const refusals: Readonly<Record<string, string>> = {
  MailAlreadySetOnAnotherAccount: 'onboarding.emailAlreadyTaken',
  MalformedEmailAddress: 'onboarding.malformedEmail',
};

function describe(t: TFunction, error: unknown) {
  // It says nothing about the address.
  if (isOfflineFailure(error)) return { title: t('offlineDefaultTitle'), message: t('offlineDefaultMessage') };
  // An error that isn't an HttpError, or one whose code isn't listed, makes the left side falsy
  // and ends at emailError.
  return { title: t((error instanceof HttpError && refusals[error.errorCode ?? '']) || 'emailError') };
}

export function useAskUserMail() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const [mail, setMail] = useState('');
  const [hasError, setHasError] = useState(false);
  const [isBusy, setBusy] = useState(false);

  const submit = async () => {
    setHasError(false);
    setBusy(true);
    try {
      const { newAuthToken } = await untilAnswered(() => Api.setOwnMail({ mail }));
      // The present sign-in doesn't know the address and never will.
      const user = await identity.signInWithCustomToken(newAuthToken);
      if (user) {
        // Picks three fields, so whatever else the identity holds stays out of the store.
        const { uid, email, phoneNumber } = user;
        dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid, email, phoneNumber } }));
      }
    } catch (error) {
      dispatch(showError(describe(t, error)));
      setHasError(true);
    }
    // Reached after success and failure alike, since the catch doesn't throw again.
    trackEvent({ eventName: 'Onboarding Entered needed Email', input: mail });
    setBusy(false);
  };
  return { mail, setMail, hasError, isBusy, submit };
}
