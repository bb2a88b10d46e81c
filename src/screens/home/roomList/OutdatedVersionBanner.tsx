/*
 * Shows a band above the rooms that leads to the store while a feature flag is on. When the flag
 * goes off, the band first turns green and says that the app is up to date, then folds away. The
 * outer component works out from the flag and a delayed copy of it whether the band is open; the
 * inner one draws either state.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { useFeatureFlag } from 'shared/core/modules/featureFlag';
import { goToStore } from 'shared/core/modules/forcedUpdate';
import { trackEvent } from 'shared/core/runtime/analytics';
import { Collapsible, Color, Icon, Pressable, Spacing, Text } from 'shared/uiKit';
import { useDebounce } from 'shared/uiKit/hooks';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';

/** So long people read that their app is up to date. */
const DELAY_BEFORE_CLOSE_MS = 300;

/** Invites people to install a newer version, for as long as the service says so. */
export function OutdatedVersionBanner() {
  const isOutdated = Boolean(useFeatureFlag('SHOW_OUTDATED_VERSION_BANNER'));
  // Lags behind the flag by 300 ms. When the flag goes on, isOutdated opens the band at once. When
  // it goes off, this copy stays true for 300 ms more and holds the band open with its green text.
  // A flag that was on for less than that never got into the copy, so the band closes directly.
  const wasOutdated = useDebounce(isOutdated, DELAY_BEFORE_CLOSE_MS);
  return (
    <Collapsible open={isOutdated || wasOutdated}>
      <OutdatedVersionBannerContent isOutdated={isOutdated} />
    </Collapsible>
  );
}

/**
 * Stays mounted in both states, so the look changes in place. A press leads to the store in either
 * of them.
 */
function OutdatedVersionBannerContent({ isOutdated }: { isOutdated: boolean }) {
  const { t } = useTranslation();
  const openStore = () => {
    trackEvent({ eventName: 'Click On Outdated Version Banner' });
    goToStore().catch(console.error);
  };
  return (
    <Pressable
      accessibilityLabel="go to store"
      style={dimmedWhilePressed([styles.band, isOutdated ? styles.outdated : styles.upToDate])}
      onPress={openStore}
    >
      {isOutdated && <Icon name="gift-01" size="MEDIUM" color="WHITE" />}
      <Text weight="medium" color="WHITE" numberOfLines={isOutdated ? 2 : 1} style={isOutdated && styles.title}>
        {t(isOutdated ? 'outdatedVersionBanner.newVersionAvailableTitle' : 'outdatedVersionBanner.youAreUpToDate')}
      </Text>
      {isOutdated && <Icon name="chevron-right" size="MEDIUM" color="WHITE" />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  band: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: Spacing.S12,
    paddingVertical: Spacing.S12,
    paddingHorizontal: Spacing.S16,
  },
  outdated: { backgroundColor: Color.BLUE_AZURE },
  upToDate: { backgroundColor: Color.GREEN_LAGOON },
  title: { flex: 1 },
});
