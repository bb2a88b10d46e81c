/*
 * Runs usePosition on fake timers with a list of stubs, and checks when it scrolls the list by
 * itself and when it holds back. The tests feed it measures through follow and
 * onContentSizeChange; the distance from the end follows from these, and the clock decides which
 * rule applies.
 */
import { renderHook } from '@testing-library/react-native';
import { usePosition } from './usePosition';

test('a list that is sent away from its end stays away, however long a slow phone takes to measure its rows', async () => {
  jest.useFakeTimers();
  const list = { scrollToOffset: jest.fn(), getAbsoluteLastScrollOffset: () => 400 };
  const { result } = await renderHook(() => usePosition({ current: list as never }, 'm59', () => {}));
  const { follow, leaveEnd, onContentSizeChange } = result.current;
  follow({ contentHeight: 600, scrollHeight: 1000, scroll: 400 });

  // Until this scroll has ended, leaving.until is infinite, so the growth at 4000 ms only updates
  // the distance. The scroll ends at 5000 ms and sets the limit to 6000, which the next 2000 ms
  // just reach.
  const arrival = leaveEnd(() => new Promise((resolve) => setTimeout(resolve, 5000)));
  await jest.advanceTimersByTimeAsync(4000);
  onContentSizeChange(390, 1100);
  expect(list.scrollToOffset).not.toHaveBeenCalled();

  // What it was sent to was at the end after all: from then on it grows in sight again.
  await jest.advanceTimersByTimeAsync(2000);
  await arrival;
  follow({ contentHeight: 600, scrollHeight: 1100, scroll: 500 });
  onContentSizeChange(390, 1200);
  expect(list.scrollToOffset).toHaveBeenCalledWith({ offset: 1200, animated: false });
});

test('a list that has opened amid its rows goes back there as they are measured, until somebody takes it in hand', async () => {
  jest.useFakeTimers();
  const list = { scrollToOffset: jest.fn(), getAbsoluteLastScrollOffset: () => 400 };
  const { result } = await renderHook(() => usePosition({ current: list as never }, 'm59', () => {}));
  const { follow, onContentSizeChange, open, restart, stop } = result.current;
  const show = jest.fn();
  restart(false);
  open(show);
  // Pushed to its end, it doesn't stay there either.
  follow({ contentHeight: 600, scrollHeight: 1000, scroll: 400 });
  onContentSizeChange(390, 1100);
  expect(show).toHaveBeenCalledTimes(1);
  expect(list.scrollToOffset).not.toHaveBeenCalled();
  // This drops the start that open had set. The distance is 1100 - 400 - 600 = 100 by now, more
  // than AT_END, so the next growth doesn't pull the list to its end either.
  stop();
  onContentSizeChange(390, 1200);
  expect(show).toHaveBeenCalledTimes(1);
});

test('a list that a finger has held back is on its way to its end from then on', async () => {
  jest.useFakeTimers();
  const list = { scrollToEnd: jest.fn() };
  const { result } = await renderHook(() => usePosition({ current: list as never }, 'm59', () => {}));
  const { goToEnd, isOnWayToEnd, onTouchStart } = result.current;
  onTouchStart();
  const arrival = goToEnd();
  await jest.advanceTimersByTimeAsync(900);
  expect(list.scrollToEnd).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(600);
  await arrival;
  // The pause ends at 1000 ms, and scrollToEnd then counts its second anew, up to 2000. Counted
  // from goToEnd alone it would be over at 1000, and the answer at 1500 would be false.
  expect([list.scrollToEnd.mock.calls.length, isOnWayToEnd()]).toEqual([1, true]);
});
