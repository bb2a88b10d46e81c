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
  // When it folds, what stands below has its room at once: to lay out whole lists again and again would hold up the
  // messages that have waited for this moment.
  const takeRoom = useAnimatedStyle(() => ({ height: isReachable ? 0 : progress.get() * BANNER_HEIGHT }));
  if (!isDrawn) return null;
  return (
    <Animated.View style={[styles.room, takeRoom]}>
      <Animated.View style={[styles.band, unfold]}>
        <View style={styles.line} accessibilityLiveRegion="polite">
          <ActivityIndicator size="small" color={Color.BLACK} style={styles.spinner} />
          <Text weight="medium" size="SMALL" numberOfLines={1}>
            {t('waitingForNetwork')}
          </Text>
        </View>
      </Animated.View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  room: { zIndex: 1, pointerEvents: 'none' },
  band: { position: 'absolute', left: 0, right: 0, overflow: 'hidden', backgroundColor: Color.WHITE },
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
