import { type CountryCode, type PhoneNumber, parsePhoneNumberFromString } from 'libphonenumber-js';

/**
 * A digit is easily left out, and what is sent to such a number would reach nobody. Its length tells, no list of those in
 * use: countries add new ones. The zero that a number has at home then stays in it, where few countries have one.
 */
export function readWholeNumber(text: string, region?: CountryCode): PhoneNumber | undefined {
  const number = parsePhoneNumberFromString(text, region);
  const isWhole = number?.isPossible() && (!number.nationalNumber.startsWith('0') || number.isValid());
  return isWhole ? number : undefined;
}
