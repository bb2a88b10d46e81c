/*
 * Draws progress as a row of segments. `Stepper` works out from `selected` which are full and
 * which one may animate, and `Step` turns that into a width. The active state is part of the key,
 * so a segment that changes it is mounted anew and starts empty.
 */
import { memo, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { Color, ColorStyle, PixelSize, Spacing } from '../theme';

const filling = { duration: 400, easing: Easing.linear };

type StepProps = { active: boolean; withSpacer: boolean; animated: boolean };

export const Step = memo(function Step({ active, withSpacer, animated }: StepProps) {
  const progress = useSharedValue(0);
  useEffect(() => {
    const target = active ? 1 : 0;
    // Set outright, the target also ends a fill that is still running when the next step is
    // reached.
    progress.set(animated ? withTiming(target, filling) : target);
  }, [active, animated, progress]);
  const fillStyle = useAnimatedStyle(() => ({ width: `${progress.get() * 100}%` }));
  return (
    <View style={[styles.track, withSpacer && styles.spaced]}>
      <Animated.View style={[styles.fill, fillStyle]} />
    </View>
  );
});

type StepperProps = {
  steps: number;
  /** From 0, and -1 before the first. */
  selected: number;
};

/** Shows how far one has come. Only the step just reached fills before one's eyes. */
export const Stepper = memo(function Stepper({ steps, selected }: StepperProps) {
  // Still false in the first render, so steps already reached then appear full at once.
  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = true;
  }, []);
  return (
    <View style={styles.row} role="progressbar" aria-valuemin={0} aria-valuemax={steps} aria-valuenow={selected + 1}>
      {Array.from({ length: steps }, (_, index) => {
        // When `selected` goes from 0 to 2, segments 1 and 2 are mounted anew: 1 is full at once,
        // 2 fills over 400 ms.
        const active = index <= selected;
        return (
          <Step
            // biome-ignore lint/suspicious/noArrayIndexKey: a segment is its position, and one whose state changes starts anew
            key={`${index}-${active}`}
            active={active}
            withSpacer={index < steps - 1}
            animated={isShown.current && index === selected}
          />
        );
      })}
    </View>
  );
});

const styles = StyleSheet.create({
  row: { flexGrow: 1, flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center' },
  track: {
    flexGrow: 1,
    height: PixelSize.S4,
    borderRadius: 100,
    overflow: 'hidden',
    backgroundColor: ColorStyle.BACKGROUND_STANDARD,
  },
  spaced: { marginRight: Spacing.S8 },
  fill: { height: PixelSize.S4, backgroundColor: Color.YELLOW_ZELFOR },
});
