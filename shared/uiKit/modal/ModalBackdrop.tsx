import { StyleSheet } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { Pressable } from '../pressable';
import { Color } from '../theme';

const BACKDROP_OPACITY = 0.4;

type ModalBackdropProps = {
  /** From 0 (nothing dimmed) to 1. */
  progress: SharedValue<number>;
  onPress: () => void;
};

/** Dims the screen behind a popup or a menu. */
export function ModalBackdrop({ progress, onPress }: ModalBackdropProps) {
  const style = useAnimatedStyle(() => ({ opacity: progress.get() * BACKDROP_OPACITY }));
  return (
    <>
      <Animated.View style={[StyleSheet.absoluteFill, { backgroundColor: Color.BLACK }, style]} />
      {/* Screen readers leave by the back button, as on the whole phone. */}
      <Pressable
        style={StyleSheet.absoluteFill}
        aria-hidden
        importantForAccessibility="no"
        tabIndex={-1}
        onPress={() => onPress()}
      />
    </>
  );
}
