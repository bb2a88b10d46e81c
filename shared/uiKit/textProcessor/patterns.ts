/**
 * A French number as people write it: "06 12 34 56 78", "0612 345 678", "+33 (0)6.12.34.56.78". A longer run of digits,
 * a serial number say, holds none.
 */
export const FRENCH_PHONE_NUMBER_REGEX =
  /(?<!\d)(?:(?:\+33|0033)[\s.-]{0,3}(?:\(0\)[\s.-]{0,3})?|0)[1-9](?:(?:[\s.-]?\d{2}){4}|\d{2}(?:[\s.-]?\d{3}){2})(?!\d)/g;

/** A plus sign and seven to fifteen digits, as "+49 (0)170 1234567" or "+1 (555) 123-4567", on one line. */
export const INTERNATIONAL_PHONE_NUMBER_REGEX = /(?<![\d+])\+[1-9](?:[ \u00a0\u202f().-]{0,2}\d){6,14}(?!\d)/g;

/** A web address with its scheme. A path goes on to the next white space, whatever it holds. */
export const URL_REGEX = /https?:\/\/(?:\w+(?::\w+)?@)?(?:[\w-]\.?)*\w(?::\d{1,5})?(?:\/\S*)?/gm;

// Starts at the beginning of a word only: a long text without an "@" would otherwise be read again from every letter.
export const MAIL_REGEX =
  /(?<![\w\u00c0-\u024f%+.-])[\w\u00c0-\u024f%+.-]+@(?:[\w\u00c0-\u024f-]+\.)+[a-z\u00c0-\u024f]{2,}/gi;
