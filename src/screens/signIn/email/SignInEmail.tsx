/*
 * Asks for an email address as the first step of signing in and leaves the decision about the next
 * step to useEmailLogin. The button and the return key both start the same login. People can
 * switch to their phone number instead, and the veil is up while login works.
 */
import { useTranslation } from 'react-i18next';
import { AuthScreenContent, AuthScreenTitle, BusyVeil, useGiveUpSignInOnBack } from 'shared/components/auth';
import { ZInputEmail } from 'shared/components/zInputEmail';
import { Button } from 'shared/uiKit';
import { useNavigationService } from 'src/navigation';
import { createAuthScreen } from 'src/navigation/createAuthScreen';
import { CguLinks, LoginHintPill, SignInError, SignInLink, useSigninTitleForInvitation } from '../pieces';
import { useEmailLogin } from './useEmailLogin';

export function SignInEmail() {
  const { t } = useTranslation();
  const navigation = useNavigationService();
  // Undefined without a valid invitation, and then the usual prompt is the title.
  const invitationTitle = useSigninTitleForInvitation();
  // The error serves twice: its mere presence marks the field, its text stands below. As setEmail
  // clears it, both vanish with the next keystroke. The return key isn't held back by a disabled
  // button, hence the extra check of disabled in onSubmitEditing.
  const { email, setEmail, disabled, login, working, error } = useEmailLogin();
  return (
    <>
      <AuthScreenContent
        footer={
          <>
            <Button text={t('next')} disabled={disabled} onPress={() => login()} />
            <CguLinks />
          </>
        }
      >
        <AuthScreenTitle>{invitationTitle ?? t('signIn.enterEmail')}</AuthScreenTitle>
        <LoginHintPill method="email" />
        <ZInputEmail
          label={t('emailAddress')}
          value={email}
          onChangeText={setEmail}
          error={error !== undefined}
          autoFocus
          inputMode="email"
          autoCapitalize="none"
          autoCorrect={false}
          disableAutocomplete
          clearButtonMode="while-editing"
          returnKeyType="next"
          submitBehavior="submit"
          onSubmitEditing={() => !disabled && login()}
        />
        <SignInError>{error}</SignInError>
        <SignInLink text={t('signIn.useMyPhoneNumber')} onPress={() => navigation.navigate('SignInPhone')} />
      </AuthScreenContent>
      <BusyVeil visible={working} />
    </>
  );
}

export const SignInEmailScreen = createAuthScreen(SignInEmail, { useBack: useGiveUpSignInOnBack });
