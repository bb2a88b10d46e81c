import { type ReactNode, useDeferredValue, useMemo } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { Color, Pressable, Radius } from 'shared/uiKit';
import { useDismissal, useLatest } from 'shared/uiKit/hooks';
import { usePresence } from 'shared/uiKit/motion';
import { touchClaims } from 'shared/uiKit/phone/touchClaims';
import { followFinger } from 'shared/uiKit/sheet/bottom/release';
import { decideRelease } from './decideRelease';

const timing = { duration: 250, easing: Easing.bezier(0.2, 0, 0, 1) };
const BACKDROP_OPACITY = 0.5;
/** So much of the screen stays in sight, and within reach of a thumb that wants the drawer away. */
const GAP = 56;
const MAX_WIDTH = 360;
/** Less than a system's scroll view waits for: whoever decides first gets the touch. */
const SLOP = 6;

type DrawerProps = {
  isOpen: boolean;
  onClose: () => void;
  swipeEnabled: boolean;
  content: ReactNode;
  /** The screens behind the drawer. */
  children: ReactNode;
};

/** Comes in from the left over the screens. Its content keeps its state while it is closed. */
export function Drawer({ isOpen, onClose, swipeEnabled, content, children }: DrawerProps) {
  const width = Math.min(useWindowDimensions().width - GAP, MAX_WIDTH);
  const { isDrawn, progress } = usePresence({ open: isOpen, timing });
  // The screen that the app starts with doesn't wait for a menu that nobody sees yet.
  const drawnContent = useDeferredValue(content, null);
  const latest = useLatest(onClose);
  useDismissal(isOpen, onClose);

  /** When the touch became a drag, where the drawer stood and how far the finger had pushed it by then. */
  const start = useSharedValue({ at: 0, progress: 0, slop: 0 });
  const touchX = useSharedValue(0);
  const drag = useMemo(() => {
    const close = () => latest.current();
    return Gesture.Pan()
      .enabled(swipeEnabled)
      .activeOffsetX([-SLOP, SLOP])
      .failOffsetY([-SLOP, SLOP])
      .onTouchesDown(({ allTouches: [finger] }) => {
        if (finger) touchX.set(finger.absoluteX);
      })
      .onStart(({ absoluteX }) => {
        start.set({ at: Date.now(), progress: progress.get(), slop: touchX.get() - absoluteX });
        scheduleOnRN(touchClaims.claim);
      })
      .onUpdate(({ absoluteX }) => {
        const { progress: from, slop } = start.get();
        const followed = followFinger(touchX.get() - absoluteX, slop);
        progress.set(Math.min(1, Math.max(0, from - followed / width)));
      })
      .onEnd(() => {
        const travel = (start.get().progress - progress.get()) * width;
        const rest = progress.get() * width;
        const release = decideRelease({ travel, rest, width, elapsed: Date.now() - start.get().at });
        progress.set(
          withTiming(release.closes ? 0 : 1, { duration: release.duration }, (isFinished) => {
            if (isFinished && release.closes) scheduleOnRN(close);
          }),
        );
      });
  }, [swipeEnabled, width, progress, start, touchX, latest]);

  const backdropStyle = useAnimatedStyle(() => ({ opacity: progress.get() * BACKDROP_OPACITY }));
  const panelStyle = useAnimatedStyle(() => ({ transform: [{ translateX: (progress.get() - 1) * width }] }));
  return (
    <View style={styles.container}>
      <View
        style={styles.container}
        aria-hidden={isOpen}
        importantForAccessibility={isOpen ? 'no-hide-descendants' : 'auto'}
      >
        {children}
      </View>
      <GestureDetector gesture={drag} touchAction="pan-y">
        <View
          ref={touchClaims.area}
          style={[StyleSheet.absoluteFill, !isDrawn && styles.gone]}
          pointerEvents={isOpen ? 'auto' : 'none'}
        >
          <Animated.View style={[styles.backdrop, backdropStyle]} />
          {/* Screen readers leave by the back button, as on the whole phone. */}
          <Pressable
            style={StyleSheet.absoluteFill}
            aria-hidden
            importantForAccessibility="no"
            tabIndex={-1}
            onPress={() => onClose()}
          />
          <Animated.View style={[styles.panel, { width }, panelStyle]}>{drawnContent}</Animated.View>
        </View>
      </GestureDetector>
    </View>
  );
}

const styles = StyleSheet.create({
  container: { flex: 1 },
  gone: { display: 'none' },
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: Color.BLACK },
  panel: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 0,
    backgroundColor: Color.WHITE,
    borderTopRightRadius: Radius.LARGE,
    borderBottomRightRadius: Radius.LARGE,
    overflow: 'hidden',
  },
});
