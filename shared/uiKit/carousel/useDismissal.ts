/*
 * Builds the pan gesture that pulls a carousel's pages down and, on release, either sends them out
 * or brings them back. The finger is sampled from its first contact, before the pan is active, so
 * that the release can take a speed both ways from the two sample lists. The active pan writes
 * `translationY` directly, and the release animates the same value.
 */
import { useMemo } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import { type SharedValue, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useLatest } from '../hooks';
import { touchClaims } from '../phone/touchClaims';
import { addSample, type FingerSample, followFinger, getVelocity } from '../sheet/bottom/release';
import { isDismissed } from './isDismissed';

const TRANSLATE_Y_EXIT_POINT = 1000;
const RESET_TO_INITIAL_POSITION_DURATION_MS = 150;
const timing = { duration: RESET_TO_INITIAL_POSITION_DURATION_MS };

/** Lets the pages hang on a finger that goes down, and fly out when it flicks them away. */
export function useDismissal(translationY: SharedValue<number>, onClose: (() => void) | undefined) {
  const across = useSharedValue<readonly FingerSample[]>([]);
  const down = useSharedValue<readonly FingerSample[]>([]);
  /** Where the finger went down, and how far it had gone when it was known to drag. */
  const touch = useSharedValue({ y: 0, slop: 0 });
  // Read only when the pages are out, so a new `onClose` needn't rebuild the gesture; only gaining
  // or losing one does.
  const latest = useLatest(onClose);
  const isEnabled = Boolean(onClose);
  return useMemo(() => {
    const close = () => latest.current?.();
    const follow = (finger: { absoluteX: number; absoluteY: number }) => {
      'worklet';
      const at = Date.now();
      // A sample has its coordinate in `y`, so the sideways one goes under that name too.
      across.set(addSample(across.get(), { at, y: finger.absoluteX }));
      down.set(addSample(down.get(), { at, y: finger.absoluteY }));
    };
    return Gesture.Pan()
      .enabled(isEnabled)
      .activeOffsetY(10)
      .failOffsetX([-5, 5])
      .onTouchesDown(({ allTouches: [finger] }) => {
        if (!finger) return;
        touch.set({ y: finger.absoluteY, slop: 0 });
        across.set([]);
        down.set([]);
        follow(finger);
      })
      .onTouchesMove(({ allTouches: [finger] }) => {
        if (finger) follow(finger);
      })
      .onStart(({ absoluteY }) => {
        touch.set({ y: touch.get().y, slop: absoluteY - touch.get().y });
        scheduleOnRN(touchClaims.claim);
      })
      .onUpdate(({ absoluteY }) => {
        const { y, slop } = touch.get();
        // A finger that landed at 500, became a drag at 512 and is now at 600 passes 100 and 12.
        // Above their place the pages never go: less than 0 becomes 0.
        translationY.set(Math.max(0, followFinger(absoluteY - y, slop)));
      })
      .onEnd((_event, isFinished) => {
        const now = Date.now();
        const velocity = { x: getVelocity(across.get(), now), y: getVelocity(down.get(), now) };
        if (!isFinished || !isDismissed(velocity)) return translationY.set(withTiming(0, timing));
        translationY.set(
          withTiming(TRANSLATE_Y_EXIT_POINT, timing, (isOut) => {
            // A new drag that sets `translationY` cuts the animation short; it then calls back
            // with false and nothing closes.
            if (isOut) scheduleOnRN(close);
          }),
        );
      });
  }, [isEnabled, translationY, across, down, touch, latest]);
}
