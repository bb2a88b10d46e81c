/*
 * Lays three layers over the preview, each with a progress of its own that serves as its opacity.
 * The handle is put into a ref that the camera's state holds, so other components start the
 * animations without drawing this one again. Each animation jumps to full and then runs down to
 * nothing.
 */
import { useImperativeHandle } from 'react';
import { StyleSheet } from 'react-native';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated';
import { Color } from 'shared/uiKit';
import { animationDurations } from 'shared/uiKit/theme';
import { CameraSignalContext, useSafeContext } from '../state';
import type { AnimatedCameraOverlayHandle } from './types';

/** There at once, then gone little by little. */
function flash(progress: SharedValue<number>, delay: number, duration: number): void {
  // Without this jump a layer at rest would fade from 0 to 0 and show nothing. A call in the
  // middle of a fade starts again from full.
  progress.set(1);
  progress.set(withDelay(delay, withTiming(0, { duration })));
}

const useOpacity = (progress: SharedValue<number>) => useAnimatedStyle(() => ({ opacity: progress.get() }));

/** What covers the preview for a moment: black after a photo, black with a white border while its form changes. */
export function AnimatedCameraOverlay() {
  const { animatedCameraOverlay } = useSafeContext(CameraSignalContext);
  const fadeProgress = useSharedValue(0);
  const borderProgress = useSharedValue(0);
  const snapProgress = useSharedValue(0);
  // Peeking gives the ref without following the signal. The ref is filled when the component
  // mounts and is null again once it's gone, hence the callers' optional calls.
  useImperativeHandle(
    animatedCameraOverlay.peek(),
    (): AnimatedCameraOverlayHandle => ({
      animateFade: () =>
        flash(fadeProgress, animationDurations.CAMERA_FADE_DELAY, animationDurations.CAMERA_FADE_DURATION),
      animateBorder: () =>
        flash(borderProgress, animationDurations.CAMERA_BORDER_DELAY, animationDurations.CAMERA_BORDER_DURATION),
      animateSnap: () => flash(snapProgress, 0, animationDurations.CAMERA_SNAP_DURATION),
    }),
    [fadeProgress, borderProgress, snapProgress],
  );
  // Later layers lie on top: the white border stays visible above the black fade when both run at
  // once.
  return (
    <>
      <Animated.View style={[styles.layer, styles.black, useOpacity(fadeProgress)]} />
      <Animated.View style={[styles.layer, styles.border, useOpacity(borderProgress)]} />
      <Animated.View style={[styles.layer, styles.black, useOpacity(snapProgress)]} />
    </>
  );
}

const styles = StyleSheet.create({
  layer: { position: 'absolute', inset: 0, pointerEvents: 'none' },
  black: { backgroundColor: Color.BLACK },
  border: { borderWidth: 3, borderColor: Color.WHITE },
});
