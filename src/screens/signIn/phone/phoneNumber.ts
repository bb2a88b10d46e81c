import { AsYouType, parsePhoneNumberFromString } from 'libphonenumber-js';

export const toCompactNumber = (fullNumber: string): string => fullNumber.replace(/[^+\d]/g, '');

/** A number that was pasted, or filled in by the phone, may bring its calling code along. */
function dropDialCode(dialCode: string, text: string): string {
  const code = toCompactNumber(dialCode);
  const number = toCompactNumber(text);
  if (!code || !number.startsWith('+')) return text;
  return number.slice(number.startsWith(code) ? code.length : 1);
}

/** The national part in its usual groups, without the calling code that the formatter needs to know them. */
export const formatNationalNumber = (dialCode: string, text: string): string =>
  new AsYouType()
    .input(dialCode + dropDialCode(dialCode, text))
    .replace(dialCode, '')
    .trim();

type FullNumber = {
  /** As its owner reads it. */
  fullNumber: string;
  /** In the form that identifies a person. */
  compactNumber: string;
};

/**
 * Many type the zero that their country puts before a number at home. It's no part of the international one: with it
 * the same phone would count as another.
 */
export function buildFullNumber(dialCode: string, nationalNumber: string): FullNumber {
  const typed = `${dialCode} ${nationalNumber}`;
  const parsed = parsePhoneNumberFromString(typed);
  return {
    fullNumber: parsed?.formatInternational() ?? typed,
    compactNumber: parsed?.number ?? toCompactNumber(typed),
  };
}

/** Enough for the owner to know it again. */
export const maskPhoneNumber = (nationalNumber: string): string =>
  `******${nationalNumber.replace(/\s/g, '').slice(-4)}`;
