/*
 * Checks how numbers are written for reading, how typed text is cleaned, and how the input hook
 * moves between the two. The expected texts are French, so they hold only once the locale is set,
 * before the cases run.
 */
import { act, renderHook } from '@testing-library/react-native';
import { numberFormatter } from 'shared/core/localisation/numberFormatter';
import { formatNumber, reformatNumber, useNumberInput } from '.';

beforeAll(() => numberFormatter.setLocale('fr-FR'));

test.each([
  [0, undefined, false, '0'],
  [null, 'kg', false, ''],
  [Number.NaN, 'kg', false, ''],
  [1234.5, 'kg', false, '1\u202f234,5\u202fkg'],
  [1234.5, 'EUR', true, '1\u202f234,50\u00a0€'],
  [1234.5, undefined, true, '1\u202f234,5'],
])('%p with the symbol %p (currency: %p) reads %j', (value, symbol, isCurrency, expected) => {
  expect(formatNumber(value, symbol, isCurrency)).toBe(expected);
});

// Only the first comma becomes a point, and the pieces behind the first point are then joined:
// "1.234,5" turns into "1.234.5" and ends as "1.2345".
test.each([
  ['1 234,5', '1234.5'],
  ['1.234,5', '1.2345'],
  ['1,234,567', '1.234567'],
  ['12.3.4.5', '12.345'],
  ['-12-3', '-123'],
  [' -5', '5'],
  ['abc', ''],
  ['12345678901234567890', '123456789012345'],
])('typing %j means %j', (text, expected) => {
  expect(reformatNumber(text)).toBe(expected);
});

test('a field shows the number plainly while it is edited, and takes the stored one back', async () => {
  const { result, rerender } = await renderHook(
    ({ defaultValue }: { defaultValue: number }) => useNumberInput({ defaultValue, symbol: 'kg' }),
    { initialProps: { defaultValue: 1234.5 } },
  );
  const shown = () => [result.current.displayableAmount, result.current.amount];
  expect(shown()).toEqual(['1\u202f234,5\u202fkg', 1234.5]);
  await act(async () => result.current.inputFocusHandler());
  expect(shown()).toEqual(['1234.5', 1234.5]);
  await act(async () => result.current.inputChangeHandler('-'));
  expect(shown()).toEqual(['-', null]);
  await act(async () => result.current.inputChangeHandler('7,25'));
  // A new default must not overwrite what is being typed, so 7.25 stays until the blur. After that
  // the default of 3 wins.
  await rerender({ defaultValue: 3 });
  expect(shown()).toEqual(['7.25', 7.25]);
  await act(async () => result.current.inputBlurHandler());
  expect(shown()[0]).toBe('3\u202fkg');
});

// JavaScript writes the second number as "-1.25e-6": an exponent of 6 and two decimals make
// toFixed(8), which keeps every digit.
test.each([
  [0.0000001, '0.0000001'],
  [-0.00000125, '-0.00000125'],
])('%p is edited as %j, and not with an exponent', async (defaultValue, expected) => {
  const { result } = await renderHook(() => useNumberInput({ defaultValue }));
  await act(async () => result.current.inputFocusHandler());
  expect(result.current.displayableAmount).toBe(expected);
});
