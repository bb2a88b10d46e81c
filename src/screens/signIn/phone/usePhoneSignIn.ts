/*
 * Holds the phone form and takes a number either to a linked provider or to a code by message.
 * changeNumber keeps calling code and national number in step. submit guards against a second run
 * and shows failures, signIn does the work. The verification id goes to the store for the next
 * step.
 */
import { identity } from 'platform/identity';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { useFetchSSOProvider } from 'shared/components/auth';
import { useCountryCodes, useDeviceDialCode } from 'shared/components/auth/country';
import { LoginActions } from 'shared/core/modules/login';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import { trackEvent } from 'shared/core/runtime/analytics';
import { useBooleanState, useUpdate } from 'shared/uiKit/hooks';
import { useIsInFront } from 'src/navigation';
import { describeAuthError } from '../authErrors';
import { buildFullNumber, findDialCode, formatNationalNumber, maskPhoneNumber } from './phoneNumber';

export function usePhoneSignIn() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const isInFront = useIsInFront();
  const fetchAuthenticationFlow = useFetchSSOProvider();
  const { dialCodeMap } = useCountryCodes();
  const [dialCode, setDialCode] = useDeviceDialCode();
  const [number, setNumber] = useState('');
  const [error, setError] = useState<string>();
  const [isBusy, setBusy] = useState(false);
  const [isPickerOpen, openPicker, closePicker] = useBooleanState();

  const changeNumber = (text: string) => {
    // With +44 chosen, a pasted +33612345678 switches the code to +33 and leaves 6 12 34 56 78 in
    // the field. Without a known code in the text, the chosen one stays.
    const numbersCode = findDialCode(text, dialCodeMap.keys()) ?? dialCode;
    setDialCode(numbersCode);
    setNumber(formatNationalNumber(numbersCode, text));
    setError(undefined);
  };
  // The phone may tell its country only once the number has been begun.
  useUpdate(() => changeNumber(number), [dialCode]);

  // The number isn't regrouped here: the new code triggers the update above, which does it.
  const chooseDialCode = (chosen: string) => {
    setDialCode(chosen);
    setError(undefined);
    closePicker();
  };

  const signIn = async () => {
    // The compact form goes to the lookup and to the sending of the code, the full one to the next
    // screen for reading.
    const { fullNumber, compactNumber } = buildFullNumber(dialCode, number);
    dispatch(LoginActions.tryLoginHint({ hint: maskPhoneNumber(number), method: 'phone' }));
    const { user, provider, linked } = await fetchAuthenticationFlow(compactNumber);
    // Whoever has left during the lookup gets no message and no provider page.
    if (!isInFront()) return;
    // An unlinked provider isn't enough here, unlike with email: the person goes on with a code.
    if (provider && linked) {
      await identity.signInWithOpenIdConnect(provider.id, { offlineAccess: provider.offlineAccess });
      return;
    }
    trackEvent({ eventName: 'Phone Number Sent', phone_number: fullNumber });
    const { verificationId } = await identity.sendPhoneCode(compactNumber);
    // The message is out by now, but without this check the late answer would still set the store
    // for a screen that was left.
    if (!isInFront()) return;
    // Without its id: together with the code it opens the account.
    trackEvent({ eventName: 'Phone Number Confirmation Received' });
    dispatch(LoginActions.sentCode({ verificationId, fullNumber, exists: Boolean(user) }));
  };

  const submit = useEnsureOnline(async () => {
    // Without this, a second press of the return key could send a second code.
    if (isBusy) return;
    setBusy(true);
    setError(undefined);
    try {
      await signIn();
    } catch (failure) {
      setError(describeAuthError(t, failure));
    }
    setBusy(false);
  }, []);

  return {
    dialCode,
    chooseDialCode,
    number,
    changeNumber,
    error,
    isBusy,
    isPickerOpen,
    openPicker,
    closePicker,
    submit,
  };
}
