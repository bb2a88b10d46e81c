/*
 * Checks how typed or pasted numbers are grouped for display, joined for sending and matched to a
 * calling code.
 */
import { buildFullNumber, findDialCode, formatNationalNumber } from './phoneNumber';

// Columns are the chosen code, the typed text, what the field shows, the number for reading and
// the compact one.
test.each([
  ['+33', '612345678', '6 12 34 56 78', '+33 6 12 34 56 78', '+33612345678'],
  ['+33', '0612345678', '06 12 34 56 78', '+33 6 12 34 56 78', '+33612345678'],
  ['+33', '+33 6 12 34 56 78', '6 12 34 56 78', '+33 6 12 34 56 78', '+33612345678'],
  ['+33', '0033 6 12 34 56 78', '6 12 34 56 78', '+33 6 12 34 56 78', '+33612345678'],
  ['+39', '0612345678', '06 1234 5678', '+39 06 1234 5678', '+390612345678'],
  ['+1 684', '2345678', '234 5678', '+1 684 234 5678', '+16842345678'],
  ['+1 684', '+16842345678', '234 5678', '+1 684 234 5678', '+16842345678'],
  ['+1 684', '6842345678', '6842345678', '+1 684 234 5678', '+16842345678'],
  ['+7 7', '012345678', '01 234 5678', '+7 701 234 5678', '+77012345678'],
  ['+55', '11961234567', '11 96123 4567', '+55 11 96123 4567', '+5511961234567'],
  ['+379', '0612', '0612', '+379 0612', '+3790612'],
  [' ', '612', '612', '  612', '612'],
])('%s and %s', (dialCode, typed, shown, fullNumber, compactNumber) => {
  expect(formatNationalNumber(dialCode, typed)).toBe(shown);
  // Formatting what is already formatted must change nothing, because usePhoneSignIn runs the
  // shown number through it again whenever the code changes.
  expect(formatNationalNumber(dialCode, shown)).toBe(shown);
  expect(buildFullNumber(dialCode, shown)).toEqual({ fullNumber, compactNumber });
});

test('a number brings its own country along as soon as its calling code is complete', () => {
  // +1 and +1 684 overlap on purpose: +1 (684) 234 fits both and the longer wins, while +12 fits
  // only +1.
  const dialCodes = ['+1', '+1 684', '+33', '+44'];
  expect(
    ['+33639', '0033 6', '+1 (684) 234', '+12', '+3', '0633'].map((text) => findDialCode(text, dialCodes)),
  ).toEqual(['+33', '+33', '+1 684', '+1', undefined, undefined]);
  // An unfinished foreign code stays as typed, with two zeros turned into a plus.
  expect(['+3', '003'].map((text) => formatNationalNumber('+44', text))).toEqual(['+3', '+3']);
});
