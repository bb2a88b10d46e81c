import { type ReactNode, useCallback, useEffect, useMemo, useReducer } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { useAndroidBackHandler, useLatest, useUpdate } from '../hooks';
import { ModalBackdrop } from '../modal';
import { usePresence } from '../motion';
import { AnimationContext, useAnimationContext } from '../sheet/animationContext';
import { BottomSheetContext } from '../sheet/bottom/BottomSheetContext';
import { useSheetDrag } from '../sheet/bottom/useSheetDrag';
import { closeOnBackPress, type MountedHostProps, SheetHostFrame } from '../sheet/SheetHostFrame';

/** In milliseconds. */
export const DEFAULT_ACTION_SHEET_OPEN_TIME = 300;
const entering = { duration: DEFAULT_ACTION_SHEET_OPEN_TIME, easing: Easing.out(Easing.cubic) };
const leaving = { duration: 200, easing: Easing.in(Easing.quad) };
const RETURN_TIME = 100;

function MountedActionSheet({ open, onClose, onGone, children }: MountedHostProps) {
  const latest = useLatest({ onClose, onGone });
  const { isDrawn, animationState, progress } = usePresence({ open, timing: open ? entering : leaving });
  useEffect(() => {
    if (!isDrawn) latest.current.onGone();
  }, [isDrawn, latest]);
  useAndroidBackHandler(open && closeOnBackPress(onClose));

  const window = useWindowDimensions();
  const availableHeight = useSharedValue(window.height);
  const contentHeight = useSharedValue(window.height);
  /** How far the finger has pulled it down. */
  const draggedBy = useSharedValue(0);
  const isOpen = useSharedValue(open);
  const isScrollTouched = useSharedValue(false);
  const isScrolled = useSharedValue(false);

  // The owner may refuse to close what was pulled out, or open it again on its way: then it comes back.
  const [timesDraggedOut, countDraggedOut] = useReducer((count: number) => count + 1, 0);
  const onDraggedOut = useCallback(() => {
    latest.current.onClose();
    countDraggedOut();
  }, [latest]);
  useUpdate(() => {
    isOpen.set(open);
    if (open) draggedBy.set(withTiming(0, { duration: RETURN_TIME }));
  }, [open, timesDraggedOut]);

  const drag = useSheetDrag({
    availableHeight,
    contentOffsetY: draggedBy,
    contentHeight,
    isOpen,
    isScrollTouched,
    isScrolled,
    onDraggedOut,
  });
  const panelStyle = useAnimatedStyle(() => ({
    transform: [{ translateY: Math.max(draggedBy.get(), (1 - progress.get()) * contentHeight.get()) }],
  }));
  const sheet = useMemo(
    () => ({ availableHeight, isScrollTouched, isScrolled }),
    [availableHeight, isScrollTouched, isScrolled],
  );
  const animation = useMemo(() => ({ animationState }), [animationState]);
  if (!isDrawn) return null;
  return (
    <GestureDetector gesture={drag} touchAction="pan-x">
      <View style={styles.area} onLayout={({ nativeEvent }) => availableHeight.set(nativeEvent.layout.height)}>
        <ModalBackdrop progress={progress} onPress={onClose} />
        <BottomSheetContext value={sheet}>
          <Animated.View
            style={[styles.panel, panelStyle]}
            // A second tap of a hasty finger must not press what is on its way out.
            pointerEvents={open ? 'auto' : 'none'}
            onLayout={({ nativeEvent }) => contentHeight.set(nativeEvent.layout.height)}
            role="dialog"
            aria-modal
          >
            <AnimationContext value={animation}>{children}</AnimationContext>
          </Animated.View>
        </BottomSheetContext>
      </View>
    </GestureDetector>
  );
}

type ShownHandler = (isShown: boolean) => void;

/** Lives as long as the sheet is on the screen. */
function ShownReporter({ onModalShown }: { onModalShown: ShownHandler }) {
  const hasEntered = useAnimationContext().animationState === 'entered';
  const latest = useLatest(onModalShown);
  useEffect(() => {
    if (hasEntered) latest.current(true);
  }, [hasEntered, latest]);
  useEffect(() => () => latest.current(false), [latest]);
  return null;
}

export type FreeActionSheetProps = {
  open: boolean;
  onClose: () => void;
  /** Told true once the sheet has come, and false once it has gone. */
  onModalShown?: ShownHandler;
  portalHostname?: string;
  children?: ReactNode;
};

/** A sheet from the bottom with any content, which brings its own surface. */
export const FreeActionSheet = ({ onModalShown, children, ...props }: FreeActionSheetProps) => (
  <SheetHostFrame {...props} MountedHost={MountedActionSheet}>
    {onModalShown && <ShownReporter onModalShown={onModalShown} />}
    {children}
  </SheetHostFrame>
);

const styles = StyleSheet.create({
  area: { ...StyleSheet.absoluteFill, overflow: 'hidden' },
  panel: { position: 'absolute', left: 0, right: 0, bottom: 0 },
});
