/*
 * Draws the surface of a bottom sheet, with rounded upper corners and an optional handle above the
 * content. Its greatest height follows the area the sheet may use, and its lower padding follows
 * the keyboard. Both are read from shared values in animated styles, so they change without a
 * React render.
 */
import { useContext, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from '../../hooks';
import { keyboard, useAnimatedKeyboardHeight } from '../../phone/keyboard';
import { ColorStyle, PixelSize, Radius, Spacing } from '../../theme';
import type { SheetPaperProps } from '../types';
import { useDismissKeyboardBehind } from '../useDismissKeyboardBehind';
import { BottomSheetContext } from './BottomSheetContext';
import { BOTTOM_SHEET_TOP_RADIUS } from './constants';

export function BottomSheetPaper({ withHandle, noPadding, noGap, noSafeAreaBottom, children }: SheetPaperProps) {
  const { availableHeight } = useContext(BottomSheetContext);
  const keyboardHeight = useAnimatedKeyboardHeight();
  const insets = useSafeAreaInsets();
  useDismissKeyboardBehind();
  // What `subscribe` returns becomes the effect's cleanup.
  useEffect(() => keyboard.subscribe(keyboard.revealField), []);

  // Kept free above the sheet, however tall its content is.
  const top = insets.top + Spacing.S40;
  const bottom = noSafeAreaBottom ? 0 : insets.bottom;
  // With 800 available and a `top` of 90, the surface grows to 710 at most.
  const surfaceStyle = useAnimatedStyle(() => ({ maxHeight: availableHeight.get() - top }));
  // The larger of the two, not their sum: a keyboard of 300 over an inset of 34 gives 300, and a
  // closed one gives 34.
  const innerStyle = useAnimatedStyle(() => ({ paddingBottom: Math.max(keyboardHeight.get(), bottom) }));
  return (
    <Animated.View style={[styles.surface, !noPadding && styles.padding, surfaceStyle]}>
      <Animated.View style={[styles.inner, innerStyle]}>
        <View style={[styles.column, !noGap && styles.gap]}>
          {withHandle && <View style={styles.handle} />}
          {children}
        </View>
      </Animated.View>
    </Animated.View>
  );
}

/**
 * `inner` and `column` may shrink, so tall content is held within the surface's greatest height
 * instead of pushing past it.
 */
const styles = StyleSheet.create({
  surface: {
    backgroundColor: ColorStyle.BACKGROUND_LIGHT,
    borderTopLeftRadius: BOTTOM_SHEET_TOP_RADIUS,
    borderTopRightRadius: BOTTOM_SHEET_TOP_RADIUS,
    overflow: 'hidden',
  },
  padding: { paddingVertical: Spacing.S8 },
  inner: { flexShrink: 1 },
  column: { flexShrink: 1, maxHeight: '100%' },
  gap: { gap: Spacing.S16 },
  handle: {
    alignSelf: 'center',
    width: PixelSize.S48,
    height: PixelSize.S4,
    borderRadius: Radius.MAXIMUM,
    backgroundColor: ColorStyle.SEPARATOR,
  },
});
