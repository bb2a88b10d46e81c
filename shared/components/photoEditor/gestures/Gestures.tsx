/*
 * Covers its parent with a view whose touches go to a single path gesture, and can draw the
 * hitboxes on top. The gesture is made at the first render and kept, so whatever changes later has
 * to reach it through an object that it already holds.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import { useLatest } from 'shared/uiKit/hooks';
import { touchClaims } from 'shared/uiKit/phone/touchClaims';
import type { Engine, Point } from '../engine';
import type { CaptureRegistry } from '../machinery';
import { HitboxOutlines } from './HitboxOutlines';
import { createPathGesture } from './pathGesture';

type GesturesProps = {
  captureContext: CaptureRegistry;
  engine: Engine;
  onStart(event: Point): void;
  onActive(event: Point): void;
  onEnd(event: Point, success: boolean): void;
  onTapEnd(event: Point, success: boolean): void;
  debugHitboxes?: boolean;
};

/** Feels every touch on the canvas. */
export function Gestures({ captureContext: { captures }, engine, debugHitboxes = false, ...handlers }: GesturesProps) {
  // Passed as a plain value, the selected id would stay in the gesture as it was at the first
  // render.
  const callbackContext = useLatest({ selectedId: engine.selectedId });
  const [gesture] = useState(() => {
    // Handlers from later renders are ignored, so those given first must not depend on values
    // captured from that render.
    const { onStart, onActive, onEnd, onTapEnd } = handlers;
    return createPathGesture(captures, callbackContext, onStart, onActive, onEnd, onTapEnd);
  });
  return (
    <>
      <GestureDetector gesture={gesture}>
        <View
          ref={touchClaims.area}
          style={StyleSheet.absoluteFill}
          testID="photo-canvas"
          // A browser would take a tap for a click too, on what the tap itself has brought there.
          onTouchEnd={(event) => event.preventDefault()}
        />
      </GestureDetector>
      {debugHitboxes && <HitboxOutlines captures={captures.current} />}
    </>
  );
}
