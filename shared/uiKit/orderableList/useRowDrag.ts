import { haptics } from 'platform/haptics';
import { useEffect, useMemo, useRef } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import type { SharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useLatest } from '../hooks';
import { touchClaims } from '../phone/touchClaims';
import { dragging } from './dragging';

/** In milliseconds. Whoever holds a row for so long picks it up: before that the list would scroll. */
const PICK_UP_DELAY = 300;
/** Less than a scroll view waits for, so that the handle gets the touch. */
const HANDLE_SLOP = 4;

/** How far the finger has gone with a row. */
export type Travel = SharedValue<{ readonly x: number; readonly y: number }>;

type RowDrag = { disabled: boolean; withHandle: boolean; travel: Travel; onPickUp: () => void };

/** Lets a row be picked up, carried over the lists and put down. */
export function useRowDrag({ disabled, withHandle, travel, onPickUp }: RowDrag) {
  const latest = useLatest(onPickUp);
  const isHeld = useRef(false);
  // Somebody else may take the row away meanwhile: then nothing is left to put down.
  useEffect(
    () => () => {
      if (isHeld.current) dragging.cancel();
    },
    [],
  );
  return useMemo(() => {
    const pickUp = (x: number, y: number) => {
      isHeld.current = true;
      touchClaims.claim();
      haptics.impact('light').catch(console.error);
      latest.current();
      dragging.moveTo({ x, y });
    };
    const putDown = (isMeant: boolean) => {
      isHeld.current = false;
      if (isMeant) dragging.drop();
      else dragging.cancel();
    };
    const pan = Gesture.Pan().enabled(!disabled);
    return (withHandle ? pan.minDistance(HANDLE_SLOP) : pan.activateAfterLongPress(PICK_UP_DELAY))
      .onStart(({ absoluteX, absoluteY }) => {
        travel.set({ x: 0, y: 0 });
        scheduleOnRN(pickUp, absoluteX, absoluteY);
      })
      .onUpdate(({ translationX, translationY, absoluteX, absoluteY }) => {
        travel.set({ x: translationX, y: translationY });
        scheduleOnRN(dragging.moveTo, { x: absoluteX, y: absoluteY });
      })
      .onEnd((_event, isFinished) => {
        scheduleOnRN(putDown, isFinished);
      });
  }, [disabled, withHandle, travel, latest]);
}
