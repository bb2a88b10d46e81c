import { StyleSheet } from 'react-native';
import Animated, { interpolate, interpolateColor, type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { adaptText } from '../phone/textScale';
import { Color, ColorStyle, FontSize, Spacing } from '../theme';

type FloatingLabelProps = {
  children: string;
  /** 0 in the place of the text, 1 above it. */
  floating: SharedValue<number>;
  /** 0 at rest, 1 while the field has the focus. */
  focus: SharedValue<number>;
  /** By how much texts are enlarged. */
  scale: number;
};

/** Names a field: like a placeholder while it's empty, else small at its top. */
export function FloatingLabel({ children, floating, focus, scale }: FloatingLabelProps) {
  const placeStyle = useAnimatedStyle(() => ({
    // Small letters need less of the field: a label that is cut at rest may then fit.
    width: floating.get() > 0 ? `${(100 * FontSize.BODY) / FontSize.SMALL}%` : '100%',
    transform: [
      { scale: interpolate(floating.get(), [0, 1], [1, FontSize.SMALL / FontSize.BODY]) },
      { translateY: interpolate(floating.get(), [0, 1], [20, 6]) * scale },
    ],
  }));
  const colorStyle = useAnimatedStyle(() => ({
    color: interpolateColor(focus.get(), [0, 1], [ColorStyle.FONT_LOW_EMPHASIS, Color.BLUE_SAVOY]),
  }));
  return (
    // The field itself says its name to whoever can't see it.
    <Animated.View style={[styles.place, placeStyle]} aria-hidden>
      <Animated.Text
        numberOfLines={1}
        allowFontScaling={scale !== 1}
        style={[adaptText(styles.text, scale !== 1), colorStyle]}
      >
        {children}
      </Animated.Text>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  place: {
    position: 'absolute',
    top: 0,
    left: 0,
    paddingRight: Spacing.S8,
    transformOrigin: 'left',
    pointerEvents: 'none',
  },
  text: {
    fontFamily: 'Apercu',
    fontSize: FontSize.BODY,
    lineHeight: FontSize.BODY,
    textAlign: 'left',
    // A "g" hangs out of so low a line, and would be cut off. This leaves the label where it is.
    paddingBottom: Spacing.S4,
    marginBottom: -Spacing.S4,
  },
});
