/*
 * Checks that the hook gives back a shared value for either kind of input and throws when the kind
 * changes between renders.
 */
import { renderHook } from '@testing-library/react-native';
import { makeMutable, type SharedValue } from 'react-native-reanimated';
import { usePossiblySharedValue } from './usePossiblySharedValue';

const shared = makeMutable(0.5);

test('a number is shared as it changes, a shared one is used itself', async () => {
  // The hook copies a plain number over in an effect, so each render is awaited before the value
  // is read.
  const plain = await renderHook((value: number) => usePossiblySharedValue(value), { initialProps: 0.25 });
  await plain.rerender(0.75);
  expect(plain.result.current.get()).toBe(0.75);
  expect((await renderHook(() => usePossiblySharedValue(shared))).result.current).toBe(shared);
});

test.each([
  ['number', 0.5, shared, 'Cannot change from primitive value to shared value'],
  ['shared value', shared, 0.5, 'Cannot change from shared value to primitive value'],
])('what began as a %s stays one', async (_, first, second, message) => {
  const initialProps: number | SharedValue<number> = first;
  const { rerender } = await renderHook(usePossiblySharedValue, { initialProps });
  // React logs what is thrown while rendering; the mock keeps this expected error out of the
  // output.
  jest.spyOn(console, 'error').mockImplementation(() => {});
  await expect(rerender(second)).rejects.toThrow(message);
});
