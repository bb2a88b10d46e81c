/*
 * Draws the shutter as a white ring around a disc and connects it to the gestures of
 * `useShutterGesture`. The gestures write `buttonStatus`, and the disc's animated style reads it,
 * so colour and size follow the finger without a React render. Screen readers go past the
 * gestures: their activation calls `onTakePhoto` directly.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, withTiming } from 'react-native-reanimated';
import { Color, Radius } from 'shared/uiKit';
import { animationDurations } from 'shared/uiKit/theme';
import { CAMERA_BUTTON_SIZE } from './geometry';
import { type ShutterGestureOptions, useShutterGesture } from './useShutterGesture';

/**
 * The keys are the values of `ButtonStatus`, by which the style looks up its disc. A new status
 * needs an entry here, or the lookup yields undefined and taking it apart throws.
 */
const discs = {
  default: { color: Color.WHITE, scale: 1 },
  pressed: { color: Color.GREY_ANTIFLASH, scale: 0.95 },
  'long-pressed': { color: Color.RED_SAVOY, scale: 0.95 },
} as const;

const morph = { duration: animationDurations.CAMERA_BUTTON_MORPH };

/** The shutter. */
export function CameraButton(props: ShutterGestureOptions) {
  const { t } = useTranslation();
  const { gesture, buttonStatus } = useShutterGesture(props);
  const discStyle = useAnimatedStyle(() => {
    const { color, scale } = discs[buttonStatus.get()];
    return { backgroundColor: withTiming(color, morph), transform: [{ scale: withTiming(scale, morph) }] };
  });
  return (
    <GestureDetector gesture={gesture}>
      <View
        accessible
        accessibilityRole="button"
        accessibilityLabel={t('fromCamera')}
        accessibilityHint={props.preventRecording ? undefined : t('camera.recordVideoHint')}
        // Screen readers touch nothing: they say what is to be done.
        accessibilityActions={[{ name: 'activate' }]}
        onAccessibilityAction={props.onTakePhoto}
        style={styles.ring}
      >
        <Animated.View style={[styles.disc, discStyle]} />
      </View>
    </GestureDetector>
  );
}

/**
 * The ring's 80 points less 5 of border on each side leave 70, so the disc of 64 has a gap of 3
 * all round. Pressed, at a scale of 0.95, it is 60.8 across.
 */
const styles = StyleSheet.create({
  ring: {
    width: CAMERA_BUTTON_SIZE,
    height: CAMERA_BUTTON_SIZE,
    borderRadius: Radius.MAXIMUM,
    borderWidth: 5,
    borderColor: Color.WHITE,
    boxShadow: '0 0 4px rgba(0, 0, 0, 0.25)',
    alignItems: 'center',
    justifyContent: 'center',
  },
  disc: { width: 64, height: 64, borderRadius: Radius.MAXIMUM },
});
