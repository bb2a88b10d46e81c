export { EmojiSelectorSheet } from './EmojiSelectorSheet';
