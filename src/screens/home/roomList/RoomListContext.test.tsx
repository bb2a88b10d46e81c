/*
 * Feeds a series of scroll offsets to the hook, under the real provider, and checks the direction
 * that the context gives after each.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useContext } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { RoomListContext, RoomListProvider, useOnScrollRoomList } from './RoomListContext';

test('the list tells which way somebody goes, whatever it does by itself at its ends', async () => {
  const { result } = await renderHook(() => ({ scroll: useOnScrollRoomList(), ...useContext(RoomListContext) }), {
    wrapper: RoomListProvider,
  });
  // The order matters, since each offset is compared with the one before: 40 counts as upwards
  // only because 50 preceded it.
  const steps: [y: number, isScrollingDown: boolean][] = [
    [-20, false],
    [50, true],
    [50, true],
    [40, false],
    [420, true],
    // Pulled beyond the end, and back again.
    [400, true],
    [300, false],
    [310, true],
    [0, false],
  ];
  for (const [y, isScrollingDown] of steps) {
    // 1000 of content in a window of 600 ends at offset 400. So 420 lies beyond the end, and the
    // way back to 400 still counts as down.
    const nativeEvent = { contentOffset: { y }, contentSize: { height: 1000 }, layoutMeasurement: { height: 600 } };
    await act(async () => result.current.scroll({ nativeEvent } as NativeSyntheticEvent<NativeScrollEvent>));
    // The offset is compared along with the result, so that a failure shows its step.
    expect([y, result.current.isScrollingDown]).toEqual([y, isScrollingDown]);
  }
});
