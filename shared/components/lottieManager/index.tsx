import { type ComponentType, useEffect, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import {
  cancelAnimation,
  Easing,
  type SharedValue,
  useReducedMotion,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';

export type VectorAnimation = {
  readonly frameRate: number;
  readonly lastFrame: number;
  /** The one frame for people who want nothing to move. */
  readonly stillFrame: number;
  /** Draws any frame, also between two whole ones, on a canvas of 100 by 100. */
  readonly Drawing: ComponentType<{ frame: SharedValue<number> }>;
};

const CANVAS = 100;

type LottieManagerProps = {
  source: VectorAnimation;
  /** Of the box. Without a height it's as high as wide. */
  style?: StyleProp<ViewStyle>;
  loop?: boolean;
  autoPlay?: boolean;
  /** The first and the last frame to play, in place of them all. */
  initialSegment?: readonly [first: number, last: number];
};

/** Plays a vector animation. */
export function LottieManager({ source, style, loop = true, autoPlay = true, initialSegment }: LottieManagerProps) {
  const { frameRate, lastFrame, stillFrame, Drawing } = source;
  const [first, last] = initialSegment ?? [0, lastFrame];
  const isStill = useReducedMotion();
  const frame = useSharedValue(isStill ? stillFrame : first);
  const [width, setWidth] = useState(0);
  const isReady = width > 0;

  useEffect(() => {
    if (!autoPlay || isStill || !isReady) return;
    const run = withTiming(last, { duration: ((last - first) * 1000) / frameRate, easing: Easing.linear });
    frame.set(first);
    frame.set(loop ? withRepeat(run, -1) : run);
    return () => cancelAnimation(frame);
  }, [autoPlay, isStill, isReady, loop, first, last, frameRate, frame]);

  return (
    <View aria-hidden style={[styles.box, style]} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      {isReady && (
        <View style={[styles.canvas, { transform: [{ scale: width / CANVAS }] }]}>
          <Drawing frame={frame} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { aspectRatio: 1, pointerEvents: 'none' },
  canvas: { width: CANVAS, height: CANVAS, transformOrigin: 'top left' },
});
