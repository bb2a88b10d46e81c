import { type Ref, useCallback, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import type { FlatList, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { useLatest } from '../hooks';
import { jumpToPage } from './jumpToPage';

const REALIGNMENT_DELAY_MS = 100;

export type CarouselHandle = { goto(index: number): void };

type Focus = {
  count: number;
  width: number;
  initialIndex: number;
  handle?: Ref<CarouselHandle>;
  onFocusedChange?: (index: number) => void;
};

/** Which page is looked at: the one whose middle is nearest to the screen's. */
export function useFocus<Item>({ count, width, initialIndex, handle, onFocusedChange }: Focus) {
  const listRef = useRef<FlatList<Item>>(null);
  const [focused, setFocused] = useState(initialIndex);
  const latest = useLatest({ focused, count, onFocusedChange });

  const jumpTo = useCallback((index: number) => jumpToPage(listRef.current, index), []);
  const goto = useCallback(
    (index: number) => {
      setFocused(index);
      jumpTo(index);
    },
    [jumpTo],
  );
  useImperativeHandle(handle, () => ({ goto }), [goto]);

  useEffect(() => latest.current.onFocusedChange?.(focused), [focused, latest]);

  // When the last page goes while it's looked at, the one before takes its place.
  useEffect(() => {
    if (count > 0 && latest.current.focused >= count) goto(count - 1);
  }, [count, goto, latest]);

  // A turned phone has pages of another width. Until they are back in place, where they stand says nothing.
  const isAligned = useRef(true);
  const alignedWidth = useRef(width);
  useLayoutEffect(() => {
    if (alignedWidth.current === width) return;
    alignedWidth.current = width;
    isAligned.current = false;
    const realign = () => jumpTo(latest.current.focused);
    realign();
    // Some lists only now know how long they have become.
    const timers = [
      setTimeout(realign, REALIGNMENT_DELAY_MS),
      setTimeout(() => {
        isAligned.current = true;
      }, REALIGNMENT_DELAY_MS * 2),
    ];
    return () => timers.forEach(clearTimeout);
  }, [width, jumpTo, latest]);

  const onScroll = useCallback(
    ({ nativeEvent: { contentOffset, layoutMeasurement } }: NativeSyntheticEvent<NativeScrollEvent>) => {
      const candidate = Math.floor(contentOffset.x / layoutMeasurement.width + 0.5);
      if (isAligned.current && candidate >= 0 && candidate < latest.current.count) setFocused(candidate);
    },
    [latest],
  );
  return { listRef, focused, onScroll };
}
