/*
 * Asks a person to tie their account to the single sign-on provider found for their email. State
 * and both actions come from useSSOElevation; this component turns them into buttons, an error
 * text and a veil for the time that linking runs. The provider decides whether help and skipping
 * are offered, and an earlier error turns the first button into a retry.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { AuthScreenContent, BusyVeil, OnlyLogoutHeader, useBackSignout } from 'shared/components/auth';
import { useTrackPage } from 'shared/core/modules/tracking';
import { ActionFooter, type ButtonProps, Color, Icon, Spacing, Text } from 'shared/uiKit';
import { createAuthScreen } from 'src/navigation/createAuthScreen';
import { SignInError } from '../pieces';
import { SsoHelpSheet } from './SsoHelpSheet';
import { useSSOElevation } from './useSSOElevation';

export function SSOElevation() {
  const { t } = useTranslation();
  useTrackPage('SSOElevation');
  const { provider, name, isReady, error, isBusy, link, skip } = useSSOElevation();
  // Hooks have to run on every render, so the sheet gets an empty text until the provider is
  // known.
  const help = SsoHelpSheet.use({ helpText: provider?.helpText ?? '' });
  // A provider with a help text that isn't skippable gives link and help. Before the lookup has
  // answered there is the link button alone, disabled.
  const actions: ButtonProps[] = [
    { text: t(error ? 'sso.link.retry' : 'sso.link.action'), disabled: !isReady, onPress: link },
    ...(provider?.helpText ? [{ text: t('sso.link.help'), onPress: () => help.open() }] : []),
    ...(provider?.skippable ? [{ text: t('sso.link.skip'), onPress: skip }] : []),
  ];
  return (
    <>
      <AuthScreenContent footer={<ActionFooter actions={actions} noPadding />}>
        <View style={styles.message}>
          <Icon name="shield-tick" size="JUMBO" color="ACTION_CTA" />
          <Text size="H1" weight="bold" accessibilityRole="header" style={styles.centred}>
            {t('sso.link.title')}
          </Text>
          <Text style={styles.centred}>{t('sso.link.body', { name })}</Text>
          <SignInError style={styles.centred}>{error}</SignInError>
        </View>
      </AuthScreenContent>
      <BusyVeil visible={isBusy} />
      {help.element}
    </>
  );
}

export const SSOElevationScreen = createAuthScreen(SSOElevation, {
  NavigationOptions: { header: () => <OnlyLogoutHeader backgroundColor={Color.WHITE} /> },
  useBack: useBackSignout,
});

const styles = StyleSheet.create({
  message: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: Spacing.S12 },
  centred: { textAlign: 'center' },
});
