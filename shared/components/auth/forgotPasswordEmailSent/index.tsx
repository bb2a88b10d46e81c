import { useTranslation } from 'react-i18next';
import { Image, ScrollView, StyleSheet } from 'react-native';
import { Color, Spacing, Text, Trans } from 'shared/uiKit';
import { authScreensTokens } from '../authScreensTokens';

export type ForgotPasswordEmailSentParams = {
  email: string;
  /** Whether the account needs a new password, or its owner asked for one. */
  mode: 'forced' | 'user';
};

const looks = {
  forced: { title: 'forgotPasswordForcedTitle', picture: require('./assets/password-sent-forced.png') },
  user: { title: 'forgotPasswordTitle', picture: require('./assets/password-sent-user.png') },
} as const;

export function ForgotPasswordEmailSent({ email, mode }: ForgotPasswordEmailSentParams) {
  const { t } = useTranslation();
  const { title, picture } = looks[mode];
  return (
    <ScrollView style={styles.screen} contentContainerStyle={styles.content} bounces={false}>
      <Image source={picture} style={styles.picture} accessible={false} />
      <Text size="H1" weight="bold" accessibilityRole="header" style={styles.title}>
        {t(title)}
      </Text>
      <Text weight="light" style={styles.centred}>
        <Trans i18nKey="forgotPasswordContent" values={{ email }} components={{ bold: <Text weight="bold" /> }} />
      </Text>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Color.WHITE },
  content: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: Spacing.S24 },
  picture: { width: 100, height: 100, marginBottom: Spacing.S24 },
  centred: { textAlign: 'center' },
  title: { textAlign: 'center', marginBottom: authScreensTokens.marginBelowTitlesContainer },
});
