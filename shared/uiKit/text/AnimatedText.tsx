import { type StyleProp, StyleSheet, TextInput, type TextStyle } from 'react-native';
import Animated, { type AnimatedStyle, type SharedValue, useAnimatedProps } from 'react-native-reanimated';
import { adaptText } from '../phone/textScale';
import { ColorStyle, FontSize } from '../theme';
import { getFontFamilyFromWeight } from './typeface';

const AnimatedTextInput = Animated.createAnimatedComponent(TextInput);

/** A short text that changes too often to be drawn anew each time. Only a text field lets the UI thread write into it. */
export function AnimatedText({
  text,
  style,
}: {
  text: SharedValue<string>;
  style?: StyleProp<AnimatedStyle<TextStyle>>;
}) {
  // Text fields have this property on every platform, but the types know only of its other names.
  const animatedProps = useAnimatedProps(() => ({ text: text.get() }) as object);
  return (
    <AnimatedTextInput
      aria-hidden
      importantForAccessibility="no"
      editable={false}
      pointerEvents="none"
      defaultValue={text.get()}
      animatedProps={animatedProps}
      allowFontScaling={false}
      style={[styles.text, style]}
    />
  );
}

const styles = StyleSheet.create({
  text: {
    ...adaptText({ fontSize: FontSize.MEDIUM }, false),
    fontFamily: getFontFamilyFromWeight('regular'),
    fontVariant: ['tabular-nums'],
    color: ColorStyle.FONT_HIGH_EMPHASIS,
    padding: 0,
  },
});
