/*
 * Draws the form for the code from the text message, while useConfirmationCode holds its state and
 * does the work. What is typed goes to setCode, and both the footer button and the keyboard's
 * submit key call confirm. The field itself just learns whether there is an error; the words
 * appear below it. The veil follows isBusy, which also covers the time after a success while the
 * app opens.
 */
import { useTranslation } from 'react-i18next';
import { AuthScreenContent, AuthScreenTitle, BusyVeil, useLogoutOnBack } from 'shared/components/auth';
import { Button } from 'shared/uiKit';
import { ZInput } from 'shared/uiKit/zInput';
import { createAuthScreen } from 'src/navigation/createAuthScreen';
import { SignInError, SignInLink } from '../pieces';
import { useConfirmationCode } from './useConfirmationCode';

export function ConfirmationCode() {
  const { t } = useTranslation();
  const { fullNumber, code, setCode, error, isBusy, confirm, resend } = useConfirmationCode();
  return (
    <>
      <AuthScreenContent footer={<Button text={t('next')} onPress={confirm} />}>
        <AuthScreenTitle subtitle={t('confirmationCodeContent', { fullNumber })}>
          {t('confirmationCodeTitle')}
        </AuthScreenTitle>
        <ZInput
          label={t('confirmationCodeLabel')}
          value={code}
          onChangeText={setCode}
          error={error !== undefined}
          autoFocus
          inputMode="numeric"
          autoComplete="one-time-code"
          returnKeyType="next"
          submitBehavior="submit"
          onSubmitEditing={confirm}
        />
        <SignInError>{error}</SignInError>
        <SignInLink text={t('confirmationCodeButton')} onPress={resend} />
      </AuthScreenContent>
      <BusyVeil visible={isBusy} />
    </>
  );
}

/**
 * The hook is handed over uncalled, to be run inside the screen that createAuthScreen makes.
 */
export const ConfirmationCodeScreen = createAuthScreen(ConfirmationCode, { useBack: useLogoutOnBack });
