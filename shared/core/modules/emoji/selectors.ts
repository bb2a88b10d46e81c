import { weakMapMemoize } from '@reduxjs/toolkit';
import type { EmojiSlice, EmojiSpace } from './types';

/** Most recent first. */
export const selectRecentEmojis = weakMapMemoize(
  (space: EmojiSpace) =>
    ({ emoji }: EmojiSlice) =>
      emoji.recent[space],
);
