import { type Ref, useEffect, useImperativeHandle, useState } from 'react';
import { type SharedValue, useAnimatedReaction } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useLatest } from '../hooks';

export type CarouselHandle = { goto(index: number): void };

type Focus = {
  position: SharedValue<number>;
  count: number;
  jumpTo: (page: number) => void;
  handle?: Ref<CarouselHandle>;
  onFocusedChange?: (index: number) => void;
};

/** Which page is looked at: the one whose middle is nearest to the screen's, also while the pages move. */
export function useFocus({ position, count, jumpTo, handle, onFocusedChange }: Focus): number {
  const [focused, setFocused] = useState(() => position.get());
  const latest = useLatest({ count, focused, jumpTo, onFocusedChange });
  const focus = (index: number) => {
    if (index >= 0 && index < latest.current.count) setFocused(index);
  };
  useAnimatedReaction(
    () => Math.floor(position.get() + 0.5),
    (nearest, previous) => {
      if (previous !== null && nearest !== previous) scheduleOnRN(focus, nearest);
    },
  );

  const goto = (index: number) => {
    if (index < 0 || index >= latest.current.count) return;
    latest.current.jumpTo(index);
    setFocused(index);
  };
  const latestGoto = useLatest(goto);
  useImperativeHandle(handle, () => ({ goto: (index) => latestGoto.current(index) }), [latestGoto]);

  useEffect(() => latest.current.onFocusedChange?.(focused), [focused, latest]);

  // When the last page goes while it's looked at, the one before takes its place.
  useEffect(() => {
    if (count > 0 && latest.current.focused >= count) latestGoto.current(count - 1);
  }, [count, latest, latestGoto]);
  return focused;
}
