/*
 * Draws one round zoom button that shows the live factor while the zoom lies in its range, and
 * lights up and grows when selected. A tap stores the range's lower end in the shared
 * `targetedZoom` and animates the zoom towards it. While a target is set no pill holds the zoom;
 * when the parent clears it on arrival, the pill whose range contains the zoom takes over.
 */
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  type SharedValue,
  useAnimatedReaction,
  useAnimatedStyle,
  useDerivedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { constants } from 'shared/core/domain/constants';
import { AnimatedText, alphaHex, Color, PixelSize, Radius, Spacing } from 'shared/uiKit';
import { animationDurations } from 'shared/uiKit/theme';
import { RotateWithDevice } from '../../orientation';
import { CameraSignalContext, useSafeContext, useSignalValue } from '../../state';
import { giveLightFeedback } from '../giveLightFeedback';
import { getZoomDisplayValue, isValueInZoomRange, type ZoomRange } from './zoomRanges';

type ZoomIndicatorPillProps = {
  zoom: SharedValue<number>;
  zoomRange: ZoomRange;
  /** Gives the factor as users count it. */
  zoomInterpolator: (zoom: number) => number;
  /**
   * Silences only the tick on entering the range; the tap itself gives none either way.
   */
  disableHaptics: boolean;
};

/** Shows the zoom while it is in the pill's range, else where the range begins. A press leads there. */
export function ZoomIndicatorPill({ zoom, zoomRange, zoomInterpolator, disableHaptics }: ZoomIndicatorPillProps) {
  const targetedZoom = useSignalValue(useSafeContext(CameraSignalContext).targetedZoom);
  const [threshold] = zoomRange.range;

  // Without the check for a target, an animation from 1 to 6 would light up and tick the pill of
  // [2, 6) on its way.
  const holdsZoom = useDerivedValue(
    () => targetedZoom.get() === undefined && isValueInZoomRange(zoom.get(), zoomRange),
  );
  const text = useDerivedValue(() => getZoomDisplayValue(zoomInterpolator(holdsZoom.get() ? zoom.get() : threshold)));
  // Ticks when the zoom enters the range, not on each change within it. After a tap this comes on
  // arrival, when the target is cleared. The haptics are called on the React Native thread, as
  // this reaction runs on the UI thread.
  useAnimatedReaction(
    () => holdsZoom.get(),
    (holds, before) => {
      if (holds && !before && !disableHaptics) scheduleOnRN(giveLightFeedback);
    },
  );

  const gesture = useMemo(
    () =>
      Gesture.Tap().onEnd((_event, isTap) => {
        if (!isTap) return;
        // The target is set before the animation starts, so that the zoom doesn't move while the
        // pills still go by its value.
        targetedZoom.set(threshold);
        zoom.set(withTiming(threshold, { duration: constants.CAMERA_PILL_ZOOM_TIME }));
      }),
    [targetedZoom, threshold, zoom],
  );

  // The tapped pill is highlighted at once by the target. On arrival `holdsZoom` keeps it so,
  // because a range includes its lower end.
  const isSelected = useDerivedValue(() => targetedZoom.get() === threshold || holdsZoom.get());
  const pillStyle = useAnimatedStyle(() => ({
    transform: [{ scale: withTiming(isSelected.get() ? 1.2 : 1, { duration: animationDurations.QUICK_SCALE }) }],
  }));
  const textStyle = useAnimatedStyle(() => ({ color: isSelected.get() ? Color.YELLOW_ZELFOR : Color.WHITE }));
  return (
    <GestureDetector gesture={gesture}>
      <View
        accessible
        accessibilityRole="button"
        accessibilityLabel={getZoomDisplayValue(zoomInterpolator(threshold))}
        style={styles.touchArea}
      >
        <Animated.View style={[styles.pill, pillStyle]}>
          <RotateWithDevice>
            <AnimatedText text={text} style={[styles.text, textStyle]} />
          </RotateWithDevice>
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  // The areas meet, so that a gloved finger between two pills hits one of them.
  touchArea: { padding: Spacing.S8 },
  pill: {
    width: PixelSize.S40,
    height: PixelSize.S40,
    borderRadius: Radius.MAXIMUM,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: alphaHex(Color.BLACK, 0.5),
  },
  text: { width: PixelSize.S40, textAlign: 'center', fontSize: 10, fontFamily: 'Apercu-Bold' },
});
