/*
 * Welcomes somebody without a workspace and offers two ways on: creating one, or reading how to
 * join one that exists. Each card first tracks the choice and then acts on it. The component keeps
 * no state, so both cards remain available for as long as the screen is shown.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { congratulationAnimation } from 'shared/assets/animations/congratulation';
import { authScreensTokens, OnlyLogoutHeader } from 'shared/components/auth';
import { LottieManager } from 'shared/components/lottieManager';
import { openJoinArticle } from 'shared/core/modules/supportChat';
import { trackEvent } from 'shared/core/runtime/analytics';
import { DetailedActionCard, Spacing, Text } from 'shared/uiKit';
import { useNavigationService } from 'src/navigation';
import { createStepScreen } from '../pieces';

export function WelcomeOnZelfor() {
  const { t } = useTranslation();
  const navigation = useNavigationService();
  // The event counts presses, not created workspaces: somebody who returns here and presses again
  // is counted again.
  const create = () => {
    trackEvent({ eventName: 'Onboarding Clicked First Zelfor User' });
    navigation.navigate('CreateWorkspace');
  };
  // Joining isn't done here. The article is opened without a call to the navigation service, and
  // no workspace or invitation is touched.
  const join = () => {
    trackEvent({ eventName: 'Onboarding Clicked Uses Zelfor' });
    openJoinArticle();
  };
  // Plays frames 0 to 53 once, and isn't repeated because loop is off.
  return (
    <>
      <LottieManager source={congratulationAnimation} initialSegment={[0, 53]} loop={false} style={styles.animation} />
      <View style={styles.titles}>
        <Text size="H1" weight="bold" accessibilityRole="header" style={styles.centred}>
          {t('welcomeOnZelfor.title')}
        </Text>
        <Text color="FONT_LOW_EMPHASIS" style={styles.centred}>
          {t('welcomeOnZelfor.almostThere')}
        </Text>
      </View>
      <View style={styles.cards}>
        <DetailedActionCard
          icon="user-check-02"
          title={t('welcomeOnZelfor.createWorkspace.title')}
          subtitle={t('welcomeOnZelfor.createWorkspace.subtitle')}
          onPress={create}
        />
        <DetailedActionCard
          icon="users-right"
          title={t('welcomeOnZelfor.joinWorkspace.title')}
          subtitle={t('welcomeOnZelfor.joinWorkspace.subtitle')}
          onPress={join}
        />
      </View>
    </>
  );
}

/**
 * Being a step screen, it ties the back action to signing out, as the header does. There is no
 * earlier step to return to.
 */
export const WelcomeOnZelforScreen = createStepScreen(WelcomeOnZelfor, { header: () => <OnlyLogoutHeader /> });

const styles = StyleSheet.create({
  animation: { width: '30%', alignSelf: 'center' },
  titles: { gap: authScreensTokens.marginBelowTitleAndSubtitle, marginVertical: Spacing.S24 },
  centred: { textAlign: 'center' },
  cards: { gap: Spacing.S12 },
});
