export { AutoLink } from './AutoLink';
export { findPieces, type TextMatch, type TextPattern } from './findPieces';
export { getTextProcessorRegex, type LinkMatcher } from './matchers';
export { FRENCH_PHONE_NUMBER_REGEX, URL_REGEX } from './patterns';
export { TextProcessor } from './TextProcessor';
