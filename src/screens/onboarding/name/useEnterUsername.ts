import { identity } from 'platform/identity';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { NativeSyntheticEvent, TextInputKeyPressEventData } from 'react-native';
import { Api } from 'shared/core/backend/api';
import { describeFailure } from 'shared/core/modules/apiCalls';
import { onlyDigits } from 'shared/core/runtime/helpers';

/** For the keyboards that have an Enter key: it would also submit the field. */
export const useOnPressEnter =
  (action: () => void) =>
  (event: NativeSyntheticEvent<TextInputKeyPressEventData>): void => {
    if (event.nativeEvent.key !== 'Enter') return;
    event.preventDefault();
    action();
  };

const isName = (text: string) => text !== '' && !onlyDigits(text);

export function useEnterUsername() {
  const { t } = useTranslation();
  const [firstName, setFirstName] = useState('');
  const [lastName, setLastName] = useState('');
  const [error, setError] = useState<string>();
  const [isBusy, setBusy] = useState(false);

  const change = (setName: (name: string) => void) => (name: string) => {
    setName(name);
    setError(undefined);
  };

  /**
   * The next step comes with the name's arrival in the user's own document. On a slow network that takes a while, and until
   * then the screen would seem not to have taken it.
   */
  const register = async () => {
    if (!isName(firstName) || !isName(lastName)) return setError(t('lastStepDigitError'));
    setBusy(true);
    try {
      if (!identity.currentIdentity()) throw new Error('Cannot get current authenticated user');
      await Api.createUser({ firstName, lastName });
    } catch (failure) {
      setError(describeFailure(t, failure) ?? t('lastStepUnknownError'));
      setBusy(false);
    }
  };
  return {
    firstName,
    changeFirstName: change(setFirstName),
    lastName,
    changeLastName: change(setLastName),
    error,
    isBusy,
    register,
  };
}
