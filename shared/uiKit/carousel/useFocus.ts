import { type Ref, useCallback, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import type { FlatList, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { useLatest } from '../hooks';
import { paging } from './paging';

const REALIGNMENT_DELAY_MS = 100;
/** Aligned for so long, the list will stay where it is. */
const SETTLING_MS = 150;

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
  const latest = useLatest({ focused, count, width, onFocusedChange });

  const jumpTo = useCallback((index: number) => paging.jumpTo(listRef.current, index), []);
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

  // A turned phone has pages of another width. Until the list is back in place, where it stands says nothing.
  const alignedWidth = useRef(width);
  const alignment = useRef<ReturnType<typeof setTimeout>>(undefined);
  const align = useCallback(() => {
    jumpTo(latest.current.focused);
    clearTimeout(alignment.current);
    alignment.current = setTimeout(() => {
      alignment.current = undefined;
    }, SETTLING_MS);
  }, [jumpTo, latest]);
  useLayoutEffect(() => {
    if (alignedWidth.current === width) return;
    alignedWidth.current = width;
    align();
    // Some lists only now know how long they have become.
    const timer = setTimeout(align, REALIGNMENT_DELAY_MS);
    return () => clearTimeout(timer);
  }, [width, align]);

  const onScroll = useCallback(
    ({ nativeEvent: { contentOffset, layoutMeasurement } }: NativeSyntheticEvent<NativeScrollEvent>) => {
      const position = contentOffset.x / layoutMeasurement.width;
      const { focused, count, width } = latest.current;
      // The phone has been turned just now, and the pages don't know yet.
      if (Math.abs(layoutMeasurement.width - width) > 1) return;
      if (alignment.current !== undefined) {
        // A page that was still on its way goes on to where it would have belonged before.
        if (Math.abs(position - focused) > 0.01) align();
        return;
      }
      const candidate = Math.floor(position + 0.5);
      if (candidate >= 0 && candidate < count) setFocused(candidate);
    },
    [latest, align],
  );
  return { listRef, focused, onScroll };
}
