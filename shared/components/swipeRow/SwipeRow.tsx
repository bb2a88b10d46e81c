import { type ReactNode, type Ref, useCallback, useImperativeHandle, useMemo, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { Pressable } from 'shared/uiKit';
import { touchClaims } from 'shared/uiKit/phone/touchClaims';

/** Less than a system's scroll view waits for: whoever decides first gets the touch. */
const SLOP = 8;
const SETTLE = { duration: 180 };
/** Pixels a second. A flick this fast opens or closes the row wherever it is. */
const FLICK = 400;
/** How much of a pull beyond the buttons is followed. */
const STRETCH = 0.2;

export type SwipeRowHandle = {
  /** Slides the row back over its buttons. */
  recenter(): void;
};

type SwipeRowProps = {
  ref?: Ref<SwipeRowHandle>;
  /** Drawn only once a finger pulls at the row: a list has many rows and seldom an open one. */
  rightButtons: () => ReactNode;
  children: ReactNode;
};

/** There is never more than one. */
let openRow: SwipeRowHandle | undefined;

/** For whatever turns to something else, such as a list that is scrolled. */
export const recenterOpenRow = () => openRow?.recenter();

/** A row that uncovers buttons when it is swiped to the left. */
export function SwipeRow({ ref, rightButtons, children }: SwipeRowProps) {
  const [isPulled, setIsPulled] = useState(false);
  const [isOpen, setIsOpen] = useState(false);
  const offset = useSharedValue(0);
  const startOffset = useSharedValue(0);
  const touchX = useSharedValue(0);
  const buttonsWidth = useSharedValue(0);

  const [handle] = useState<SwipeRowHandle>(() => ({
    recenter() {
      if (openRow === handle) openRow = undefined;
      setIsOpen(false);
      offset.set(withTiming(0, SETTLE, (isFinished) => isFinished && scheduleOnRN(setIsPulled, false)));
    },
  }));
  useImperativeHandle(ref, () => handle, [handle]);

  const uncover = useCallback(() => offset.set(withTiming(-buttonsWidth.get(), SETTLE)), [offset, buttonsWidth]);
  /** A flick can be over before its buttons are there. */
  const measureButtons = ({ nativeEvent }: LayoutChangeEvent) => {
    buttonsWidth.set(nativeEvent.layout.width);
    if (openRow === handle) uncover();
  };

  const begin = useCallback(() => {
    touchClaims.claim();
    setIsPulled(true);
    if (openRow !== handle) openRow?.recenter();
  }, [handle]);
  const end = useCallback(
    (opens: boolean) => {
      if (!opens) return handle.recenter();
      openRow = handle;
      setIsOpen(true);
      uncover();
    },
    [handle, uncover],
  );

  const swipe = useMemo(
    () =>
      Gesture.Pan()
        .activeOffsetX([-SLOP, SLOP])
        .failOffsetY([-SLOP, SLOP])
        .onBegin(({ absoluteX }) => {
          touchX.set(absoluteX);
        })
        .onStart(() => {
          startOffset.set(offset.get());
          scheduleOnRN(begin);
        })
        .onUpdate(({ translationX }) => {
          const pulled = Math.min(0, startOffset.get() + translationX);
          const beyond = Math.min(0, pulled + buttonsWidth.get());
          offset.set(pulled - beyond * (1 - STRETCH));
        })
        .onEnd(({ absoluteX, velocityX }) => {
          // A busy phone may hear of a flick all at once: neither its speed nor its way since the start says anything then.
          const isHalfOpen = startOffset.get() + absoluteX - touchX.get() < -buttonsWidth.get() / 2;
          scheduleOnRN(end, Math.abs(velocityX) > FLICK ? velocityX < 0 : isHalfOpen);
        }),
    [offset, startOffset, touchX, buttonsWidth, begin, end],
  );
  const slide = useAnimatedStyle(() => ({ transform: [{ translateX: offset.get() }] }));
  return (
    <View ref={touchClaims.area} style={styles.row}>
      {isPulled && (
        <View style={styles.buttons} onLayout={measureButtons}>
          {rightButtons()}
        </View>
      )}
      <GestureDetector gesture={swipe} touchAction="pan-y">
        <Animated.View style={[styles.content, slide]}>
          {children}
          {isOpen && <Pressable accessible={false} style={StyleSheet.absoluteFill} onPress={handle.recenter} />}
        </Animated.View>
      </GestureDetector>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flex: 1, overflow: 'hidden' },
  content: { flex: 1 },
  buttons: { position: 'absolute', top: 0, bottom: 0, right: 0 },
});
