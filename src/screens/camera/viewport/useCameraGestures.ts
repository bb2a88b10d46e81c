/*
 * Builds the two gestures of the preview from the camera's state. Both stay switched off until the
 * camera has said what it can do.
 */
import { useMemo } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import { useSharedValue } from 'react-native-reanimated';
import { usePinchZoom } from '../implementations';
import { CameraSignalContext, useSafeContext, useSignalValue } from '../state';

export function useCameraPinchZoomGesture() {
  const camera = useSafeContext(CameraSignalContext);
  const zoom = useSignalValue(camera.zoom);
  const boundaries = useSignalValue(camera.zoomBoundaries);
  // The pinch hook wants a shared value even before the camera has one. Nothing moves it, as the
  // gesture is disabled then.
  const noZoom = useSharedValue(0);
  return usePinchZoom({
    zoom: zoom ?? noZoom,
    minZoom: boundaries?.minZoom ?? 0,
    maxZoom: boundaries?.maxZoom ?? 0,
    enabled: Boolean(zoom && boundaries),
  });
}

export function useCameraTapFocusGesture() {
  const { supportsFocus, focusIndicatorOverlay, camera } = useSafeContext(CameraSignalContext);
  const enabled = useSignalValue(supportsFocus);
  return useMemo(() => {
    const focus = async ({ x, y }: { x: number; y: number }) => {
      // The ring shows before the camera has answered, and also if focusing fails.
      focusIndicatorOverlay.peek().current?.setFocusIndicatorPosition({ x, y });
      try {
        // Whole points only: 120.7 becomes 120.
        await camera.peek().current?.focus({ x: Math.floor(x), y: Math.floor(y) });
      } catch (error) {
        console.warn('FocusGestureWrapper.handleFocus :: ', error);
      }
    };
    return Gesture.Tap().enabled(enabled).runOnJS(true).onEnd(focus);
  }, [enabled, focusIndicatorOverlay, camera]);
}
