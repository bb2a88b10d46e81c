import { StyleSheet } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { Pressable } from '../pressable';
import { Color } from '../theme';

type ModalBackdropProps = {
  /** From 0 (nothing dimmed) to 1. */
  progress: SharedValue<number>;
  onPress: () => void;
  /** How dark it gets. */
  opacity?: number;
};

/** Dims the screen behind a popup or a menu. */
export function ModalBackdrop({ progress, onPress, opacity = 0.4 }: ModalBackdropProps) {
  const style = useAnimatedStyle(() => ({ opacity: progress.get() * opacity }));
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
