/*
 * Drives the fast scrolling detector with a fake clock and counts its calls.
 */
import { renderHook } from '@testing-library/react-native';
import { Dimensions } from 'react-native';
import { useFastScrollingDetector } from './useFastScrollingDetector';

test('only one drag closely after the other, far from the newest message, is a hurry', async () => {
  // Must come before the hook is rendered, which reads the clock for the start of its first
  // series.
  jest.useFakeTimers();
  const onFastScrollDetected = jest.fn();
  const options = { numberOfActivitationRequired: 3, resetAfterMs: 3000, onFastScrollDetected };
  const { result } = await renderHook(() => useFastScrollingDetector(options));
  const far = 3 * Dimensions.get('window').height;
  const drag = (wait: number, distance = far) => {
    jest.advanceTimersByTime(wait);
    result.current.handleFastScrollingDetectorScrollEnd(distance);
    return onFastScrollDetected.mock.calls.length;
  };
  // A wait of exactly 3000 still counts, and after the third drag each further one reports again.
  expect([drag(3000), drag(3000), drag(3000), drag(10)]).toEqual([0, 0, 1, 2]);
  // A pause begins a new series, and its first drag doesn't count.
  expect([drag(3001), drag(1), drag(1), drag(1)]).toEqual([2, 2, 2, 3]);
  // One short of three screen heights ends the series, so three more drags are needed.
  expect([drag(1, far - 1), drag(1), drag(1), drag(1)]).toEqual([3, 3, 3, 4]);
  jest.useRealTimers();
});
