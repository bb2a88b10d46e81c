/*
 * Shows a sheet as a full-screen page that fades in and out. `OverlaySheetHost` hands
 * `MountedHost` to the shared frame; there `usePresence` turns `open` into a progress for the
 * opacity, a state for the children's animation context and `isDrawn`, which decides whether
 * anything is rendered. The paper, header, content and footer lay out what the host shows, and
 * `overlaySheetDefinition` binds them together.
 */
import { useEffect, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { Button } from '../../button';
import { useDismissal, useLatest, useSafeAreaInsets } from '../../hooks';
import { Identity } from '../../layout/Identity';
import { usePresence } from '../../motion';
import { Text } from '../../text';
import { ColorStyle, PixelSize, Spacing } from '../../theme';
import { AnimationContext } from '../animationContext';
import { type MountedHostProps, SheetHostFrame } from '../SheetHostFrame';
import type {
  SheetContentProps,
  SheetDefinition,
  SheetFooterProps,
  SheetHeaderProps,
  SheetHostProps,
  SheetPaperProps,
} from '../types';
import { useDismissKeyboardBehind } from '../useDismissKeyboardBehind';

/**
 * In milliseconds, for both directions. One object outside the component gives `usePresence` the
 * same `timing` on each render.
 */
const fade = { duration: 200 };

function MountedHost({ open, onClose, onClosed, onGone, children }: MountedHostProps) {
  // A fade needs no measured height, so unlike the sliding sheet this one passes no `isReady` to
  // wait for.
  const { isDrawn, animationState, progress } = usePresence({ open, timing: fade, onClosed });
  const latest = useLatest(onGone);
  // Reports that the page is no longer drawn. Since `onGone` is read through `latest`, a new
  // callback from a later render doesn't run the effect again.
  useEffect(() => {
    if (!isDrawn) latest.current();
  }, [isDrawn, latest]);
  useDismissal(open, onClose);
  useDismissKeyboardBehind();
  // Reads the shared value inside the animated style, so the fade goes on without rendering the
  // component for each frame.
  const style = useAnimatedStyle(() => ({ opacity: progress.get() }));
  // Keeps the context value the same until the state changes, so other renders of the host don't
  // make its readers render too.
  const animation = useMemo(() => ({ animationState }), [animationState]);
  // Has to stay below the hooks, which React needs to run in the same order on each render.
  if (!isDrawn) return null;
  return (
    <Animated.View
      style={[StyleSheet.absoluteFill, style]}
      // The second tap of a hasty finger presses neither the page nor what comes to light behind it.
      pointerEvents={open ? 'auto' : 'box-only'}
      role="dialog"
      aria-modal
    >
      <AnimationContext value={animation}>{children}</AnimationContext>
    </Animated.View>
  );
}

const OverlaySheetHost = (props: SheetHostProps) => <SheetHostFrame {...props} MountedHost={MountedHost} />;

/**
 * The insets become padding inside the coloured view, so the background still reaches the screen's
 * edges while the children keep clear of them.
 */
function OverlaySheetPaper({ children }: SheetPaperProps) {
  const { top, bottom, left, right } = useSafeAreaInsets();
  const room = { paddingTop: top, paddingBottom: bottom, paddingLeft: left, paddingRight: right };
  return <View style={[styles.paper, room]}>{children}</View>;
}

/**
 * The empty side on the left mirrors the one that holds the button, which keeps the title in the
 * middle. `onClose` is called without the press event.
 */
const OverlaySheetHeader = ({ children, onClose }: SheetHeaderProps) => (
  <View style={styles.header}>
    <View style={styles.side} />
    <View style={styles.growing}>
      <Text weight="bold" size="TITLE" numberOfLines={1} style={styles.titleText} accessibilityRole="header">
        {children}
      </Text>
    </View>
    <View style={styles.side}>
      <Button
        variant="TERTIARY"
        size="SMALL"
        icon="x-close"
        accessibilityLabel=""
        style={styles.close}
        onPress={() => onClose?.()}
      />
    </View>
  </View>
);

/**
 * Takes the room the other parts leave and doesn't scroll by itself.
 */
const OverlaySheetContent = ({ children }: SheetContentProps) => <View style={styles.growing}>{children}</View>;

/**
 * Adds no row or padding: the children lie straight in the paper's column, spaced by its gap.
 */
const OverlaySheetFooter = ({ children }: SheetFooterProps) => children;

/** Full-screen pages over everything, for photos and videos. */
export const overlaySheetDefinition: SheetDefinition = {
  Host: OverlaySheetHost,
  Paper: OverlaySheetPaper,
  Header: OverlaySheetHeader,
  Content: OverlaySheetContent,
  GrowingContent: Identity,
  Footer: OverlaySheetFooter,
};

const styles = StyleSheet.create({
  paper: { flexGrow: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT, gap: Spacing.S16 },
  header: {
    height: PixelSize.S48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: Spacing.S16,
    backgroundColor: ColorStyle.BACKGROUND_STANDARD,
    borderBottomWidth: 1,
    borderStyle: 'solid',
    borderColor: ColorStyle.SEPARATOR,
  },
  growing: { flexGrow: 1, flexShrink: 1 },
  // A long title leaves the close button its room.
  side: { flex: 1, minWidth: PixelSize.S32 },
  titleText: { textAlign: 'center' },
  close: { alignSelf: 'flex-end' },
});
