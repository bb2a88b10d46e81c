/*
 * Shows its children on a card above a dimmed backdrop, and animates both ways. ZPopup gives
 * SheetHostFrame the component to mount, and MountedPopup turns open into a progress that moves
 * the card and the backdrop. Pressing the backdrop only asks through onClose; the leaving starts
 * when the owner sets open to false. Once the card is no longer drawn, onGone tells the host.
 */
import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { Easing, useAnimatedStyle } from 'react-native-reanimated';
import { useDismissal, useLatest, useSafeAreaInsets } from '../hooks';
import { ModalBackdrop } from '../modal';
import { usePresence } from '../motion';
import { useAnimatedKeyboardHeight } from '../phone/keyboard';
import { type MountedHostProps, SheetHostFrame } from '../sheet/SheetHostFrame';
import { Color, Radius, Spacing } from '../theme';

/** In milliseconds. */
export const DEFAULT_MODAL_OPEN_TIME = 300;
const entering = { duration: DEFAULT_MODAL_OPEN_TIME, easing: Easing.out(Easing.cubic) };
/**
 * Half as long as the entrance.
 */
const leaving = { duration: 150, easing: Easing.out(Easing.quad) };

function MountedPopup({ open, onClose, onGone, children }: MountedHostProps) {
  const { isDrawn, progress } = usePresence({ open, timing: open ? entering : leaving });
  // The effect reads onGone through this ref instead of depending on it: a new function from the
  // host must not run the effect again and report the same end twice.
  const latest = useLatest(onGone);
  useEffect(() => {
    if (!isDrawn) latest.current();
  }, [isDrawn, latest]);
  useDismissal(open, onClose);

  const insets = useSafeAreaInsets();
  const keyboardHeight = useAnimatedKeyboardHeight();
  const top = insets.top + Spacing.S16;
  const bottom = insets.bottom;
  // The larger of the two, not their sum, since the keyboard covers the inset at the bottom: with
  // a keyboard of 300 and an inset of 34, 300 is kept free plus the spacing; without a keyboard,
  // 34 plus the spacing. As an animated style, it follows the keyboard without a render.
  const areaStyle = useAnimatedStyle(() => ({
    paddingTop: top,
    paddingBottom: Math.max(keyboardHeight.get(), bottom) + Spacing.S16,
  }));
  // The card grows from 0.92 of its size to all of it: halfway, the scale is 0.96 and the opacity
  // 0.5.
  const cardStyle = useAnimatedStyle(() => ({
    opacity: progress.get(),
    transform: [{ scale: 0.92 + progress.get() * 0.08 }],
  }));
  // Must stay below all the hooks, as React needs the same ones in the same order on each render.
  if (!isDrawn) return null;
  // The area lies over the whole backdrop. With box-none it takes no touches itself, so a tap
  // beside the card reaches the backdrop.
  return (
    <View style={StyleSheet.absoluteFill}>
      <ModalBackdrop
        progress={progress}
        // The second tap of a hasty finger asks for nothing more.
        onPress={() => open && onClose()}
      />
      <Animated.View style={[styles.area, areaStyle]} pointerEvents="box-none">
        <Animated.View
          style={[styles.card, cardStyle]}
          // Nor may it press what is on its way out.
          pointerEvents={open ? 'auto' : 'none'}
          role="dialog"
          aria-modal
        >
          <View style={styles.content}>{children}</View>
        </Animated.View>
      </Animated.View>
    </View>
  );
}

export type ZPopupProps = { open: boolean; onClose: () => void; children?: ReactNode };

/** A white card in the middle of a dimmed screen. */
export const ZPopup = ({ open, onClose, children }: ZPopupProps) => (
  <SheetHostFrame open={open} onClose={onClose} MountedHost={MountedPopup}>
    {children}
  </SheetHostFrame>
);

const styles = StyleSheet.create({
  area: {
    ...StyleSheet.absoluteFill,
    justifyContent: 'center',
    paddingHorizontal: Spacing.S16,
  },
  card: {
    maxHeight: '100%',
    borderRadius: Radius.SMALL,
    backgroundColor: Color.WHITE,
    boxShadow: '0px 4px 14px rgba(0, 0, 0, 0.4)',
  },
  content: { flexShrink: 1, borderRadius: Radius.SMALL, overflow: 'hidden' },
});
