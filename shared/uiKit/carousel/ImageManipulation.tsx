/*
 * Lets a picture be enlarged and moved within its page. The gestures write scale and offset into
 * shared values, from which the animated style builds the transform without a render. During a
 * pinch or a move the picture follows the fingers without limits; when they let go, settle brings
 * it to where keepInPage allows. Pinch and move also claim the touch when they start.
 */
import { type ReactNode, type Ref, useEffect, useImperativeHandle, useMemo } from 'react';
import { StyleSheet } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { touchClaims } from '../phone/touchClaims';
import { IdentifiableElements } from './constants';
import { keepInPage, unzoomed, type Zoom, zoomAt } from './zoom';

const DOUBLE_TAP_SCALE = 2.5;
const SETTLING = { duration: 150 };
/** Almost back at its own size, the picture leaves the finger to the pages. */
const BARELY_LARGER = 1.01;

type Size = { width: number; height: number };

type ImageManipulationProps = {
  handle?: Ref<{ reset(): void }>;
  /** In pixels, once it's known. */
  mediaSize?: Size;
  /** What a wide screen offers to download, and to delete. A phone has its own buttons for that. */
  path?: string;
  name?: string;
  onDelete?: () => void;
  children: ReactNode;
};

function useZoom(mediaSize: Size | undefined) {
  const scale = useSharedValue(1);
  const x = useSharedValue(0);
  const y = useSharedValue(0);
  const page = useSharedValue<Size>({ width: 1, height: 1 });
  const media = useSharedValue<Size | undefined>(undefined);
  // Copied into a shared value so that settle sees a size that arrives late, without the gestures
  // being built anew.
  useEffect(() => media.set(mediaSize), [media, mediaSize]);
  // The shared values keep their identity, so this object does too. The gestures depend on it and
  // would otherwise be replaced on each render, even in the middle of a pinch.
  return useMemo(() => {
    const get = (): Zoom => {
      'worklet';
      return { scale: scale.get(), x: x.get(), y: y.get() };
    };
    const set = (zoom: Zoom) => {
      'worklet';
      scale.set(zoom.scale);
      x.set(zoom.x);
      y.set(zoom.y);
    };
    const settle = (zoom: Zoom) => {
      'worklet';
      const rest = keepInPage(zoom, page.get(), media.get());
      scale.set(withTiming(rest.scale, SETTLING));
      x.set(withTiming(rest.x, SETTLING));
      y.set(withTiming(rest.y, SETTLING));
    };
    return { scale, x, y, page, get, set, settle };
  }, [scale, x, y, page, media]);
}

/** Two fingers or two taps enlarge the picture. One finger then moves it, and turns pages again once it's small. */
export function ImageManipulation({ handle, mediaSize, children }: ImageManipulationProps) {
  const zoom = useZoom(mediaSize);
  // How things stood when the current gesture began. Both pinch and move report their change since
  // then, not since the last event.
  const start = useSharedValue({ zoom: unzoomed, x: 0, y: 0 });
  // Goes back at once, without the animation that settle has.
  useImperativeHandle(handle, () => ({ reset: () => zoom.set(unzoomed) }), [zoom]);

  const gesture = useMemo(() => {
    // Offsets count from the middle of the page, as scaling does: on a page of 400 by 800, a touch
    // at (300, 200) becomes (100, -200).
    const fromMiddle = (x: number, y: number) => {
      'worklet';
      const { width, height } = zoom.page.get();
      return { x: x - width / 2, y: y - height / 2 };
    };
    const pinch = Gesture.Pinch()
      .onStart(({ focalX, focalY }) => {
        start.set({ zoom: zoom.get(), ...fromMiddle(focalX, focalY) });
        scheduleOnRN(touchClaims.claim);
      })
      .onUpdate(({ scale, focalX, focalY }) => {
        // Begun at scale 2, a pinch that reports 1.5 gives 3. Multiplying the current scale
        // instead would count the earlier part of the pinch again with each event.
        const { zoom: before, ...from } = start.get();
        zoom.set(zoomAt(before, before.scale * scale, from, fromMiddle(focalX, focalY)));
      })
      .onEnd(() => zoom.settle(zoom.get()));

    const move = Gesture.Pan()
      .manualActivation(true)
      .maxPointers(1)
      .onTouchesMove((_event, manager) => {
        // At a scale of 1.01 or less this gesture gives up, which leaves the finger to the
        // carousel.
        if (zoom.scale.get() > BARELY_LARGER) manager.activate();
        else manager.fail();
      })
      .onStart(() => {
        start.set({ zoom: zoom.get(), x: 0, y: 0 });
        scheduleOnRN(touchClaims.claim);
      })
      .onUpdate(({ translationX, translationY }) => {
        const { zoom: before } = start.get();
        zoom.set({ ...before, x: before.x + translationX, y: before.y + translationY });
      })
      .onEnd(() => zoom.settle(zoom.get()));

    const doubleTap = Gesture.Tap()
      .numberOfTaps(2)
      .onEnd(({ x, y }) => {
        // Any enlargement, also one made by pinching, is taken back; only a picture at its own
        // size grows to 2.5 around the tapped point.
        const isLarge = zoom.scale.get() > 1;
        zoom.settle(isLarge ? unzoomed : zoomAt(unzoomed, DOUBLE_TAP_SCALE, fromMiddle(x, y)));
      });
    return Gesture.Race(pinch, move, doubleTap);
  }, [zoom, start]);

  // Moving comes before scaling in the list, so x and y stay in page pixels: a finger that goes 30
  // px moves the picture by 30 px at any scale.
  const style = useAnimatedStyle(() => ({
    transform: [{ translateX: zoom.x.get() }, { translateY: zoom.y.get() }, { scale: zoom.scale.get() }],
  }));
  return (
    <GestureDetector gesture={gesture}>
      <Animated.View
        testID={IdentifiableElements.IMAGE_MANIPULATION}
        style={styles.page}
        onLayout={({ nativeEvent: { layout } }) => zoom.page.set({ width: layout.width, height: layout.height })}
      >
        <Animated.View style={[styles.page, style]}>{children}</Animated.View>
      </Animated.View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, width: '100%', height: '100%' } });
