export * from './emojis';
export { EMOJI_WIDTH, evenlySpread } from './evenlySpread';
export { emojiListForLanguage, getLocalizedKeywordsForEmoji } from './keywords';
