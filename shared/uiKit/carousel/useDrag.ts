/*
 * Builds the one pan gesture that both turns a carousel's pages and pulls them down to close, and
 * a way to jump to a page. While a touch is undecided, its moves are only sampled and measured
 * against where it landed; then it either fails or becomes a drag of one kind, which it stays
 * until the end. Updates write `position` or `translationY` according to that kind, and the
 * release animates the same value to rest. The page last aimed for is kept apart from `position`,
 * which may be anywhere between two pages.
 */
import { useMemo } from 'react';
import { Gesture, State } from 'react-native-gesture-handler';
import { Easing, type SharedValue, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useLatest } from '../hooks';
import { touchClaims } from '../phone/touchClaims';
import { getTouchTime } from '../phone/touchTime';
import { addSample, type FingerSample, followFinger, getVelocity } from '../sheet/bottom/release';
import { type Drag, decideDrag, decidePage, isDismissed } from './drag';

const TRANSLATE_Y_EXIT_POINT = 1000;
const RESET_TO_INITIAL_POSITION_DURATION_MS = 150;
const dismissalTiming = { duration: RESET_TO_INITIAL_POSITION_DURATION_MS };

/** Beyond the first and the last page the finger only draws so much of its way. */
const PULL_BEYOND_END = 1 / 3;

type Draggable = {
  /** Of the pages, in pages. */
  position: SharedValue<number>;
  translationY: SharedValue<number>;
  /**
   * Turns the finger's way into pages: at 400, a travel of -100 adds 0.25 to the position.
   */
  width: number;
  lastPage: number;
  /**
   * Without it a downward drag is refused, and the pages don't follow the finger down.
   */
  onClose?: () => void;
};

/**
 * Hangs the pages on the finger. One recogniser does both ways: of two, a slanted first move could make each leave the
 * touch to the other. It takes one finger, so that two are free to zoom.
 */
export function useDrag({ position, translationY, width, lastPage, onClose }: Draggable) {
  // Set just before the gesture is activated, so updates and the end can rely on it.
  const drag = useSharedValue<Drag | undefined>(undefined);
  const touch = useSharedValue({ x: 0, y: 0 });
  /** How far the finger had gone when the touch became a drag, and where the pages were. */
  const start = useSharedValue({ slop: 0, position: 0 });
  /** Where the pages rest, or will. */
  const restingPage = useSharedValue(Math.round(position.get()));
  const across = useSharedValue<readonly FingerSample[]>([]);
  const down = useSharedValue<readonly FingerSample[]>([]);
  const latest = useLatest(onClose);
  const canClose = Boolean(onClose);

  const gesture = useMemo(() => {
    const close = () => latest.current?.();
    const noteFinger = (finger: { absoluteX: number; absoluteY: number }) => {
      'worklet';
      // The same clock as at the release, because the speed is worked out from samples and that
      // moment together.
      const at = getTouchTime();
      across.set(addSample(across.get(), { at, y: finger.absoluteX }));
      down.set(addSample(down.get(), { at, y: finger.absoluteY }));
    };
    const letGoPages = (velocity: number) => {
      'worklet';
      const from = restingPage.get();
      // Pages that were caught at 2.25 and let go at 2.75 have moved 0.5, whichever page they were
      // heading for.
      const moved = position.get() - start.get().position;
      const { page, duration } = decidePage({ position: position.get(), moved, from, last: lastPage, velocity, width });
      // Set before the animation has ended: a finger that catches the pages on their way starts
      // from the page they were heading for, not from the one they left.
      restingPage.set(page);
      position.set(withTiming(page, { duration, easing: Easing.out(Easing.cubic) }));
    };
    const letGoDown = (closes: boolean) => {
      'worklet';
      if (!closes) return translationY.set(withTiming(0, dismissalTiming));
      translationY.set(
        withTiming(TRANSLATE_Y_EXIT_POINT, dismissalTiming, (isOut) => {
          if (isOut) scheduleOnRN(close);
        }),
      );
    };

    return Gesture.Pan()
      .manualActivation(true)
      .maxPointers(1)
      .onTouchesDown(({ allTouches: [finger] }) => {
        if (!finger) return;
        touch.set({ x: finger.absoluteX, y: finger.absoluteY });
        across.set([]);
        down.set([]);
        noteFinger(finger);
      })
      .onTouchesMove(({ allTouches: [finger], state }, manager) => {
        if (!finger) return;
        noteFinger(finger);
        // A drag has its kind by now; further moves only add samples for the speed.
        if (state === State.ACTIVE) return;
        const way = { x: finger.absoluteX - touch.get().x, y: finger.absoluteY - touch.get().y };
        const decision = decideDrag(way);
        if (!decision) return;
        if (decision === 'neither' || (decision === 'dismissal' && !canClose)) return manager.fail();
        drag.set(decision);
        // The slop keeps its sign, which for paging tells the direction later. The position is
        // taken as it is now, so pages caught in motion go on from there.
        start.set({ slop: decision === 'paging' ? way.x : way.y, position: position.get() });
        manager.activate();
      })
      .onStart(() => {
        scheduleOnRN(touchClaims.claim);
      })
      .onUpdate(({ absoluteX, absoluteY }) => {
        const { slop, position: startPosition } = start.get();
        if (drag.get() === 'dismissal') {
          translationY.set(Math.max(0, followFinger(absoluteY - touch.get().y, slop)));
          return;
        }
        // `followFinger` gets distances that count up from the slop, so a drag to the left is
        // mirrored and mirrored back: a slop of -12 with the finger at -112 passes 112 and 12, and
        // the negative travel raises the position.
        const direction = Math.sign(slop);
        const travel = direction * followFinger(direction * (absoluteX - touch.get().x), Math.abs(slop));
        const pulled = startPosition - travel / width;
        const inside = Math.min(lastPage, Math.max(0, pulled));
        // Pulled to -0.3, the first page shows at -0.1; with 4 as the last page, 4.6 becomes 4.2.
        // Between the ends the second term is 0.
        position.set(inside + (pulled - inside) * PULL_BEYOND_END);
      })
      .onEnd((_event, isFinished) => {
        const now = getTouchTime();
        // A touch that was cancelled counts as let go at rest, whatever its samples say.
        const velocity = isFinished
          ? { x: getVelocity(across.get(), now), y: getVelocity(down.get(), now) }
          : { x: 0, y: 0 };
        if (drag.get() === 'paging') letGoPages(velocity.x);
        else letGoDown(isDismissed(velocity));
      });
  }, [position, translationY, width, lastPage, canClose, drag, touch, start, restingPage, across, down, latest]);

  // Sets both values, or the next release would still count from the page before the jump.
  const jumpTo = (page: number) => {
    restingPage.set(page);
    position.set(page);
  };
  return { gesture, jumpTo };
}
