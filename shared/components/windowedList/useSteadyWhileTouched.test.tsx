import { act, renderHook } from '@testing-library/react-native';
import { useSteadyWhileTouched } from './useSteadyWhileTouched';

test('a list stays as it is under a finger, until what it has pressed is known', async () => {
  jest.useFakeTimers();
  const { result, rerender } = await renderHook(useSteadyWhileTouched<string>, { initialProps: 'first' });
  const shown = () => result.current[0];
  const touch = (event: keyof (typeof result.current)[1]) => act(async () => result.current[1][event]());

  await touch('onTouchStart');
  await rerender('second');
  await touch('onTouchEnd');
  expect(shown()).toBe('first');
  await act(() => jest.advanceTimersByTimeAsync(300));
  expect(shown()).toBe('second');

  await touch('onTouchStart');
  await rerender('third');
  expect(shown()).toBe('second');
  // The finger scrolls. It may leave with a row that is drawn no more, and nobody would hear of it.
  await touch('onTouchCancel');
  expect(shown()).toBe('third');
  jest.useRealTimers();
});
