import { AsYouType, parsePhoneNumberFromString } from 'libphonenumber-js';

/** Many write two zeros for the plus, as their phone dials it. */
export const toCompactNumber = (fullNumber: string): string => fullNumber.replace(/[^+\d]/g, '').replace(/^00/, '+');

/** The one of these calling codes with which a number begins, as it does when it was pasted or filled in by the phone. */
export function findDialCode(text: string, dialCodes: Iterable<string>): string | undefined {
  const number = toCompactNumber(text);
  if (!number.startsWith('+')) return undefined;
  const found = [...dialCodes].filter((code) => number.startsWith(toCompactNumber(code)));
  // American Samoa's begins with that of the United States.
  return found.sort((one, other) => other.length - one.length)[0];
}

function dropDialCode(dialCode: string, text: string): string {
  const number = toCompactNumber(text);
  return number.startsWith('+') ? number.replace(toCompactNumber(dialCode), '') : text;
}

/** The national part in its usual groups, without the calling code that the formatter needs to know them. */
export function formatNationalNumber(dialCode: string, text: string): string {
  const number = dropDialCode(dialCode, text);
  // Somebody is about to type another calling code.
  if (number.startsWith('+')) return number;
  return new AsYouType()
    .input(dialCode + number)
    .replace(dialCode, '')
    .trim();
}

type FullNumber = {
  /** As its owner reads it. */
  fullNumber: string;
  /** In the form that identifies a person. */
  compactNumber: string;
};

/**
 * Many type the zero that their country puts before a number at home. It's no part of the international one: with it
 * the same phone would count as another. Where the calling code holds the area too, many type that again.
 */
export function buildFullNumber(dialCode: string, nationalNumber: string): FullNumber {
  const typed = `${dialCode} ${nationalNumber}`;
  const [callingCode] = dialCode.split(' ');
  const areaTwice = parsePhoneNumberFromString(`${callingCode} ${nationalNumber}`);
  const asTyped = parsePhoneNumberFromString(typed);
  const parsed = !asTyped?.isPossible() && areaTwice?.isPossible() ? areaTwice : asTyped;
  return {
    fullNumber: parsed?.formatInternational() ?? typed,
    compactNumber: parsed?.number ?? toCompactNumber(typed),
  };
}

/** Enough for the owner to know it again. */
export const maskPhoneNumber = (nationalNumber: string): string =>
  `******${nationalNumber.replace(/\s/g, '').slice(-4)}`;
