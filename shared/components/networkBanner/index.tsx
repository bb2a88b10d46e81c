import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useSelector } from 'react-redux';
import { selectIsInternetReachable } from 'shared/core/modules/app';
import { Color, Spacing, Text } from 'shared/uiKit';
import { usePresence } from 'shared/uiKit/motion';
import { animationDurations } from 'shared/uiKit/theme/animationDurations';

export const BANNER_HEIGHT = 28;

const timing = { duration: animationDurations.COLLAPSIBLE };

/** Unfolds below a header for as long as there is no network. */
export function NetworkBanner() {
  const { t } = useTranslation();
  const isReachable = useSelector(selectIsInternetReachable);
  const { isDrawn, progress } = usePresence({ open: !isReachable, timing });
  const unfold = useAnimatedStyle(() => ({ height: progress.get() * BANNER_HEIGHT }));
  if (!isDrawn) return null;
  return (
    <Animated.View style={[styles.band, unfold]}>
      <View style={styles.line} accessibilityLiveRegion="polite">
        <ActivityIndicator size="small" color={Color.BLACK} style={styles.spinner} />
        <Text weight="medium" size="SMALL" numberOfLines={1}>
          {t('waitingForNetwork')}
        </Text>
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  band: { overflow: 'hidden', backgroundColor: Color.WHITE },
  line: {
    height: BANNER_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: Spacing.S2,
    paddingHorizontal: Spacing.S16,
  },
  spinner: { transform: [{ scale: 0.5 }] },
});
