/*
 * Shows a ring at a point that is handed in through a ref in the camera's state. One progress
 * value drives its opacity, border and size together, so at 0 nothing of it is seen.
 */
import { useImperativeHandle } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSequence, withSpring } from 'react-native-reanimated';
import { Color } from 'shared/uiKit';
import { CameraSignalContext, useSafeContext } from '../state';
import type { FocusIndicatorHandle } from './types';

const SIZE = 55;
const BORDER_WIDTH = 3;

/** The ring that shows for a moment where the camera was told to focus. */
export function FocusIndicator() {
  const { focusIndicatorOverlay } = useSafeContext(CameraSignalContext);
  const position = useSharedValue<{ x: number; y: number } | undefined>(undefined);
  const progress = useSharedValue(0);
  useImperativeHandle(
    focusIndicatorOverlay.peek(),
    (): FocusIndicatorHandle => ({
      setFocusIndicatorPosition({ x, y }) {
        // The point becomes the ring's centre: for an x of 100 the left edge lies at 72.5, as half
        // of 55 is 27.5.
        position.set({ x: x - SIZE / 2, y: y - SIZE / 2 });
        // A new tap starts from nothing, even while the former ring is still showing.
        progress.set(0);
        progress.set(withSequence(withSpring(1, { stiffness: 200, mass: 0.8 }), withSpring(0)));
      },
    }),
    [position, progress],
  );
  // Scaling stands last in the list, so it doesn't shrink the way to the point.
  const look = useAnimatedStyle(() => {
    const place = position.get();
    const shown = progress.get();
    return {
      opacity: shown,
      borderWidth: shown * BORDER_WIDTH,
      transform: place ? [{ translateY: place.y }, { translateX: place.x }, { scale: shown }] : [],
    };
  });
  return <Animated.View style={[styles.ring, look]} />;
}

const styles = StyleSheet.create({
  ring: {
    position: 'absolute',
    top: 0,
    left: 0,
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    borderColor: Color.WHITE,
    pointerEvents: 'none',
  },
});
