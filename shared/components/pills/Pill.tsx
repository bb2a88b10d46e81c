/*
 * Draws a short value, with or without an icon, in a frame whose ends are half circles. The chosen
 * size gives the measures, and the font scale enlarges the height. The same content goes into a
 * plain view or, when there is something to do on a press, into a pressable one. Colours that
 * aren't given are derived: the text's from the background, the icon's from the text.
 */
import { memo } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { getContrastColorFromColor } from 'shared/components/colors';
import {
  Color,
  ColorStyle,
  type ColorValue,
  FontSize,
  Icon,
  type IconProps,
  IconSize,
  Pressable,
  resolveColor,
  Spacing,
  Text,
} from 'shared/uiKit';
import { useFontScale } from 'shared/uiKit/phone/textScale';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';

/** So that the top of an emoji isn't cut off. */
const ROOM_FOR_EMOJIS = 4;
const SMALL_PILL_HEIGHT = 16 + ROOM_FOR_EMOJIS;
/** Grows with the texts that people have enlarged. */
export const getSmallPillHeight = (fontScale: number): number => SMALL_PILL_HEIGHT * Math.max(fontScale, 1);
const EMPTY = '--';

/**
 * The heights are those at a font scale of 1, with the room for emojis included: 20 and 32.
 */
const sizes = {
  small: { height: SMALL_PILL_HEIGHT, text: FontSize.SMALL, gap: 2, icon: IconSize.MINI },
  medium: { height: 28 + ROOM_FOR_EMOJIS, text: FontSize.MEDIUM, gap: 4, icon: IconSize.SMALL },
} as const;

export type PillProps = {
  content?: string | number;
  icon?: IconProps['name'];
  /** The text's, when it isn't given. */
  iconColor?: ColorValue;
  /** Of the background. */
  color?: ColorValue;
  /** One that can be read on the background, when it isn't given. */
  textColor?: ColorValue;
  onPress?: () => void;
  withSpacer?: boolean;
  /** For a value that is still to be chosen. */
  withEmptyStyle?: boolean;
  withButtonStyle?: boolean;
  size?: keyof typeof sizes;
  style?: StyleProp<ViewStyle>;
};

/** A short word or value in a round frame. */
export const Pill = memo(function Pill({
  content,
  icon,
  color = 'BACKGROUND_STANDARD',
  textColor = getContrastColorFromColor(resolveColor(color)),
  iconColor,
  onPress,
  withSpacer = false,
  withEmptyStyle = false,
  withButtonStyle = false,
  size = 'medium',
  style,
}: PillProps) {
  const { height: standardHeight, text: textSize, gap, icon: iconSize } = sizes[size];
  const height = standardHeight * Math.max(useFontScale(), 1);
  const text = content ? String(content) : EMPTY;
  // The empty style overrules a given textColor, but an iconColor that is given still holds for
  // the icon.
  const shownColor = withEmptyStyle ? 'FONT_LOW_EMPHASIS' : textColor;
  // Later styles win. The caller's style may change the background, but not the height, the
  // rounding or the gap, which come after it. The empty and button styles stand last, as they
  // replace the background; with both set, the button's border and white background win.
  const frame = [
    styles.pill,
    { backgroundColor: resolveColor(color) },
    style,
    { height, borderRadius: height / 2, gap },
    withSpacer && styles.spacer,
    withEmptyStyle && styles.empty,
    withButtonStyle && styles.button,
  ];
  const inside = (
    <>
      {icon && <Icon name={icon} size={iconSize} color={iconColor ?? shownColor} />}
      <Text size={textSize} color={shownColor} numberOfLines={1} style={styles.text}>
        {text}
      </Text>
    </>
  );
  // Without onPress it's a plain view, which doesn't present itself as something to press.
  if (!onPress) return <View style={frame}>{inside}</View>;
  return (
    <Pressable accessibilityLabel={text} style={dimmedWhilePressed(frame)} onPress={onPress}>
      {inside}
    </Pressable>
  );
});

const styles = StyleSheet.create({
  pill: { flexDirection: 'row', alignItems: 'center', flexShrink: 1, paddingHorizontal: Spacing.S8 },
  text: { flexShrink: 1, maxWidth: 280 },
  spacer: { marginRight: Spacing.S4 },
  empty: {
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: ColorStyle.FONT_LOW_EMPHASIS,
    backgroundColor: Color.TRANSPARENT,
  },
  button: {
    borderWidth: 1,
    borderStyle: 'solid',
    borderColor: ColorStyle.FONT_HIGH_EMPHASIS,
    backgroundColor: Color.WHITE,
  },
});
