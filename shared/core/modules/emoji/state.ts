/*
 * Remembers the recently used emojis of each place across starts of the app.
 */
import { createReducer } from '@reduxjs/toolkit';
import { persistReducer } from '../../runtime/persistence';
import { EmojiStateActions } from './actions';
import type { EmojiState } from './types';

const MAXIMUM_RECENT = 25;

const initialState: EmojiState = { recent: { message_reaction: [], room_emoji: [] } };

export const emojiReducer = persistReducer(
  { key: 'emoji', version: 0 },
  createReducer(initialState, (builder) => {
    builder.addCase(EmojiStateActions.used, ({ recent }, { payload: { emoji, space } }) => {
      // Removing the emoji before putting it in front keeps it from appearing twice, and a
      // repeated one costs no other its place.
      const others = recent[space].filter((other) => other !== emoji);
      recent[space] = [emoji, ...others].slice(0, MAXIMUM_RECENT);
    });
  }),
);
