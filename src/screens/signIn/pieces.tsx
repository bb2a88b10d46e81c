/*
 * Holds the small parts that the sign-in screens share: a title for invitations, a reminder of the
 * last login, error text, links and the agreement. Those that depend on state read it from the
 * store themselves, so screens pass in little. Where there is nothing to say, they give undefined
 * or null, and the screen can use them without checking first.
 */
import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { selectInviteState } from 'shared/core/modules/app';
import { type LoginInfos, selectLastLoginInfos } from 'shared/core/modules/login';
import { capitalise } from 'shared/core/runtime/helpers';
import { Color, Pressable, Spacing, Text, Trans } from 'shared/uiKit';
import { useNavigationService } from 'src/navigation';

/** What an invitation leads to. It takes the place of a screen's own title. */
export function useSigninTitleForInvitation(): string | undefined {
  const { t } = useTranslation();
  const invitation = useSelector(selectInviteState);
  // An invitation in any other status leaves the screen's own title in place.
  if (invitation.status !== 'valid') return undefined;
  // Every type other than pool is worded as a room.
  return invitation.type === 'pool'
    ? t('signIn.aboutToJoinPool', { poolName: invitation.poolName })
    : t('signIn.aboutToJoinRoom', { roomName: invitation.roomName });
}

type LoginHintPillProps = { method: LoginInfos['method']; style?: StyleProp<ViewStyle> };

/** Reminds people of how they came in last time. */
export function LoginHintPill({ method, style }: LoginHintPillProps) {
  const lastLogin = useSelector(selectLastLoginInfos);
  // Also true when no login is remembered. After a login by email, the pill shows on the email
  // screen but not on the phone screen.
  if (lastLogin?.method !== method) return null;
  // Each run without asterisks is wrapped, so ******5678 becomes ******<bold>5678</bold>. Trans
  // then renders that tag with the medium weight given in components.
  const hint = lastLogin.hint.replace(/[^*]+/g, '<bold>$&</bold>');
  return (
    <View style={[styles.pill, style]}>
      <Text size="MEDIUM">
        <Trans i18nKey="loginHint" values={{ hint }} components={{ bold: <Text weight="medium" /> }} />
      </Text>
    </View>
  );
}

/**
 * children may be undefined so that a hook's error state fits in as it is. An empty text shows
 * nothing either.
 */
type SignInErrorProps = { children: string | undefined; style?: StyleProp<TextStyle> };

/** Why it didn't work. Screen readers say it at once. */
export const SignInError = ({ children, style }: SignInErrorProps) =>
  children ? (
    <Text size="SMALL" color="ACTION_DESCTRUCTIVE" role="alert" style={[styles.error, style]}>
      {children}
    </Text>
  ) : null;

/** Another way on, less prominent than the button. */
export const SignInLink = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <Pressable role="link" accessibilityLabel={text} hitSlop={Spacing.S12} onPress={onPress} style={styles.link}>
    <Text weight="medium" color="ACTION_CTA">
      {text}
    </Text>
  </Pressable>
);

/**
 * The text does double duty: it's the link itself and, capitalised, the title of the page that
 * opens.
 */
type UrlLinkProps = { text: string; url: string; style?: StyleProp<ViewStyle> };

/** Opens a web page within the app. */
export function UrlLink({ text, url, style }: UrlLinkProps) {
  const navigation = useNavigationService();
  return (
    <Pressable
      role="link"
      accessibilityLabel={text}
      hitSlop={Spacing.S8}
      onPress={() => navigation.navigate('WebView', { title: capitalise(text), uri: url })}
      style={style}
    >
      <Text size="SMALL" color="BLUE_SAVOY">
        {text}
      </Text>
    </Pressable>
  );
}

/** What people agree to by going on. */
export function CguLinks() {
  const { t } = useTranslation();
  // A plain function rather than a component, called in place for the words between the links.
  const plain = (text: string) => (
    <Text size="SMALL" color="FONT_LOW_EMPHASIS" style={styles.centered}>
      {text}
    </Text>
  );
  // The sentence is put together from separate pieces in a wrapping row, so their order is fixed
  // here for every language. The page addresses come from the translations too and can differ by
  // language. Only the full stop is added in code.
  return (
    <View style={styles.agreement}>
      {plain(t('lastStepAgreement_ByRegistering'))}
      <UrlLink text={t('lastStepAgreement_CGU')} url={t('authCGU')} />
      {plain(t('lastStepAgreement_AndThe'))}
      <UrlLink text={t('lastStepAgreement_Confidentiality')} url={t('authPrivacyPolicy')} />
      {plain(`${t('lastStepAgreement_OfZelfor')}.`)}
    </View>
  );
}

/**
 * Where a piece accepts a style and has one of its own, the caller's comes later in the array and
 * wins. SSOElevation centres its error that way.
 */
const styles = StyleSheet.create({
  pill: {
    alignSelf: 'flex-start',
    justifyContent: 'center',
    minHeight: 26,
    borderRadius: 20,
    paddingHorizontal: Spacing.S12,
    paddingVertical: Spacing.S4,
    marginBottom: Spacing.S12,
    backgroundColor: Color.YELLOW_ZELFOR,
  },
  error: { marginTop: Spacing.S8 },
  link: { alignSelf: 'flex-start', marginTop: Spacing.S16 },
  agreement: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 3 },
  centered: { textAlign: 'center' },
});
