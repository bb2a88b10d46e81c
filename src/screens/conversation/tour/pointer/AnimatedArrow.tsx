/*
 * Animates an arrow between two points beside the hole, resting point and nearer point both being
 * worked out from the hole and the placement.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import { Icon } from 'shared/uiKit';
import { ARROW_SIZE, type ArrowPlacement, getArrowAngle, getBaseArrowPosition, getFinalArrowPosition } from './arrow';
import type { Hole } from './hole';

const motion = { duration: 500, easing: Easing.linear };

/** Moves to and fro beside the hole. */
export function AnimatedArrow({ hole, placement }: { hole: Hole; placement: ArrowPlacement }) {
  const position = useSharedValue(getBaseArrowPosition(hole, placement));
  // Starts afresh for each new hole object. useHole hands out the same object while the
  // measurements are equal, or the arrow would jump back at each measuring.
  useEffect(() => {
    const start = getBaseArrowPosition(hole, placement);
    // A timing starts from the current value, so without this the arrow would swing from where the
    // former hole had it.
    position.set(start);
    // -1 repeats without end, and true runs every other round backwards.
    position.set(withRepeat(withTiming(getFinalArrowPosition(start, placement), motion), -1, true));
    return () => cancelAnimation(position);
  }, [hole, placement, position]);
  const moving = useAnimatedStyle(() => ({ left: position.get().x, top: position.get().y }));
  return (
    <Animated.View
      pointerEvents="none"
      style={[styles.arrow, { transform: [{ rotate: `${getArrowAngle(placement)}deg` }] }, moving]}
    >
      <Icon name="arrow-right" size={ARROW_SIZE} color="WHITE" />
    </Animated.View>
  );
}

const styles = StyleSheet.create({ arrow: { position: 'absolute' } });
