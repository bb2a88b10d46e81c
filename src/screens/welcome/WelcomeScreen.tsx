/*
 * Greets whoever is signed out with a headline, a picture in their language and a button that
 * leads to signing in. Welcome holds the content and picks the next route from the last login in
 * the store. WelcomeScreen wraps it for the navigator and takes over Android's back button.
 */
import { useTranslation } from 'react-i18next';
import { Image, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { AuthScreenWrapper } from 'shared/components/auth';
import { ZelforLogo } from 'shared/components/zelforLogo';
import { selectLastLoginInfos } from 'shared/core/modules/login';
import { trackEvent } from 'shared/core/runtime/analytics';
import { Button, Spacing, Text, Trans } from 'shared/uiKit';
import { useAndroidBackHandler } from 'shared/uiKit/hooks';
import { type ScreenRecord, useNavigationService } from 'src/navigation';
import { DevQuickSignIn } from 'src/screens/signIn/quickSignIn';
import { useLocalizedValueGetter } from './useLocalizedValueGetter';
import { HEADLINE_LINE_HEIGHT, HEADLINE_SIZE, WordEmphasize } from './WordEmphasize';

const english = require('./assets/welcome_phone_en.png');
/**
 * useLocalizedValueGetter wants a value for each AvailableLanguage, so a language added there
 * without a picture here fails the type check.
 */
const pictures = {
  'fr-FR': require('./assets/welcome_phone_fr.png'),
  'en-GB': english,
  'en-US': english,
  'it-IT': require('./assets/welcome_phone_it.png'),
  'de-DE': require('./assets/welcome_phone_de.png'),
  'es-ES': require('./assets/welcome_phone_es.png'),
} as const;

export function Welcome() {
  const { t } = useTranslation();
  const picture = useLocalizedValueGetter(pictures);
  const navigation = useNavigationService();
  const lastLogin = useSelector(selectLastLoginInfos);
  const start = () => {
    trackEvent({ eventName: 'Onboarding Clicked Welcome' });
    // Who last signed in by email goes straight to that form. Another method, or no known login,
    // leads to the phone form.
    navigation.navigate(lastLogin?.method === 'email' ? 'SignInEmail' : 'SignInPhone');
  };
  return (
    <>
      <ZelforLogo height={43} style={styles.logo} />
      <Text size={HEADLINE_SIZE} weight="bold" accessibilityRole="header" style={styles.headline}>
        <Trans
          i18nKey="reconciliateFieldOffice"
          components={{
            blue: <WordEmphasize backgroundColor="ACTION_CTA" textColor="WHITE" />,
            yellow: <WordEmphasize backgroundColor="YELLOW_ZELFOR" textColor="WHITE" />,
          }}
        />
      </Text>
      <View style={styles.pictureSpace}>
        <Image source={picture} resizeMode="contain" accessible={false} style={styles.picture} />
      </View>
      <Button text={t('welcomeButton')} onPress={start} />
      <DevQuickSignIn />
    </>
  );
}

/** The first screen of whoever is signed out. There is nothing before it to go back to. */
export const WelcomeScreen: ScreenRecord = {
  Component: function WelcomeRoute() {
    // Returning true marks the press as handled, so Android neither goes back nor closes the app.
    useAndroidBackHandler(() => true);
    return (
      <AuthScreenWrapper hasNoHeader>
        <Welcome />
      </AuthScreenWrapper>
    );
  },
  NavigationOptions: { headerShown: false, animation: 'none' },
};

/**
 * The picture's height follows from its width: 300 wide makes it about 437 high (300 × 1067 /
 * 733). Its space gets just the height that the other parts leave, and cuts off what doesn't fit.
 */
const styles = StyleSheet.create({
  logo: { marginBottom: Spacing.S24 },
  headline: { lineHeight: HEADLINE_LINE_HEIGHT },
  pictureSpace: { flex: 1, overflow: 'hidden', marginTop: Spacing.S16, marginBottom: Spacing.S4 },
  // Without a height of its own a picture would take the one of its file.
  picture: { width: '100%', height: 'auto', aspectRatio: 733 / 1067 },
});
