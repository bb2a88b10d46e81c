/*
 * Draws the panel of an action sheet, with an optional header and title, and beneath it a white
 * block as high as the keyboard. The room comes from `BottomSheetContext` and the keyboard height
 * from an animated value, and both animated styles read that same value. What the panel gives up
 * as the keyboard rises, the block takes, so the two must change together.
 */
import { type ReactNode, useContext } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useAnimatedKeyboardHeight } from '../phone/keyboard';
import { BottomSheetContext } from '../sheet/bottom/BottomSheetContext';
import { Text } from '../text';
import { Color, ColorStyle, Radius, Spacing, styleObject } from '../theme';

/**
 * How much of the room above the keyboard a panel without `maxHeight` may fill.
 */
const GREATEST_SHARE = 0.75;

type ActionSheetTitleProps = { title: string; subtitle?: string };

/**
 * An empty subtitle counts as none: the title is then of regular weight and stands alone.
 */
export const ActionSheetTitle = ({ title, subtitle }: ActionSheetTitleProps) => (
  <View style={styles.titleBlock}>
    <Text
      size={16}
      color="FONT_LOW_EMPHASIS"
      weight={subtitle ? 'bold' : 'regular'}
      style={styles.centred}
      accessibilityRole="header"
    >
      {title}
    </Text>
    {subtitle ? (
      <Text size="SUBTITLE" color="FONT_LOW_EMPHASIS" style={styles.centred}>
        {subtitle}
      </Text>
    ) : null}
  </View>
);

type ActionSheetLayoutContentProps = {
  /** In pixels. The panel is then that high, as far as there is room. */
  maxHeight?: number;
  header?: ReactNode;
  title?: string;
  /**
   * Needs a `title`; without one it is not drawn.
   */
  subtitle?: string;
  children?: ReactNode;
};

/** The white panel of an action sheet, above the keyboard. */
export function ActionSheetLayoutContent({
  maxHeight,
  header,
  title,
  subtitle,
  children,
}: ActionSheetLayoutContentProps) {
  const { availableHeight } = useContext(BottomSheetContext);
  const window = useWindowDimensions();
  const keyboardHeight = useAnimatedKeyboardHeight();
  // An available height of 0 falls back to that of the window. With 800 available and a keyboard
  // of 300, 500 remain: a panel without `maxHeight` grows with its content up to 375, one with 600
  // is exactly 500 high, and one with 400 stays at 400.
  const panelStyle = useAnimatedStyle(() => {
    const available = (availableHeight.get() || window.height) - keyboardHeight.get();
    return maxHeight === undefined
      ? { maxHeight: available * GREATEST_SHARE }
      : { height: Math.min(maxHeight, available) };
  });
  // Lifts the panel by the height of the keyboard and continues its white surface behind it.
  const spaceStyle = useAnimatedStyle(() => ({ height: keyboardHeight.get() }));
  return (
    <>
      <Animated.View style={[styles.panel, panelStyle]}>
        {header && <View style={styleObject.borderBottom}>{header}</View>}
        {title ? <ActionSheetTitle title={title} subtitle={subtitle} /> : null}
        {children}
      </Animated.View>
      <Animated.View style={[styles.surface, spaceStyle]} />
    </>
  );
}

/**
 * The panel hides its overflow so that a header or children with their own background do not cover
 * the rounded top corners.
 */
const styles = StyleSheet.create({
  surface: { backgroundColor: Color.WHITE },
  panel: {
    backgroundColor: Color.WHITE,
    borderTopLeftRadius: Radius.LARGE,
    borderTopRightRadius: Radius.LARGE,
    overflow: 'hidden',
  },
  titleBlock: { padding: Spacing.S16, borderBottomWidth: 1, borderStyle: 'solid', borderColor: ColorStyle.SEPARATOR },
  centred: { textAlign: 'center' },
});
