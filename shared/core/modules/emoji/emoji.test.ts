/*
 * Checks the order, the limit and the separation of the recent emojis by running the reducer
 * alone, without a store.
 */
import { type EmojiSpace, type EmojiState, EmojiStateActions, emojiReducer } from '.';

const use = (state: EmojiState | undefined, emoji: string, space: EmojiSpace = 'message_reaction') =>
  emojiReducer(state, EmojiStateActions.used({ emoji, space }));

test('the last 25 emojis of each place are kept, each once, the latest first', () => {
  let state = ['👷', '🏗️', '🧱'].reduce<EmojiState | undefined>((before, emoji) => use(before, emoji), undefined);
  state = use(state, '👷');
  expect(state.recent).toEqual({ message_reaction: ['👷', '🧱', '🏗️'], room_emoji: [] });

  // Three emojis and 23 new ones make 26, one too many, so the oldest, 🏗️, drops out.
  for (let index = 0; index < 23; index += 1) state = use(state, `e${index}`);
  state = use(state, '🏠', 'room_emoji');
  expect(state.recent.message_reaction).toHaveLength(25);
  expect(state.recent.message_reaction).not.toContain('🏗️');
  expect(state.recent.room_emoji).toEqual(['🏠']);
});
