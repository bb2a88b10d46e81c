/*
 * Gives the preview its frame and lets it change form without asking too much of the camera. The
 * label chosen in the camera's state becomes a ratio; once the preview is ready, the frame's
 * animated ratio moves there, and when it arrives, the ratio that the camera view gets follows. So
 * two ratios live side by side, and they differ while the frame is on its way.
 */
import { device } from 'platform/device';
import { useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions } from 'react-native';
import Animated, { useAnimatedReaction, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { ASPECT_RATIO_FOR_LABEL, type AspectRatioLabel } from 'shared/core/modules/memory';
import { Identity } from 'shared/uiKit';
import { animationDurations } from 'shared/uiKit/theme';
import { HEADER_HEIGHT } from '../header/geometry';
import { CameraSignalContext, useSafeContext, useSignalValue } from '../state';
import { AnimatedCameraOverlay } from './AnimatedCameraOverlay';
import { CameraWithGestures } from './CameraWithGestures';
import { withAspectRatioLabel } from './withCameraSelection';

const { CAMERA_APPEAR_FADE_DELAY, CAMERA_FORMAT_MORPH } = animationDurations;

function BoundedCamera({ aspectRatioLabel }: { aspectRatioLabel: AspectRatioLabel }) {
  const aspectRatio = ASPECT_RATIO_FOR_LABEL[aspectRatioLabel];
  const camera = useSafeContext(CameraSignalContext);
  const isReady = useSignalValue(camera.isReady);
  const [aspectRatioForCameraView, setAspectRatioForCameraView] = useState(aspectRatio);
  const animatedAspectRatio = useSharedValue(aspectRatio);
  const opacityNotReady = useSharedValue(0);

  // The frame is transparent until the first picture is there, then fades in.
  useEffect(() => {
    if (isReady) opacityNotReady.set(withTiming(1, { duration: CAMERA_APPEAR_FADE_DELAY }));
  }, [isReady, opacityNotReady]);

  const { animatedCameraOverlay } = camera;
  useEffect(() => {
    // Both ratios start from the same label, so nothing flashes when the screen opens. A label
    // chosen before the preview is ready is caught up with when it is, as the effect runs again.
    if (!isReady || animatedAspectRatio.get() === aspectRatio) return;
    // Elsewhere the frame takes its new form at once, without border or fade.
    if (device.operatingSystem !== 'ios') return animatedAspectRatio.set(aspectRatio);
    animatedCameraOverlay.peek().current?.animateBorder();
    animatedCameraOverlay.peek().current?.animateFade();
    animatedAspectRatio.set(withTiming(aspectRatio, { duration: CAMERA_FORMAT_MORPH }));
  }, [isReady, aspectRatio, animatedAspectRatio, animatedCameraOverlay]);

  // The camera takes a while to change its form: it's asked once, when the frame has changed.
  useAnimatedReaction(
    () => animatedAspectRatio.get() === aspectRatio,
    (hasReachedTargetedAspectRatio, before) => {
      // Only the step from "not there" to "there" counts. At the first run `before` is null: the
      // state is then set to the ratio it already has.
      if (hasReachedTargetedAspectRatio && !before) scheduleOnRN(setAspectRatioForCameraView, aspectRatio);
    },
    [aspectRatio],
  );

  const { width, height } = useWindowDimensions();
  // In a wide window the tallest photos would be mostly out of sight.
  const wholeInSight = width > height && { width: (height - HEADER_HEIGHT) / ASPECT_RATIO_FOR_LABEL['16:9'] };
  // The ratios here are height by width, the style wants width by height: with a ratio of 1.5, a
  // frame 400 wide becomes 600 high.
  const frame = useAnimatedStyle(() => ({
    aspectRatio: 1 / animatedAspectRatio.get(),
    opacity: opacityNotReady.get(),
  }));
  return (
    <Animated.View style={[styles.frame, wholeInSight, frame]}>
      <CameraWithGestures aspectRatio={aspectRatioForCameraView} />
      <AnimatedCameraOverlay />
    </Animated.View>
  );
}

/** The preview in the form of the photos, below the header. */
export const CameraWithBounds = withAspectRatioLabel(BoundedCamera, Identity);

const styles = StyleSheet.create({
  frame: { alignSelf: 'center', width: '100%', marginTop: HEADER_HEIGHT, overflow: 'hidden' },
});
