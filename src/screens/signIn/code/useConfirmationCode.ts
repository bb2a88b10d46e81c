import { identity } from 'platform/identity';
import type { IdentityErrorCode } from 'platform/identity/contract';
import { IdentityError } from 'platform/identity/identityError';
import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { showSuccess } from 'shared/core/modules/alert';
import { LoginActions } from 'shared/core/modules/login';
import { selectAuthState } from 'shared/core/modules/user';
import { trackEvent } from 'shared/core/runtime/analytics';
import { useLatest } from 'shared/uiKit/hooks';
import { useIsInFront, useNavigationService, useRouteService } from 'src/navigation';
import { getOwnMessage } from '../authErrors';
import { toCompactNumber } from '../phone/phoneNumber';

export type ConfirmationCodeParams = {
  /** As its owner reads it. */
  fullNumber: string;
  /** Whether the number has an account. */
  exists: boolean;
};

const refusals: Partial<Record<IdentityErrorCode, string>> = {
  'invalid-code': 'confirmationCodeError',
  'code-expired': 'confirmationCodeExpired',
};

/** The app needs as long to show what comes after a sign-in, and a text message to arrive. */
const SETTLING_TIME_MS = 5000;

/** Busy from the start of an attempt until a while after its success, or at once until its failure. */
function useBusyUntilSettled() {
  const [isBusy, setBusy] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  return {
    isBusy,
    start: () => setBusy(true),
    fail: () => setBusy(false),
    settle() {
      timer.current = setTimeout(() => setBusy(false), SETTLING_TIME_MS);
    },
  };
}

/** The phone itself may read the code from the message and sign its owner in. */
function useAutomaticConfirmation(isSignedIn: boolean, hasTried: boolean): void {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const tell = useLatest(() => dispatch(showSuccess({ title: '', message: t('automaticConfirmation') })));
  const isAutomatic = isSignedIn && !hasTried;
  useEffect(() => {
    if (isAutomatic) tell.current();
  }, [isAutomatic, tell]);
}

export function useConfirmationCode() {
  const { t } = useTranslation();
  const navigation = useNavigationService();
  const routeService = useRouteService<ConfirmationCodeParams>();
  const fullNumber = routeService.getParam('fullNumber', '');
  const exists = routeService.getParam('exists', false);
  const dispatch = useDispatch();
  const isInFront = useIsInFront();
  const [code, setCode] = useState('');
  const [error, setError] = useState<string>();
  const [hasTried, setTried] = useState(false);
  const { isBusy: isTrying, start, fail, settle } = useBusyUntilSettled();
  const isSignedIn = useSelector(selectAuthState) === 'signedIn';
  useAutomaticConfirmation(isSignedIn, hasTried);
  // On a slow network the app takes longer to open. The code has done its part, and would be refused a second time.
  const isBusy = isTrying || isSignedIn;

  const confirm = async () => {
    setTried(true);
    setError(undefined);
    if (isBusy) return;
    start();
    try {
      const confirmation = navigation.getConfirmation();
      if (!confirmation) throw new Error('no confirmation object');
      await confirmation.confirm(code);
    } catch (failure) {
      const refusal = failure instanceof IdentityError && refusals[failure.code];
      trackEvent({ eventName: exists ? 'User Sign In Failure' : 'User Sign Up Failure' });
      setError(refusal ? t(refusal) : getOwnMessage(t, failure));
      setCode('');
      fail();
      return;
    }
    if (exists) trackEvent({ eventName: 'User Sign In Success' });
    settle();
  };

  const resend = async () => {
    if (isBusy) return;
    start();
    setError(undefined);
    trackEvent({ eventName: 'Resend OTP Code' });
    try {
      // The new code only goes with the new confirmation.
      const { verificationId } = await identity.sendPhoneCode(toCompactNumber(fullNumber));
      if (isInFront()) dispatch(LoginActions.sentCode({ verificationId, fullNumber, exists }));
    } catch (failure) {
      // Without a word they would wait for a code that nobody has sent.
      setError(getOwnMessage(t, failure));
      fail();
      return;
    }
    settle();
  };

  return { fullNumber, code, setCode, error, isBusy, confirm, resend };
}
