import { useMemo } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  type SharedValue,
  useAnimatedReaction,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useLatest } from '../hooks';
import { Color, Radius } from '../theme';
import { usePossiblySharedValue } from './usePossiblySharedValue';

const BAR_HEIGHT = 2;
/** Large enough for a gloved thumb. */
const DOT_HITBOX_HEIGHT = 80;
/**
 * While it slides, the touch area reaches beyond any screen. The recogniser misses a move that crosses the area's edge,
 * and a quick finger is ahead of the dot: its last moves would be lost.
 */
const SLIDING_HITBOX_HEIGHT = 4000;
const DOT_SIZE = 14;
const pressFeedback = { duration: 100 };

type SliderProps = {
  value: number | SharedValue<number>;
  min: number;
  max: number;
  onBeginSlide?: () => void;
  /** Told the filled part of the bar, from 0 to 1. */
  onSlide?: (fraction: number) => void;
  /** The finger has let go at this value. */
  onSeek: (value: number) => void;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** A bar with a dot to drag. While nobody does, the dot follows the value without anything being drawn again. */
export function Slider({ value, min, max, onBeginSlide, onSlide, onSeek, disabled = false, style }: SliderProps) {
  const sharedValue = usePossiblySharedValue(value);
  const isGesturing = useSharedValue(false);
  const x = useSharedValue(0);
  const startX = useSharedValue(0);
  const touchX = useSharedValue(0);
  const width = useSharedValue(0);

  useAnimatedReaction(
    () => {
      const fraction = (sharedValue.get() - min) / (max - min);
      return { isFree: !isGesturing.get(), x: Math.min(1, Math.max(0, fraction || 0)) * width.get() };
    },
    (next, previous) => {
      // Let go, the dot waits where it is for the value to come there.
      if (next.isFree && next.x !== previous?.x) x.set(next.x);
    },
    [min, max],
  );

  const latest = useLatest({ onBeginSlide, onSlide, onSeek });
  const gesture = useMemo(() => {
    const begin = () => latest.current.onBeginSlide?.();
    const slide = (fraction: number) => latest.current.onSlide?.(fraction);
    const seek = (fraction: number) => latest.current.onSeek(min + fraction * (max - min));
    return (
      Gesture.Pan()
        .enabled(!disabled)
        // Nothing else wants a touch on the dot: it needn't move far to be a slide.
        .minDistance(1)
        .shouldCancelWhenOutside(false)
        .onBegin(({ absoluteX }) => {
          isGesturing.set(true);
          touchX.set(absoluteX);
          scheduleOnRN(begin);
        })
        .onStart(() => {
          startX.set(x.get());
        })
        .onUpdate(({ absoluteX }) => {
          x.set(Math.min(width.get(), Math.max(0, startX.get() + absoluteX - touchX.get())));
          scheduleOnRN(slide, x.get() / width.get());
        })
        // Comes also after a mere touch, which has begun a slide that would otherwise never end.
        .onFinalize(() => {
          if (!isGesturing.get()) return;
          isGesturing.set(false);
          scheduleOnRN(seek, width.get() > 0 ? x.get() / width.get() : 0);
        })
    );
  }, [disabled, min, max, isGesturing, x, startX, touchX, width, latest]);

  const filledStyle = useAnimatedStyle(() => ({ width: x.get() }));
  const hitboxStyle = useAnimatedStyle(() => {
    const side = isGesturing.get() ? SLIDING_HITBOX_HEIGHT : DOT_HITBOX_HEIGHT;
    return {
      width: side,
      height: side,
      top: (BAR_HEIGHT - side) / 2,
      transform: [{ translateX: x.get() - side / 2 }],
    };
  });
  const dotStyle = useAnimatedStyle(() => ({
    transform: [{ scale: withTiming(isGesturing.get() ? 1.4 : 1, pressFeedback) }],
  }));
  return (
    <View style={[styles.bar, style]} onLayout={({ nativeEvent: { layout } }) => width.set(layout.width)}>
      <Animated.View style={[styles.filled, filledStyle]} />
      <GestureDetector gesture={gesture}>
        <Animated.View style={[styles.hitbox, hitboxStyle]}>
          <Animated.View style={[styles.dot, dotStyle]} />
        </Animated.View>
      </GestureDetector>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { height: BAR_HEIGHT, borderRadius: 2, backgroundColor: 'grey' },
  filled: { height: BAR_HEIGHT, backgroundColor: Color.WHITE },
  hitbox: {
    position: 'absolute',
    left: 0,
    borderRadius: Radius.MAXIMUM,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: { width: DOT_SIZE, height: DOT_SIZE, borderRadius: Radius.MAXIMUM, backgroundColor: Color.WHITE },
});
