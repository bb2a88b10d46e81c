import { type Ref, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { type SharedValue, useAnimatedReaction } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useLatest } from '../hooks';

export type CarouselHandle = { goto(index: number): void };

type Focus<Item> = {
  position: SharedValue<number>;
  items: readonly Item[];
  keyExtractor: (item: Item) => string;
  jumpTo: (page: number) => void;
  handle?: Ref<CarouselHandle>;
  onFocusedChange?: (index: number) => void;
};

/** Which page is looked at: the one whose middle is nearest to the screen's, also while the pages move. */
export function useFocus<Item>(props: Focus<Item>): number {
  const { position, items, keyExtractor, jumpTo, handle, onFocusedChange } = props;
  const count = items.length;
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

  // When a page comes or goes before the one that is looked at, that one stays in view: it's the one that people mean to
  // keep or to delete.
  const seen = useRef<{ index: number; key?: string }>({ index: focused });
  useLayoutEffect(() => {
    const { index, key } = seen.current;
    const item = items[focused];
    const focusedKey = item && keyExtractor(item);
    seen.current = { index: focused, key: focusedKey };
    if (index !== focused || key === focusedKey) return;
    const movedTo = items.findIndex((other) => keyExtractor(other) === key);
    if (movedTo === -1) return;
    seen.current = { index: movedTo, key };
    goto(movedTo);
  });

  // When the last page goes while it's looked at, the one before takes its place.
  useEffect(() => {
    if (count > 0 && latest.current.focused >= count) latestGoto.current(count - 1);
  }, [count, latest, latestGoto]);
  return focused;
}
