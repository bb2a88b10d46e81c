/*
 * Shows the current choice as a button and, once pressed, a panel of options over a dimmed
 * backdrop. A press first measures the button, then stores the panel's place, and only then asks
 * the owner to open. The open state belongs to the owner, who also has to close the panel after a
 * choice; here only the backdrop closes it. The panel is drawn in a portal, so it isn't bound to
 * the button's parent.
 */
import { type ReactNode, useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions, type View } from 'react-native';
import Animated, { Easing, useAnimatedStyle } from 'react-native-reanimated';
import { alphaHex, Color, Portal, Pressable, Radius, Spacing } from 'shared/uiKit';
import { usePresence } from 'shared/uiKit/motion';
import { BUTTON_SIZE } from './buttons';

const timing = { duration: 100, easing: Easing.inOut(Easing.ease) };

/** How far from the right the options come. */
const DISTANCE = 25;

type OptionSelectorProps = {
  /** Shows the current choice. */
  children: ReactNode;
  /**
   * Expected to be BUTTON_SIZE wide each, as the gap and the place of the panel are reckoned from
   * that.
   */
  options: readonly ReactNode[];
  open: boolean;
  setOpen: (isOpen: boolean) => void;
  label: string;
  portalHostname?: string;
};

/** A button that unfolds its options below itself, to the left. */
export function OptionSelector({ children, options, open, setOpen, label, portalHostname }: OptionSelectorProps) {
  const trigger = useRef<View>(null);
  const [place, setPlace] = useState({ left: 0, top: 0 });
  const { width } = useWindowDimensions();
  // The number of gaps: four options have three. A single option has none, and the division by
  // zero then gives Infinity, so the minimum falls back to Spacing.S16.
  const others = options.length - 1;
  // On a narrow phone the options stand closer.
  const gap = Math.min(Spacing.S16, (width - 2 * Spacing.S8 - options.length * BUTTON_SIZE) / others);
  // Drawing depends on isDrawn and not on open, which leaves time to fade out. Meanwhile the layer
  // lets touches through.
  const { isDrawn, progress } = usePresence({ open, timing });
  const fading = useAnimatedStyle(() => ({ opacity: progress.get() }));
  // Progress 0 puts the panel 25 to the right, 0.5 puts it at 12.5, and 1 at its place.
  const sliding = useAnimatedStyle(() => ({ transform: [{ translateX: (1 - progress.get()) * DISTANCE }] }));

  const unfold = () =>
    trigger.current?.measure((_x, _y, _width, height, pageX, pageY) => {
      // The panel is as wide as its buttons, gaps and two paddings, so its right edge lands at
      // pageX + BUTTON_SIZE, level with a trigger of that width. Too close to the left edge, it
      // starts at 0 instead.
      const left = pageX - others * (BUTTON_SIZE + gap) - 2 * Spacing.S8;
      setPlace({ left: Math.max(left, 0), top: pageY + height + Spacing.S4 });
      setOpen(true);
    });
  return (
    <>
      <Pressable ref={trigger} accessibilityLabel={label} onPress={unfold}>
        {children}
      </Pressable>
      {isDrawn && (
        <Portal portalHostname={portalHostname}>
          <Animated.View style={[StyleSheet.absoluteFill, fading]} pointerEvents={open ? 'auto' : 'none'}>
            <Pressable accessibilityLabel="backdrop" style={styles.backdrop} onPress={() => setOpen(false)} />
            <Animated.View style={[styles.panel, { ...place, gap }, sliding]}>{options}</Animated.View>
          </Animated.View>
        </Portal>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: alphaHex(Color.GREY_JET, 0.5) },
  panel: {
    position: 'absolute',
    flexDirection: 'row',
    padding: Spacing.S8,
    borderRadius: Radius.SMALL,
    backgroundColor: alphaHex(Color.GREY_JET, 0.65),
  },
});
