/*
 * Animates its children's height between nothing and their measured size, and stops drawing them
 * once they have folded.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { animationDurations } from '../theme';
import { usePresence } from './usePresence';

const timing = { duration: animationDurations.COLLAPSIBLE };

/** Folds its children to nothing while it isn't open. */
export function Collapsible({ open, children }: { open: boolean; children?: ReactNode }) {
  const { isDrawn, progress } = usePresence({ open, timing, isInitiallyThere: true });
  const fullHeight = useSharedValue(0);
  // Halfway through, content of 200 is shown 100 high. At 1 the height is 'auto', so open content
  // can grow or shrink without an animation.
  const style = useAnimatedStyle(() => ({
    height: progress.get() === 1 ? 'auto' : progress.get() * fullHeight.get(),
  }));
  if (!isDrawn) return null;
  return (
    <Animated.View style={[{ overflow: 'hidden' }, style]}>
      <View onLayout={({ nativeEvent }) => fullHeight.set(nativeEvent.layout.height)}>{children}</View>
    </Animated.View>
  );
}
