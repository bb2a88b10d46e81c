import { type Ref, useEffect, useImperativeHandle, useLayoutEffect, useState } from 'react';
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
  const keyAt = (index: number) => (index in items ? keyExtractor(items[index] as Item) : undefined);
  const lookAt = (index: number) => ({ index, key: keyAt(index) });
  const [seen, setSeen] = useState(() => lookAt(position.get()));

  // When a page comes or goes before the one that is looked at, that one stays in view: it's the one that people mean to
  // keep or to delete. It moves in this very drawing, so that nothing that is open on it closes. When it goes itself, the
  // next one takes its place, or the one before if it was the last.
  const place =
    keyAt(seen.index) === seen.key ? seen.index : items.findIndex((item) => keyExtractor(item) === seen.key);
  const neighbour = count > 0 ? Math.min(seen.index, count - 1) : seen.index;
  const focused = place === -1 ? neighbour : place;
  useLayoutEffect(() => {
    if (focused !== seen.index) jumpTo(focused);
    if (focused !== seen.index || keyAt(focused) !== seen.key) setSeen(lookAt(focused));
  });

  const focus = (index: number) => {
    if (index >= 0 && index < count) setSeen(lookAt(index));
  };
  const goto = (index: number) => {
    if (index >= 0 && index < count) jumpTo(index);
    focus(index);
  };
  const latest = useLatest({ focus, goto, onFocusedChange });
  const focusLatest = (index: number) => latest.current.focus(index);
  useAnimatedReaction(
    () => Math.floor(position.get() + 0.5),
    (nearest, previous) => {
      if (previous !== null && nearest !== previous) scheduleOnRN(focusLatest, nearest);
    },
  );
  useImperativeHandle(handle, () => ({ goto: (index) => latest.current.goto(index) }), [latest]);
  useEffect(() => latest.current.onFocusedChange?.(focused), [focused, latest]);
  return focused;
}
