/*
 * Asks for a phone number in two fields, calling code and national number, and hands both to
 * usePhoneSignIn. The code can be typed or chosen from a panel that slides up, and a number pasted
 * with its own code changes the first field as well. The button and the return key both submit.
 * People can switch to their email address instead.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { AuthScreenContent, AuthScreenTitle, BusyVeil, useGiveUpSignInOnBack } from 'shared/components/auth';
import { CountryPicker, ZCodeInput } from 'shared/components/auth/country';
import { selectTrackDataViewLoginPhone, useTrackEventOnceWithData } from 'shared/core/modules/tracking';
import { Button, SlidePanel, Spacing } from 'shared/uiKit';
import { ZInput } from 'shared/uiKit/zInput';
import { useNavigationService } from 'src/navigation';
import { createAuthScreen } from 'src/navigation/createAuthScreen';
import { CguLinks, LoginHintPill, SignInError, SignInLink, useSigninTitleForInvitation } from '../pieces';
import { usePhoneSignIn } from './usePhoneSignIn';

export function SignInPhone() {
  const { t } = useTranslation();
  const navigation = useNavigationService();
  const invitationTitle = useSigninTitleForInvitation();
  // The rest holds the busy flag and the picker's state. Focus drives the picker: the code field
  // opens it, the number field closes it. Typing a code and choosing one in the panel share
  // chooseDialCode, which closes the panel too.
  const { dialCode, chooseDialCode, number, changeNumber, error, submit, ...state } = usePhoneSignIn();
  // The data comes from the store, so it's selected here and passed to the hook.
  useTrackEventOnceWithData(useSelector(selectTrackDataViewLoginPhone));
  // The attempt is made with code and number joined, so a failure can't be blamed on one of them.
  // Both fields are marked and a single text stands below.
  const hasError = error !== undefined;
  return (
    <>
      <AuthScreenContent
        footer={
          <>
            <Button text={t('next')} disabled={number === ''} onPress={() => submit()} />
            <CguLinks />
          </>
        }
      >
        <AuthScreenTitle>{invitationTitle ?? t('signIn.enterPhoneNumber')}</AuthScreenTitle>
        <LoginHintPill method="phone" />
        <View style={styles.number}>
          <ZCodeInput
            label={t('signIn.phoneNumberPrefixLabel')}
            value={dialCode}
            onChangeText={chooseDialCode}
            onFocus={state.openPicker}
            error={hasError}
            disableAutocomplete
            style={styles.dialCode}
          />
          <ZInput
            label={t('signIn.phoneNumberLabel')}
            value={number}
            onChangeText={changeNumber}
            onFocus={state.closePicker}
            error={hasError}
            autoFocus
            inputMode="tel"
            autoComplete="tel-national"
            returnKeyType="next"
            submitBehavior="submit"
            onSubmitEditing={() => submit()}
            style={styles.nationalNumber}
          />
        </View>
        <SignInError>{error}</SignInError>
        <SignInLink text={t('signIn.useMyEmail')} onPress={() => navigation.navigate('SignInEmail')} />
      </AuthScreenContent>
      <BusyVeil visible={state.isBusy} />
      <SlidePanel
        name="CountryPicker"
        title={t('countryCode')}
        direction="up"
        open={state.isPickerOpen}
        onClose={state.closePicker}
      >
        <CountryPicker selectedCode={dialCode} onChangeCode={chooseDialCode} />
      </SlidePanel>
    </>
  );
}

export const SignInPhoneScreen = createAuthScreen(SignInPhone, { useBack: useGiveUpSignInOnBack });

/**
 * The code keeps a fixed width, and the number takes what is left of the row.
 */
const styles = StyleSheet.create({
  number: { flexDirection: 'row', gap: Spacing.S8 },
  dialCode: { width: 88 },
  nationalNumber: { flex: 1 },
});
