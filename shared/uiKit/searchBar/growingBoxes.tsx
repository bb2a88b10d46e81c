/*
 * Provides two boxes with an animated width. One follows a number from its parent; the other is
 * told through a ref to widen or narrow, and reports each state of that movement. Both keep their
 * children mounted at any width.
 */
import { type ReactNode, type Ref, useEffect, useImperativeHandle } from 'react';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { useBooleanState, useLatest } from '../hooks';
import { type AnimationState, usePresence } from '../motion';

const timing = { duration: 175 };

type AnimatedGrowingBoxProps = { width: number; animated: boolean; children?: ReactNode };

/** Its width follows the given one, at once or smoothly. */
export function AnimatedGrowingBox({ width, animated, children }: AnimatedGrowingBoxProps) {
  // Starts at the first width, so the box doesn't grow into place when it appears. Later widths
  // arrive through the effect, and a smooth change sets out from wherever the box is then.
  const current = useSharedValue(width);
  useEffect(() => current.set(animated ? withTiming(width, timing) : width), [current, width, animated]);
  const style = useAnimatedStyle(() => ({ width: current.get() }));
  return <Animated.View style={style}>{children}</Animated.View>;
}

export type GrowingBoxHandle = { animateGrow(): void; animateShrink(): void };

type SimpleAnimatedGrowingBoxProps = {
  ref?: Ref<GrowingBoxHandle>;
  minWidth: number;
  maxWidth: number;
  setAnimationState: (state: AnimationState) => void;
  onAnimationStateChange?: (state: AnimationState) => void;
  children?: ReactNode;
};

/** Widens and narrows on command, between two widths. */
export function SimpleAnimatedGrowingBox(props: SimpleAnimatedGrowingBoxProps) {
  const { ref, minWidth, maxWidth, children } = props;
  const [isWide, animateGrow, animateShrink] = useBooleanState();
  useImperativeHandle(ref, () => ({ animateGrow, animateShrink }), [animateGrow, animateShrink]);
  const { animationState, progress } = usePresence({ open: isWide, timing });
  // Holds the newest callbacks outside the dependencies of the effect. It reports once on mounting
  // and then when the state changes, not whenever a parent passes new functions.
  const latest = useLatest(props);
  useEffect(() => {
    latest.current.setAnimationState(animationState);
    latest.current.onAnimationStateChange?.(animationState);
  }, [latest, animationState]);
  // From 0 to 236 with progress at 0.5 the box is 118 wide. A new maxWidth counts at once, without
  // an animation of its own. What doesn't fit is clipped, so a field in a box of width 0 is out of
  // sight but can still take the focus.
  const style = useAnimatedStyle(() => ({ width: minWidth + (maxWidth - minWidth) * progress.get() }));
  return <Animated.View style={[{ overflow: 'hidden' }, style]}>{children}</Animated.View>;
}
