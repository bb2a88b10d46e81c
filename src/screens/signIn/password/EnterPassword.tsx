/*
 * Asks for the password of an existing account or for a first one to create an account with. One
 * flag from usePassword, exists, chooses between the two in the title, the button, the autofill
 * hints and the link for a forgotten password. Submitting and sending the mail are left to that
 * hook.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { AuthScreenContent, AuthScreenTitle, BusyVeil, useLogoutOnBack } from 'shared/components/auth';
import { Button, Icon, Pressable, Spacing } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import { ZInput } from 'shared/uiKit/zInput';
import { createAuthScreen } from 'src/navigation/createAuthScreen';
import { SignInError, SignInLink } from '../pieces';
import { usePassword } from './usePassword';

type ShowPasswordButtonProps = { isShown: boolean; onPress: () => void };

/**
 * The label says what a press will do, the icon how things stand. With a hidden password that is
 * the label for show beside the crossed-out eye.
 */
function ShowPasswordButton({ isShown, onPress }: ShowPasswordButtonProps) {
  const { t } = useTranslation();
  return (
    <Pressable accessibilityLabel={t(isShown ? 'hide' : 'show')} style={styles.show} onPress={onPress}>
      <Icon name={isShown ? 'eye' : 'eye-off'} color="FONT_LOW_EMPHASIS" />
    </Pressable>
  );
}

export function EnterPassword() {
  const { t } = useTranslation();
  // exists can turn from false to true while the screen is open, when creating an account shows
  // that the address has one. The texts then change and the link for a forgotten password appears,
  // while the typed password stays.
  const { email, exists, password, setPassword, error, isBusy, submit, sendResetMail } = usePassword();
  // Kept apart from the password itself, so showing or hiding it leaves the text and any error as
  // they are.
  const [isShown, show, hide] = useBooleanState();
  return (
    <>
      <AuthScreenContent
        footer={
          <Button
            text={t(exists ? 'enterYourPasswordButton' : 'next')}
            disabled={password === ''}
            onPress={() => submit()}
          />
        }
      >
        <AuthScreenTitle subtitle={exists ? t('enterYourPasswordContent', { email }) : t('createYourPasswordContent')}>
          {t(exists ? 'enterYourPasswordTitle' : 'createYourPasswordTitle')}
        </AuthScreenTitle>
        <ZInput
          label={t('enterYourPasswordLabel')}
          value={password}
          onChangeText={setPassword}
          error={error !== undefined}
          autoFocus
          secureTextEntry={!isShown}
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete={exists ? 'current-password' : 'new-password'}
          textContentType={exists ? 'password' : 'newPassword'}
          returnKeyType="go"
          submitBehavior="submit"
          onSubmitEditing={() => submit()}
          rightIcon={<ShowPasswordButton isShown={isShown} onPress={isShown ? hide : show} />}
        />
        <SignInError>{error}</SignInError>
        {exists && <SignInLink text={t('enterYourPasswordForgotten')} onPress={() => sendResetMail()} />}
      </AuthScreenContent>
      <BusyVeil visible={isBusy} />
    </>
  );
}

export const EnterPasswordScreen = createAuthScreen(EnterPassword, { useBack: useLogoutOnBack });

const styles = StyleSheet.create({ show: { justifyContent: 'center', paddingHorizontal: Spacing.S12 } });
