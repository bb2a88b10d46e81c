export { EmojiStateActions } from './actions';
export { emojiReducer } from './state';
export type * from './types';
