/*
 * Turns a pinch into a zoom value: its start notes the current zoom, and each update multiplies
 * that by the scale since the start and clamps the product.
 */
import { useMemo } from 'react';
import { Gesture, type PinchGesture } from 'react-native-gesture-handler';
import { type SharedValue, useSharedValue } from 'react-native-reanimated';
import type { ZoomBoundaries } from '../characteristics';

type Zooming = { zoom: SharedValue<number>; enabled: boolean } & Pick<ZoomBoundaries, 'minZoom' | 'maxZoom'>;

/** Fingers twice as far apart zoom twice as near, whatever moved the zoom before. */
export function usePinchZoom({ zoom, minZoom, maxZoom, enabled }: Zooming): PinchGesture {
  // With 2 noted and limits of 1 and 8, a scale of 1.5 gives 3, and a scale of 5 gives 10, cut to
  // 8.
  const zoomBefore = useSharedValue(1);
  return useMemo(
    () =>
      Gesture.Pinch()
        .enabled(enabled)
        .onStart(() => zoomBefore.set(zoom.get()))
        .onUpdate(({ scale }) => zoom.set(Math.min(Math.max(zoomBefore.get() * scale, minZoom), maxZoom))),
    [zoom, zoomBefore, minZoom, maxZoom, enabled],
  );
}
