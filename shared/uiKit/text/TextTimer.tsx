/*
 * Runs a stopwatch without a render per tick: a frame callback writes the elapsed time into a
 * shared string, which `AnimatedText` shows. A parent can read the time through the ref.
 */
import { type Ref, useEffect, useImperativeHandle } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { useFrameCallback, useSharedValue } from 'react-native-reanimated';
import { millisecondsToSecondsAndCentiseconds } from '../video/writeDuration';
import { AnimatedText } from './AnimatedText';

export type TextTimerHandle = {
  /** Since the timer last started. */
  readonly currentMilliseconds: number;
};

type TextTimerProps = { started: boolean; style?: StyleProp<TextStyle>; ref?: Ref<TextTimerHandle> };

/** A running stopwatch. It shows nothing while it stands still. */
export function TextTimer({ started, style, ref }: TextTimerProps) {
  const startedAt = useSharedValue(Date.now());
  const text = useSharedValue(millisecondsToSecondsAndCentiseconds(0));
  const { setActive } = useFrameCallback(
    () => text.set(millisecondsToSecondsAndCentiseconds(Date.now() - startedAt.get())),
    false,
  );
  useEffect(() => {
    // Set before the callback is switched on, so that no frame measures from an earlier start. A
    // stop leaves it alone: the handle's time goes on growing.
    if (started) startedAt.set(Date.now());
    setActive(started);
  }, [started, startedAt, setActive]);
  useImperativeHandle(
    ref,
    () => ({
      // A getter works the time out at each read.
      get currentMilliseconds() {
        return Date.now() - startedAt.get();
      },
    }),
    [startedAt],
  );
  return started ? <AnimatedText text={text} style={style} /> : null;
}
