import { useMemo, useRef } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import { useLatest } from 'shared/uiKit/hooks';
import { touchClaims } from 'shared/uiKit/phone/touchClaims';
import { extendStroke, type Stroke, startStroke } from './strokes';

/** Turns each touch into a stroke. The hand that lies on the screen meanwhile draws nothing. */
export function useTouchHandler(onStroke: (stroke: Stroke) => void, disabled = false) {
  const latest = useLatest(onStroke);
  const pen = useRef<{ touchId: number; stroke: Stroke }>(undefined);
  return useMemo(
    () =>
      Gesture.Pan()
        .enabled(!disabled)
        .minDistance(0)
        .runOnJS(true)
        .onTouchesDown(({ changedTouches: [touch] }) => {
          // Else a browser takes a quick stroke for a fling, and the tap after it for what stops it.
          touchClaims.claim();
          if (!touch || pen.current) return;
          pen.current = { touchId: touch.id, stroke: startStroke(touch) };
          latest.current(pen.current.stroke);
        })
        .onTouchesMove(({ changedTouches }) => {
          const touch = changedTouches.find(({ id }) => id === pen.current?.touchId);
          if (touch && pen.current) extendStroke(pen.current.stroke, touch);
        })
        .onTouchesUp(({ changedTouches }) => {
          if (changedTouches.some(({ id }) => id === pen.current?.touchId)) pen.current = undefined;
        })
        .onFinalize(() => {
          pen.current = undefined;
        }),
    [latest, disabled],
  );
}
