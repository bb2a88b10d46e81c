import { useMemo } from 'react';
import { Gesture, State } from 'react-native-gesture-handler';
import { type SharedValue, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { touchClaims } from '../../phone/touchClaims';
import { getTouchTime } from '../../phone/touchTime';
import { addSample, decideRelease, type FingerSample, followFinger, getVelocity } from './release';

/** Less than a system's scroll view waits for: whoever decides first gets the touch. */
const SLOP = 6;

type Drag = {
  availableHeight: SharedValue<number>;
  contentOffsetY: SharedValue<number>;
  contentHeight: SharedValue<number>;
  isOpen: SharedValue<boolean>;
  isScrollTouched: SharedValue<boolean>;
  isScrolled: SharedValue<boolean>;
  /** The sheet was dragged out and lies below the edge. */
  onDraggedOut: () => void;
};

/**
 * Lets the sheet follow the finger. The gesture belongs to the whole area, since a recogniser misses moves that cross
 * the edge of its view, as those of a finger on the sheet's handle would all the time. A touch is either a drag or a
 * scroll, which its first pixels decide: a scrolling content gets it unless it is at its top and the finger goes down.
 */
export function useSheetDrag(drag: Drag) {
  const { availableHeight, contentOffsetY, contentHeight, isOpen, isScrollTouched, isScrolled, onDraggedOut } = drag;
  const touch = useSharedValue({ x: 0, y: 0 });
  const samples = useSharedValue<readonly FingerSample[]>([]);
  /** Where the sheet stood and how far the finger had gone when the touch became a drag. */
  const start = useSharedValue({ offset: 0, slop: 0 });

  return useMemo(
    () =>
      Gesture.Pan()
        .manualActivation(true)
        .onTouchesDown(({ allTouches: [finger] }, manager) => {
          const top = availableHeight.get() - contentHeight.get() + contentOffsetY.get();
          if (!finger || finger.y < top) return manager.fail();
          touch.set({ x: finger.absoluteX, y: finger.absoluteY });
          samples.set([{ at: getTouchTime(), y: finger.absoluteY }]);
        })
        .onTouchesMove(({ allTouches: [finger], state }, manager) => {
          if (!finger) return;
          samples.set(addSample(samples.get(), { at: getTouchTime(), y: finger.absoluteY }));
          if (state === State.ACTIVE) return;
          const down = finger.absoluteY - touch.get().y;
          const aside = Math.abs(finger.absoluteX - touch.get().x);
          if (Math.max(Math.abs(down), aside) < SLOP) return;
          const isScroll = isScrollTouched.get() && (isScrolled.get() || down < 0);
          if (aside > Math.abs(down) || isScroll) return manager.fail();
          start.set({ offset: contentOffsetY.get(), slop: down });
          manager.activate();
        })
        .onStart(() => {
          scheduleOnRN(touchClaims.claim);
        })
        .onUpdate(({ absoluteY }) => {
          const { offset, slop } = start.get();
          // Above its open position the sheet waits for the finger to come back down.
          contentOffsetY.set(Math.max(0, offset + followFinger(absoluteY - touch.get().y, slop)));
        })
        .onEnd((_event, isFinished) => {
          const height = contentHeight.get();
          const offset = contentOffsetY.get();
          const velocity = isFinished ? getVelocity(samples.get(), getTouchTime()) : 0;
          const { closes, duration } = decideRelease({ offset, height, velocity });
          // The owner may have closed it under the finger: then there is nothing to come back to.
          if (!closes && isOpen.get()) return contentOffsetY.set(withTiming(0, { duration }));
          contentOffsetY.set(
            withTiming(height, { duration }, (isOut) => {
              if (isOut && isOpen.get()) scheduleOnRN(onDraggedOut);
            }),
          );
        }),
    [
      availableHeight,
      contentOffsetY,
      contentHeight,
      isOpen,
      isScrollTouched,
      isScrolled,
      onDraggedOut,
      touch,
      samples,
      start,
    ],
  );
}
