import { useCallback, useEffect, useMemo, useReducer, useRef, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, useWindowDimensions, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { useAndroidBackHandler, useLatest } from '../../hooks';
import { usePresence } from '../../motion';
import { touchClaims } from '../../phone/touchClaims';
import { Pressable } from '../../pressable';
import { Color } from '../../theme';
import { AnimationContext } from '../animationContext';
import { closeOnBackPress, type MountedHostProps, SheetHostFrame } from '../SheetHostFrame';
import type { SheetHostProps } from '../types';
import { BottomSheetContext } from './BottomSheetContext';
import { BACKDROP_OPACITY, BOTTOM_SHEET_ANIMATION_DURATION, RETURN_DURATION } from './constants';
import { useSheetDrag } from './useSheetDrag';

const progressTiming = { duration: BOTTOM_SHEET_ANIMATION_DURATION };
const slideTiming = { duration: BOTTOM_SHEET_ANIMATION_DURATION, easing: Easing.bezier(0.25, 0.1, 0.25, 1) };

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

function MountedHost({ open, onClose, onClosed, onGone, children }: MountedHostProps) {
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
    timing: progressTiming,
    onClosed,
  });
  // The animation starts from wherever the sheet is: it may be opened again on its way out.
  useEffect(() => {
    isOpen.set(open);
    if (isMeasured) contentOffsetY.set(withTiming(open ? 0 : measuredHeight.current, slideTiming));
  }, [open, isMeasured, isOpen, contentOffsetY]);
  useEffect(() => {
    if (!isDrawn) latestOnGone.current();
  }, [isDrawn, latestOnGone]);

  const returnToTop = useCallback(
    () => contentOffsetY.set(withTiming(0, { duration: RETURN_DURATION })),
    [contentOffsetY],
  );
  const onDraggedOut = useClosingByDrag({ open, onClose, returnToTop });
  useAndroidBackHandler(open && closeOnBackPress(onClose));

  const drag = useSheetDrag({
    availableHeight,
    contentOffsetY,
    contentHeight,
    isOpen,
    isScrollTouched,
    isScrolled,
    onDraggedOut,
  });
  const backdropStyle = useAnimatedStyle(() => ({ opacity: progress.get() * BACKDROP_OPACITY }));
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
        <Animated.View style={[styles.backdrop, backdropStyle]} />
        {/* Screen readers leave by the back button, as on the whole phone. */}
        <Pressable
          style={StyleSheet.absoluteFill}
          aria-hidden
          importantForAccessibility="no"
          tabIndex={-1}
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

export const BottomSheetHost = (props: SheetHostProps) => <SheetHostFrame {...props} MountedHost={MountedHost} />;

const styles = StyleSheet.create({
  container: { ...StyleSheet.absoluteFill, overflow: 'hidden' },
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: Color.BLACK },
  content: { position: 'absolute', left: 0, right: 0, bottom: 0 },
});
