import { createContext, type ReactNode, useContext, useMemo, useRef, useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

type RoomListValue = {
  readonly isScrollingDown: boolean;
  setScrollingDown(isScrollingDown: boolean): void;
};

/** Tells what stands around the list which way somebody goes through it. */
export const RoomListContext = createContext<RoomListValue>({ isScrollingDown: false, setScrollingDown() {} });

export function RoomListProvider({ children }: { children: ReactNode }) {
  const [isScrollingDown, setScrollingDown] = useState(false);
  const value = useMemo(() => ({ isScrollingDown, setScrollingDown }), [isScrollingDown]);
  return <RoomListContext value={value}>{children}</RoomListContext>;
}

/** Phones let a list be pulled beyond its ends, from where it comes back by itself. */
export function useOnScrollRoomList() {
  const { setScrollingDown } = useContext(RoomListContext);
  const previous = useRef(0);
  return ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
    const { y } = contentOffset;
    const isAtEnd = y + layoutMeasurement.height - contentSize.height >= -1;
    if (y <= 0) setScrollingDown(false);
    else if (isAtEnd || y > previous.current) setScrollingDown(true);
    else if (y < previous.current) setScrollingDown(false);
    previous.current = y;
  };
}
