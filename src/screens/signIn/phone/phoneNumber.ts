import { AsYouType, parsePhoneNumberFromString } from 'libphonenumber-js';

/** The national part in its usual groups, without the calling code that the formatter needs to know them. */
export const formatNationalNumber = (dialCode: string, text: string): string =>
  new AsYouType()
    .input(dialCode + text)
    .replace(dialCode, '')
    .trim();

/**
 * In the form that identifies a person. Many type the zero that their country puts before a number at home: it's no
 * part of the international one, and with it the same phone would count as another.
 */
export const toCompactNumber = (fullNumber: string): string =>
  parsePhoneNumberFromString(fullNumber)?.number ?? fullNumber.replace(/\s/g, '');

/** Enough for the owner to know it again. */
export const maskPhoneNumber = (nationalNumber: string): string =>
  `******${nationalNumber.replace(/\s/g, '').slice(-4)}`;
