/*
 * Draws one banner that drops in from above, stays long enough to be read and rises again. Its
 * parent decides through isCurrent whether it stays: a tap, a swipe or the end of its time only
 * calls back, and the banner leaves when that prop turns false. Once it is out of sight it reports
 * its id through onGone, so that the parent can remove it. Two shared values, one for coming and
 * going and one for the finger, add up to its position.
 */
import { useCallback, useEffect, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useLatest, useSafeAreaInsets } from '../hooks';
import { Icon } from '../icons';
import { useFontScale } from '../phone/textScale';
import { touchClaims } from '../phone/touchClaims';
import { dimmedWhilePressed, Pressable } from '../pressable';
import { Text } from '../text';
import { Radius, Spacing } from '../theme';
import { getStay, toastKinds } from './kinds';
import type { BannerRecord } from './line';

const dropping = { duration: 250, easing: Easing.out(Easing.cubic) };
const rising = { duration: 150, easing: Easing.in(Easing.quad) };
/** Beyond this many pixels, or faster than this many a second, a swipe up sends the banner away. */
const SWIPE_DISTANCE = 24;
const SWIPE_VELOCITY = 300;

export type BannerProps = {
  banner: BannerRecord;
  /** The current one leaves once it was read; one that was replaced leaves at once. */
  isCurrent: boolean;
  /** Its time begins once somebody can read it. */
  isPaused: boolean;
  onTap: () => void;
  /** Its time is up. */
  onClose: () => void;
  /** It was swiped away. */
  onCancel: () => void;
  /**
   * Called after the rise has ended: removing the banner sooner would cut the animation short.
   */
  onGone: (id: number) => void;
};

export function Banner({ banner, isCurrent, isPaused, onTap, onClose, onCancel, onGone }: BannerProps) {
  const { id, kind, title, message, repetitions } = banner;
  const { top } = useSafeAreaInsets();
  const latest = useLatest({ onClose, onCancel });
  /** 0 in place, 1 out of sight above. */
  const lift = useSharedValue(1);
  // A guess until the first layout gives the real height; the banner needs one to start out of
  // sight.
  const height = useSharedValue(200);
  const swipedBy = useSharedValue(0);

  // The parent makes new callbacks at every render. Read through latest, they don't change close,
  // which would start the timer afresh each time.
  const close = useCallback(() => latest.current.onClose(), [latest]);
  const cancel = useCallback(() => latest.current.onCancel(), [latest]);
  useEffect(() => {
    if (isCurrent) {
      lift.set(withTiming(0, dropping));
      return;
    }
    lift.set(
      withTiming(1, rising, (isFinished) => {
        // An interrupted animation ends with false: a banner that became current again meanwhile
        // must not be removed.
        if (isFinished) scheduleOnRN(onGone, id);
      }),
    );
  }, [isCurrent, lift, onGone, id]);
  // biome-ignore lint/correctness/useExhaustiveDependencies(repetitions): what is told again stays anew
  useEffect(() => {
    // A pause clears the timer, and afterwards the full time runs again, not the rest of it. A
    // title of 10 characters and a message of 20 stay 3000 + 30 * 60 = 4800 ms.
    if (!isCurrent || isPaused) return;
    const timer = setTimeout(close, getStay(title, message));
    return () => clearTimeout(timer);
  }, [isCurrent, isPaused, repetitions, close, title, message]);

  const swipe = useMemo(
    () =>
      Gesture.Pan()
        .activeOffsetY([-6, 6])
        .onStart(() => {
          scheduleOnRN(touchClaims.claim);
        })
        .onUpdate(({ translationY }) => {
          // It hangs from the top: down it hardly gives way.
          swipedBy.set(translationY < 0 ? translationY : translationY / 8);
        })
        .onEnd(({ translationY, velocityY }) => {
          // Either is enough: a slow pull of 30 pixels, or a short flick at 400 a second. Up is
          // negative, hence the minus signs.
          const isSwipedAway = translationY < -SWIPE_DISTANCE || velocityY < -SWIPE_VELOCITY;
          // When swiped away, swipedBy keeps its value, so the banner rises on from where the
          // finger left it. Gesture callbacks run on the UI thread, so cancel has to be scheduled
          // on the JavaScript one.
          if (isSwipedAway) scheduleOnRN(cancel);
          else swipedBy.set(withTiming(0, rising));
        }),
    [swipedBy, cancel],
  );
  // With a height of 80 and an inset of 40, a lift of 1 moves it up by 80 + 40 + 24 = 144. From
  // its place at 48 it gets to -96, and its lower edge ends 16 pixels above the screen.
  const style = useAnimatedStyle(() => ({
    transform: [{ translateY: swipedBy.get() - lift.get() * (height.get() + top + Spacing.S24) }],
  }));
  const { color, icon } = toastKinds[kind];
  // Enlarged, the same words take more lines.
  const fontScale = useFontScale();
  return (
    <GestureDetector gesture={swipe}>
      <Animated.View
        ref={touchClaims.area}
        style={[styles.place, { top: top + Spacing.S8 }, style]}
        pointerEvents={isCurrent ? 'auto' : 'none'}
        onLayout={({ nativeEvent }) => height.set(nativeEvent.layout.height)}
      >
        <Pressable
          style={dimmedWhilePressed([styles.banner, { backgroundColor: color }], 0.9)}
          role="alert"
          aria-live="assertive"
          onPress={onTap}
        >
          <Icon name={icon} color="WHITE" size="MEDIUM" />
          <View style={styles.texts}>
            {title !== '' && (
              <Text size={16} weight="bold" color="WHITE" numberOfLines={Math.ceil(3 * fontScale)}>
                {title}
              </Text>
            )}
            {message !== '' && (
              <Text size="MEDIUM" weight="medium" color="WHITE" numberOfLines={Math.ceil(5 * fontScale)}>
                {message}
              </Text>
            )}
          </View>
        </Pressable>
      </Animated.View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  place: { position: 'absolute', left: Spacing.S8, right: Spacing.S8 },
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S12,
    minHeight: 56,
    paddingHorizontal: Spacing.S16,
    paddingVertical: Spacing.S8,
    borderRadius: Radius.MEDIUM,
    boxShadow: '0px 4px 16px rgba(0, 0, 0, 0.25)',
  },
  texts: { flex: 1, gap: Spacing.S2 },
});
