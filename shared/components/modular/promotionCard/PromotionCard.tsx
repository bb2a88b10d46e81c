/*
 * Shows a card that promotes a feature, shakes it now and then, and opens a help article when it
 * is pressed. PromotionCard decides whether to show it, and ConnectedPromotionCard does the rest.
 * Both ways out, following the card and closing it, go through leave, which reports the event and
 * dismisses the variant. Following also opens the article a moment later.
 */
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  interpolate,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withRepeat,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import { useDispatch } from 'react-redux';
import { PromotionCardLibrary, PromotionCardReports } from 'shared/assets/images/promotionCards';
import { MemoryStateActions } from 'shared/core/modules/memory';
import { intercom } from 'shared/core/modules/supportChat';
import { trackEvent } from 'shared/core/runtime/analytics';
import { getEnvironment } from 'shared/core/runtime/environment';
import { Button, Pressable, Radius, Spacing, Text } from 'shared/uiKit';
import { useCanShowPromotionCard } from './useCanShowPromotionCard';

type PromotionCardProps = {
  variant: 'library' | 'reports';
  /** Where it stands, for analytics. */
  source: string;
  withBorderRadius?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
};

/**
 * The article is a key into the environment's list of articles, not an id. A new variant therefore
 * needs its texts, a background and an entry in that list.
 */
const variants = {
  library: { textKey: 'promote.library.title', Background: PromotionCardLibrary, article: 'PROMOTE_LIBRARY' },
  reports: { textKey: 'promote.reports.title', Background: PromotionCardReports, article: 'PROMOTE_REPORTS' },
} as const;

export function usePromotionCardPropsFromVariant(variant: PromotionCardProps['variant']) {
  const { t } = useTranslation();
  const { textKey, Background, article } = variants[variant];
  return { text: t(textKey), Background, intercomArticleId: getEnvironment().INTERCOM.ARTICLES[article] };
}

const PAUSE_MS = 10_000;
const WIGGLE = { duration: 200, easing: Easing.linear };

/** A little shake every ten seconds. */
function useWiggle() {
  const progress = useSharedValue(0);
  useEffect(() => {
    // One round waits ten seconds, runs from 0 to 1 in 200 ms, then jumps back to 0. The jump
    // can't be seen, because the card stands straight at both ends.
    const wiggle = withSequence(withDelay(PAUSE_MS, withTiming(1, WIGGLE)), withTiming(0, { duration: 0 }));
    // With -1 it repeats without end, so the cleanup below has to stop it when the card goes.
    progress.set(withRepeat(wiggle, -1));
    return () => cancelAnimation(progress);
  }, [progress]);
  // Over one run the card turns to 1 degree at 0.25, back to 0 at 0.5, to -1 at 0.75 and to 0
  // again at 1. At 0.125, for instance, it stands at half a degree.
  return useAnimatedStyle(() => ({
    transform: [{ rotate: `${interpolate(progress.get(), [0, 0.25, 0.5, 0.75, 1], [0, 1, 0, -1, 0])}deg` }],
  }));
}

/** The support chat covers the app at once, so the card gets a moment to leave. */
const ARTICLE_DELAY_MS = 150;

export function ConnectedPromotionCard({ variant, source, withBorderRadius, containerStyle }: PromotionCardProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { text, Background, intercomArticleId } = usePromotionCardPropsFromVariant(variant);
  const wiggle = useWiggle();

  // The dismissal names the variant but not the source, which matters to analytics alone.
  const leave = (eventName: string) => {
    trackEvent({ eventName, source, variant });
    dispatch(MemoryStateActions.dismissPromotionCard({ variant }));
  };
  const follow = () => {
    leave('Click On Promotion Banner');
    // The timer isn't cleared on unmount, and mustn't be: leave has just dismissed the card, which
    // may be gone before the article opens. A failure to open is merely logged.
    setTimeout(() => intercom.openArticle(intercomArticleId).catch(console.error), ARTICLE_DELAY_MS);
  };

  // The card and its "learn more" button do the same. The close button lies inside the pressable
  // card but handles its own press, so closing doesn't open the article.
  return (
    <Animated.View style={[containerStyle, wiggle]}>
      <Pressable accessibilityLabel={text} style={[styles.card, withBorderRadius && styles.rounded]} onPress={follow}>
        <View style={styles.background}>
          <Background />
        </View>
        <View style={styles.words}>
          <Text size="TITLE" weight="bold" color="WHITE">
            {text}
          </Text>
          <Button variant="SECONDARY" size="SMALL" text={t('learnMore')} onPress={follow} style={styles.button} />
        </View>
        <Button
          variant="QUATERNARY"
          size="SMALL"
          icon="x-close"
          contentColor="WHITE"
          accessibilityLabel={t('close')}
          onPress={() => leave('Dismiss Promotion Banner')}
        />
      </Pressable>
    </Animated.View>
  );
}

/** Tells newcomers of something that they haven't tried yet. */
export function PromotionCard(props: PromotionCardProps) {
  // The check stands outside ConnectedPromotionCard, so a hidden card starts no animation.
  return useCanShowPromotionCard(props.variant) ? <ConnectedPromotionCard {...props} /> : null;
}

/**
 * The background fills the card behind the words and lets touches through to it. Hiding the
 * overflow cuts the picture off at the rounded corners.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'flex-start', padding: Spacing.S16, gap: Spacing.S8, overflow: 'hidden' },
  rounded: { borderRadius: Radius.SMALL },
  background: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  words: { flex: 1, gap: Spacing.S12 },
  button: { alignSelf: 'flex-start' },
});
