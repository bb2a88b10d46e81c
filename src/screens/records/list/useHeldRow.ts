import { haptics } from 'platform/haptics';
import { type RefObject, useEffect, useMemo, useRef, useState } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import { useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import type { WindowedListHandle } from 'shared/components/windowedList';
import { useLatest } from 'shared/uiKit/hooks';
import { endLongPress } from 'shared/uiKit/phone/endLongPress';
import { touchClaims } from 'shared/uiKit/phone/touchClaims';
import type { ModularFolderRow } from './recordRows';

/** In milliseconds, as long as a long press takes elsewhere. Many a thumb rests a moment before it scrolls, and means no row. */
const HOLD_DELAY = 500;
/** A hand with a glove on isn't still. Less than this far, in pixels, the row was only held. */
const STILL = 12;
/** So near to an edge, the list scrolls on below the row. */
const SCROLL_EDGE = 72;
const SCROLL_STEP = 8;
const SCROLL_EVERY_MS = 16;

type Place = {
  /** The row that the held one goes in front of or behind. */
  id: string;
  isBehind: boolean;
  /** In pixels from the upper edge of the list. */
  at: number;
};
type HeldRow = Extract<ModularFolderRow, { kind: 'record' }> & { readonly top: number; readonly height: number };

type HeldRowOptions = {
  list: RefObject<WindowedListHandle<ModularFolderRow> | null>;
  /** Of the view, in pixels. */
  height: RefObject<number>;
  disabled: boolean;
  isMovable: boolean;
  /** Held, and let go where it was. */
  onHold: (id: string) => void;
  onMove: (id: string, place: Place) => void;
};

/** One gesture for all rows: whoever holds one can carry it to another place. */
export function useHeldRow({ list, height, disabled, ...given }: HeldRowOptions) {
  const latest = useLatest(given);
  const travel = useSharedValue(0);
  const [held, setHeld] = useState<HeldRow>();
  const [place, setPlace] = useState<Place>();
  const drag = useRef<{ row: HeldRow; y: number; isMoving: boolean; place?: Place }>(undefined);

  const steps = useMemo(() => {
    const show = (next: Place | undefined) => {
      if (drag.current) drag.current.place = next;
      setPlace(next);
    };
    const look = () => {
      if (!drag.current?.isMoving) return;
      const { row, y } = drag.current;
      const under = list.current?.findRowAt(y);
      // What is finished stays among the finished.
      if (under?.row.kind !== 'record' || under.row.isFinished !== row.isFinished) return;
      const isBehind = y > under.top + under.height / 2;
      show({ id: under.row.id, isBehind, at: under.top + (isBehind ? under.height : 0) });
    };
    const clear = () => {
      drag.current = undefined;
      setHeld(undefined);
      setPlace(undefined);
    };
    return {
      clear,
      pickUp(y: number) {
        const under = list.current?.findRowAt(y);
        if (under?.row.kind !== 'record') return;
        touchClaims.claim();
        endLongPress();
        haptics.impact('light').catch(console.error);
        const row = { ...under.row, top: under.top, height: under.height };
        drag.current = { row, y, isMoving: false };
        setHeld(row);
      },
      move(y: number, distance: number) {
        if (!drag.current) return;
        drag.current.y = y;
        drag.current.isMoving ||= latest.current.isMovable && Math.abs(distance) > STILL;
        look();
      },
      scroll() {
        if (!drag.current?.isMoving) return;
        const { y } = drag.current;
        const isAtTop = y < SCROLL_EDGE;
        if (!isAtTop && y < height.current - SCROLL_EDGE) return;
        list.current?.scrollBy(isAtTop ? -SCROLL_STEP : SCROLL_STEP);
        look();
      },
      putDown(isMeant: boolean) {
        const last = drag.current;
        clear();
        if (!last || !isMeant) return;
        if (!last.isMoving) latest.current.onHold(last.row.id);
        else if (last.place && last.place.id !== last.row.id) latest.current.onMove(last.row.id, last.place);
      },
    };
  }, [height, latest, list]);

  const isHeld = held !== undefined;
  useEffect(() => {
    if (!isHeld) return;
    const timer = setInterval(steps.scroll, SCROLL_EVERY_MS);
    return () => clearInterval(timer);
  }, [isHeld, steps]);

  const gesture = useMemo(
    () =>
      Gesture.Pan()
        .enabled(!disabled)
        .activateAfterLongPress(HOLD_DELAY)
        .onStart(({ y }) => {
          travel.set(0);
          scheduleOnRN(steps.pickUp, y);
        })
        .onUpdate(({ y, translationY }) => {
          travel.set(translationY);
          scheduleOnRN(steps.move, y, translationY);
        })
        .onFinalize((_event, isFinished) => {
          scheduleOnRN(steps.putDown, isFinished);
        }),
    [disabled, steps, travel],
  );
  return { gesture, travel, held, place };
}
