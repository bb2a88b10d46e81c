import { useCallback, useEffect, useMemo, useReducer, useRef, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, useWindowDimensions, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, type WithTimingConfig, withTiming } from 'react-native-reanimated';
import { useDismissal, useLatest } from '../../hooks';
import { ModalBackdrop } from '../../modal';
import { usePresence } from '../../motion';
import { touchClaims } from '../../phone/touchClaims';
import { AnimationContext } from '../animationContext';
import type { MountedHostProps } from '../SheetHostFrame';
import { BottomSheetContext } from './BottomSheetContext';
import { RETURN_DURATION } from './constants';
import { useSheetDrag } from './useSheetDrag';

/** How the sheet moves, and how the screen behind it darkens meanwhile. */
type Passage = { readonly slide: WithTimingConfig; readonly fade: WithTimingConfig };
type SlidingSheetProps = MountedHostProps & { opening: Passage; closing: Passage; backdropOpacity: number };

type ClosingByDrag = { open: boolean; onClose: () => void; returnToTop: () => void };

/** An owner may refuse to close a sheet that was dragged out: it would lie out of sight and yet over the screen. */
function useClosingByDrag({ open, onClose, returnToTop }: ClosingByDrag): () => void {
  const latest = useLatest({ open, onClose });
  const [timesAsked, countAsked] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    if (timesAsked > 0 && latest.current.open) returnToTop();
  }, [timesAsked, latest, returnToTop]);
  return useCallback(() => {
    latest.current.onClose();
    countAsked();
  }, [latest]);
}

/** A sheet that comes up from the bottom edge over a dimmed screen, and goes where a finger drags it. */
export function SlidingSheet(props: SlidingSheetProps) {
  const { open, onClose, onClosed, onGone, children } = props;
  const passage = open ? props.opening : props.closing;
  const window = useWindowDimensions();
  const availableHeight = useSharedValue(window.height);
  const isScrollTouched = useSharedValue(false);
  const isScrolled = useSharedValue(false);
  const contentHeight = useSharedValue(0);
  /** How far the content is pushed down: 0 is open, its height is out of sight. */
  const contentOffsetY = useSharedValue(0);
  const isOpen = useSharedValue(open);
  const latestOnGone = useLatest(onGone);

  // The way to slide is as long as the content is high, so the opening waits for its layout.
  const [isMeasured, setMeasured] = useState(false);
  const measuredHeight = useRef(0);
  const onContentLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    const { height } = nativeEvent.layout;
    measuredHeight.current = height;
    contentHeight.set(height);
    if (isMeasured) return;
    contentOffsetY.set(height);
    setMeasured(true);
  };

  const { isDrawn, animationState, progress } = usePresence({
    open,
    isReady: isMeasured,
    timing: passage.fade,
    onClosed,
  });
  // The animation starts from wherever the sheet is: it may be opened again on its way out.
  useEffect(() => {
    isOpen.set(open);
    if (isMeasured) contentOffsetY.set(withTiming(open ? 0 : measuredHeight.current, passage.slide));
  }, [open, isMeasured, isOpen, contentOffsetY, passage]);
  useEffect(() => {
    if (!isDrawn) latestOnGone.current();
  }, [isDrawn, latestOnGone]);

  const returnToTop = useCallback(
    () => contentOffsetY.set(withTiming(0, { duration: RETURN_DURATION })),
    [contentOffsetY],
  );
  const onDraggedOut = useClosingByDrag({ open, onClose, returnToTop });
  useDismissal(open, onClose);

  const drag = useSheetDrag({
    availableHeight,
    contentOffsetY,
    contentHeight,
    isOpen,
    isScrollTouched,
    isScrolled,
    onDraggedOut,
  });
  const contentStyle = useAnimatedStyle(() => ({
    opacity: progress.get() > 0 ? 1 : 0,
    transform: [{ translateY: contentOffsetY.get() }],
  }));
  const sheet = useMemo(
    () => ({ availableHeight, isScrollTouched, isScrolled }),
    [availableHeight, isScrollTouched, isScrolled],
  );
  const animation = useMemo(() => ({ animationState }), [animationState]);

  if (!isDrawn) return null;
  return (
    <GestureDetector gesture={drag}>
      <View
        ref={touchClaims.area}
        style={styles.container}
        onLayout={({ nativeEvent }) => availableHeight.set(nativeEvent.layout.height)}
      >
        <ModalBackdrop
          progress={progress}
          opacity={props.backdropOpacity}
          // The second tap of a hasty finger asks for nothing more.
          onPress={() => open && onClose()}
        />
        <BottomSheetContext value={sheet}>
          <Animated.View
            style={[styles.content, contentStyle]}
            // Nor may it press what is on its way out.
            pointerEvents={open ? 'auto' : 'none'}
            onLayout={onContentLayout}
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

const styles = StyleSheet.create({
  container: { ...StyleSheet.absoluteFill, overflow: 'hidden' },
  content: { position: 'absolute', left: 0, right: 0, bottom: 0 },
});
