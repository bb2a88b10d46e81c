/*
 * Draws a round button whose label folds away, leaving a larger icon. A single shared value runs
 * between 0, folded, and 1, unfolded, and the four animated styles derive from it the drop, the
 * room for the icon, its scale and the visible width of the label, so they can't drift apart. The
 * label's own width is measured by layout and kept in state.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { interpolate, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { ColorStyle, Icon, type IconProps, IconSize, Pressable, Spacing, Text } from 'shared/uiKit';
import { animationDurations } from 'shared/uiKit/theme/animationDurations';

/** More than any label needs: inside of it the label is as wide as it wants to be. */
const ROOM_FOR_LABEL = 320;
/** The folded button stands lower by this much. */
const DROP = 6;

type FloatingActionButtonProps = {
  text: string;
  iconName: IconProps['name'];
  accessibilityLabel: string;
  /** Folds the label away, and enlarges the icon. */
  isTextHidden?: boolean;
  onPress: () => void;
};

/** Floats over a screen with the one thing that people do most there. */
export function FloatingActionButton(props: FloatingActionButtonProps) {
  const { text, iconName, accessibilityLabel, isTextHidden = false, onPress } = props;
  // Stays 0 until the first layout, so the label is not visible before it has been measured.
  const [labelWidth, setLabelWidth] = useState(0);
  /** From 0, folded, to 1. */
  const animatedLabelWidth = useSharedValue(isTextHidden ? 0 : 1);
  // On mount the value already is at its target, so nothing moves until isTextHidden changes.
  useEffect(() => {
    animatedLabelWidth.set(withTiming(isTextHidden ? 0 : 1, { duration: animationDurations.ADD_ROOM_MORPH }));
  }, [isTextHidden, animatedLabelWidth]);

  // Folded, the button stands 6 lower; half way it's 3, unfolded 0.
  const drop = useAnimatedStyle(() => ({ transform: [{ translateY: (1 - animatedLabelWidth.get()) * DROP }] }));
  // A scale doesn't affect layout. This box changes its real size along with the icon, so that the
  // button grows around it.
  const square = useAnimatedStyle(() => {
    const side = interpolate(animatedLabelWidth.get(), [0, 1], [IconSize.XLARGE, IconSize.MEDIUM]);
    return { width: side, height: side };
  });
  // The icon is drawn at medium size throughout and only scaled, reaching the extra large size
  // when folded.
  const enlarge = useAnimatedStyle(() => ({
    transform: [{ scale: interpolate(animatedLabelWidth.get(), [0, 1], [IconSize.XLARGE / IconSize.MEDIUM, 1]) }],
  }));
  // With a label of 120, half way shows 60 of it, and the rest is cut off by the hidden overflow.
  const clip = useAnimatedStyle(() => ({ width: animatedLabelWidth.get() * labelWidth }));
  return (
    <Animated.View style={drop}>
      <Pressable accessibilityLabel={accessibilityLabel} style={styles.button} onPress={onPress}>
        <Animated.View style={[styles.square, square]}>
          <Animated.View style={enlarge}>
            <Icon name={iconName} size="MEDIUM" color="WHITE" />
          </Animated.View>
        </Animated.View>
        <Animated.View style={[styles.clip, clip]}>
          <View style={styles.natural}>
            <Text
              weight="medium"
              color="WHITE"
              numberOfLines={1}
              style={styles.label}
              onLayout={({ nativeEvent }) => setLabelWidth(nativeEvent.layout.width)}
            >
              {text}
            </Text>
          </View>
        </Animated.View>
      </Pressable>
    </Animated.View>
  );
}

/**
 * The label sits in a box of fixed width inside the clip. Laid out in the clip itself, it would be
 * squeezed while folded and measured too narrow. Aligning it to the start keeps it from stretching
 * to the whole box, and its padding is part of the measured width.
 */
const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    padding: Spacing.S12,
    borderRadius: 32,
    backgroundColor: ColorStyle.ACTION_CTA,
    elevation: 10,
    shadowColor: ColorStyle.ACTION_CTA,
    shadowOffset: { width: 0, height: 5 },
    shadowOpacity: 0.25,
    shadowRadius: 10,
  },
  square: { alignItems: 'center', justifyContent: 'center' },
  clip: { overflow: 'hidden' },
  natural: { width: ROOM_FOR_LABEL, alignItems: 'flex-start' },
  label: { paddingHorizontal: Spacing.S8 },
});
