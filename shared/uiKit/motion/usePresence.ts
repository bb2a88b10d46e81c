import { useCallback, useEffect, useLayoutEffect, useState } from 'react';
import {
  cancelAnimation,
  type SharedValue,
  useSharedValue,
  type WithTimingConfig,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useLatest } from '../hooks';
import { noteArrival } from '../pressable/hastyTap';

export type AnimationState = 'undetermined' | 'entering' | 'entered' | 'exiting' | 'exited';

type Presence = {
  open: boolean;
  /** While false, an opening waits: for the content's size, say. */
  isReady?: boolean;
  timing: WithTimingConfig;
  /** Without an entrance where it is open from the start. */
  isInitiallyThere?: boolean;
  onClosed?: () => void;
};

/**
 * Lets something come and go with an animation that its owner may turn round at any time: it then goes on from where it
 * stands. What `isDrawn` says must be drawn, `progress` runs from 0 (gone) to 1 (there) on the UI thread.
 */
export function usePresence({ open, isReady = true, timing, isInitiallyThere = false, onClosed }: Presence) {
  const isThere = open && isInitiallyThere;
  const [animationState, setAnimationState] = useState<AnimationState>(isThere ? 'entered' : 'exited');
  const progress: SharedValue<number> = useSharedValue(isThere ? 1 : 0);
  const latest = useLatest({ open, onClosed, timing, animationState });

  const settle = useCallback(
    (hasEntered: boolean) => {
      // The end of an animation is reported from another thread: the owner may have changed its mind meanwhile.
      if (latest.current.open !== hasEntered) return;
      setAnimationState(hasEntered ? 'entered' : 'exited');
      if (!hasEntered) latest.current.onClosed?.();
    },
    [latest],
  );

  // Known before the next touch can find it.
  useLayoutEffect(() => {
    if (open && latest.current.animationState !== 'entered') noteArrival();
  }, [open, latest]);

  useEffect(() => {
    if (!isReady || latest.current.animationState === (open ? 'entered' : 'exited')) return;
    setAnimationState(open ? 'entering' : 'exiting');
    progress.set(
      withTiming(open ? 1 : 0, latest.current.timing, (isFinished) => {
        'worklet';
        if (isFinished) scheduleOnRN(settle, open);
      }),
    );
  }, [open, isReady, progress, settle, latest]);

  // What is gone can't have finished closing.
  useEffect(() => () => cancelAnimation(progress), [progress]);

  return { isDrawn: open || animationState !== 'exited', animationState, progress };
}
