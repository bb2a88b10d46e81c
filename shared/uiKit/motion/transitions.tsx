import { type ReactNode, useMemo } from 'react';
import { type StyleProp, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import Animated, { Easing, useAnimatedStyle } from 'react-native-reanimated';
import { AnimationContext } from '../sheet/animationContext';
import { usePresence } from './usePresence';

const fading = { duration: 150, easing: Easing.out(Easing.quad) };
const sliding = { duration: 250, easing: Easing.bezier(0.25, 0.1, 0.25, 1) };
const instantly = { duration: 0 };

/** The second tap of a hasty finger must press neither what is on its way out nor what comes to light behind it. */
const getTouches = (visible: boolean) => (visible ? 'auto' : 'box-only');

type FadeInProps = {
  visible: boolean;
  disableInitialAnimation?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** Its children fade in and out with `visible`, and are gone in between. */
export function FadeIn({ visible, disableInitialAnimation, style, children }: FadeInProps) {
  const { isDrawn, progress } = usePresence({
    open: visible,
    timing: fading,
    isInitiallyThere: disableInitialAnimation,
  });
  const fadingStyle = useAnimatedStyle(() => ({ opacity: progress.get() }));
  if (!isDrawn) return null;
  return (
    <Animated.View style={[style, fadingStyle]} pointerEvents={getTouches(visible)}>
      {children}
    </Animated.View>
  );
}

/** The way that the content goes when it comes. */
export type SlideDirection = 'up' | 'down' | 'left' | 'right';

type SlideInProps = {
  visible: boolean;
  direction?: SlideDirection;
  disableAnimation?: boolean;
  zIndex?: number;
  /** As large as the content, in place of the whole area. */
  fitContent?: boolean;
  children?: ReactNode;
};

/** Its children slide over the area from outside and back again, and are gone in between. */
export function SlideIn({
  visible,
  direction = 'left',
  disableAnimation = false,
  zIndex,
  fitContent = false,
  children,
}: SlideInProps) {
  const timing = disableAnimation ? instantly : sliding;
  const { isDrawn, animationState, progress } = usePresence({
    open: visible,
    timing,
    isInitiallyThere: disableAnimation,
  });
  const animation = useMemo(() => ({ animationState }), [animationState]);
  const { width, height } = useWindowDimensions();
  const isVertical = direction === 'up' || direction === 'down';
  const distance = (isVertical ? height : width) * (direction === 'up' || direction === 'left' ? 1 : -1);
  const style = useAnimatedStyle(() => {
    const offset = (1 - progress.get()) * distance;
    return { transform: isVertical ? [{ translateY: offset }] : [{ translateX: offset }] };
  });
  if (!isDrawn) return null;
  return (
    // It stays in place while its content leaves: a second tap would go through where that has just been.
    <View
      style={[fitContent ? fitted[direction] : StyleSheet.absoluteFill, { zIndex }]}
      pointerEvents={getTouches(visible)}
    >
      <Animated.View style={[!fitContent && filling, style]}>
        <AnimationContext value={animation}>{children}</AnimationContext>
      </Animated.View>
    </View>
  );
}

const filling: ViewStyle = { flex: 1 };

/** Where a content smaller than the area rests: at the edge that it comes from. */
const fitted = StyleSheet.create({
  up: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  down: { position: 'absolute', left: 0, right: 0, top: 0 },
  left: { position: 'absolute', top: 0, bottom: 0, right: 0 },
  right: { position: 'absolute', top: 0, bottom: 0, left: 0 },
});
