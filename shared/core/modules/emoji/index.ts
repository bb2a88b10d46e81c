export { EmojiStateActions } from './actions';
export { selectRecentEmojis } from './selectors';
export { emojiReducer } from './state';
export type * from './types';
