/** Four pairs, or a pair and two groups of three, always with the same sign between them. */
const groups = ['\\s', '\\.', '-'].map(
  (sign) => `(?:${sign}\\d{2}){4}|\\d{2}(?:(?:${sign}\\d{2}){3}|(?:${sign}\\d{3}){2})(?!${sign}?\\d)`,
);

/**
 * A French number as people write it: "06 12 34 56 78", "0612 345 678", "+33 (0)6.12.34.56.78". A longer run of digits,
 * a serial number say, holds none, nor do a date with its time, a number of another country or a longer German one.
 */
export const FRENCH_PHONE_NUMBER_REGEX = new RegExp(
  `(?<!\\d|\\+(?!33)\\d{1,3}[\\s.-]?)(?:(?:\\+33|0033)[\\s.-]{0,3}(?:\\(0\\)[\\s.-]{0,3})?|0)[1-9](?:\\d{8}|${groups.join('|')})(?!\\d)`,
  'g',
);

/**
 * What may be a number of any country, as "+49 (0)170 1234567" or "+1 (212) 555-0123", on one line. A lone digit at its
 * end, or a time, is no part of it.
 */
export const INTERNATIONAL_PHONE_NUMBER_REGEX =
  /(?<![\d+])\+[1-9](?:[ \u00a0\u202f().-]{0,2}\d){6,14}(?<!\D\d)(?!\d|:\d|\s?(?:h|uhr)\b)/gi;

/**
 * A web address with its scheme. It goes on to the next white space, but for the signs that end a sentence and for
 * brackets that were opened before it.
 */
export const URL_REGEX =
  /https?:\/\/(?:\w+(?::\w+)?@)?(?:[\w\u00c0-\u024f-]\.?)*[\w\u00c0-\u024f](?::\d{1,5})?(?:[/?#][^\s()<>]*(?:\([^\s()<>]*\)[^\s()<>]*)*(?<![.,;:!?'"’“”»*\]}…]))?/gim;

// Starts at the beginning of a word only: a long text without an "@" would otherwise be read again from every letter.
export const MAIL_REGEX =
  /(?<![\w\u00c0-\u024f%+.-])[\w\u00c0-\u024f%+.-]+@(?:[\w\u00c0-\u024f-]+\.)+[a-z\u00c0-\u024f]{2,}/gi;
