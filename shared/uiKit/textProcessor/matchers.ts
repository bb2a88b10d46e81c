import { parsePhoneNumberFromString } from 'libphonenumber-js';
import type { StyleProp, TextStyle } from 'react-native';
import type { TextMatch, TextPattern } from './findPieces';
import { FRENCH_PHONE_NUMBER_REGEX, INTERNATIONAL_PHONE_NUMBER_REGEX, MAIL_REGEX, URL_REGEX } from './patterns';

/** What was found: the whole text of it, then the pattern's groups. */
type MatchGroups = readonly string[];

export type LinkMatcher = TextPattern & {
  type?: string;
  getLinkText?: (groups: MatchGroups) => string;
  /** The address that a press opens. Without one it's no link. */
  getLinkUrl?: (groups: MatchGroups) => string;
  /** In place of the look of links. */
  style?: StyleProp<TextStyle>;
  /** In place of opening the address. */
  onPress?: (match: TextMatch) => void;
};

const getWhole = ([whole = '']: MatchGroups) => whole;
const getPhoneText = (groups: MatchGroups) => `☏ ${getWhole(groups)}`;

/** Sums and heights have a plus sign too, and what begins like a calling code may go on: "+4 350 000". */
function findInternationalNumber(text: string): string | undefined {
  const number = parsePhoneNumberFromString(text);
  const [beginning = ''] = text.match(/\d+/) ?? [];
  return number?.isValid() && beginning.startsWith(number.countryCallingCode) ? number.number : undefined;
}

export const mailMatcher: LinkMatcher = {
  pattern: MAIL_REGEX,
  type: 'email',
  getLinkUrl: (groups) => `mailto:${getWhole(groups)}`,
};

export const customAutoLinkUrlMatcher: LinkMatcher = {
  pattern: URL_REGEX,
  type: 'url',
  mayHoldPaint: true,
  // Phones begin a sentence with a capital, and know no "Https".
  getLinkUrl: (groups) => getWhole(groups).replace(/^https?/i, (scheme) => scheme.toLowerCase()),
};

export const frenchPhoneMatcher: LinkMatcher = {
  pattern: FRENCH_PHONE_NUMBER_REGEX,
  type: 'phone-FR',
  getLinkText: getPhoneText,
  // The 0 of "+33 (0)6 …" is dialled within the country only: with it the call would go astray.
  getLinkUrl: (groups) =>
    `tel:${getWhole(groups)
      .replace('(0)', '')
      .replace(/[^\d+]/g, '')}`,
};

export const IntlPhoneMatcher: LinkMatcher = {
  pattern: INTERNATIONAL_PHONE_NUMBER_REGEX,
  type: 'phone-intl',
  isMeant: (text) => findInternationalNumber(text) !== undefined,
  getLinkText: getPhoneText,
  getLinkUrl: (groups) => `tel:${findInternationalNumber(getWhole(groups))}`,
};

const escapePattern = (text: string) => text.replace(/[\\^$.*+?()[\]{}|/-]/g, '\\$&');

/** The words that a search has found, as patterns: the longest first, since a shorter one may be a part of it. */
export const getTextProcessorRegex = (highlight: readonly string[] = []): readonly { pattern: RegExp }[] =>
  [...new Set(highlight)]
    .filter((word) => word.trim() !== '')
    .sort((one, other) => other.length - one.length)
    .map((word) => ({ pattern: new RegExp(escapePattern(word), 'g') }));
