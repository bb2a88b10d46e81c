/*
 * Reports a picked emoji together with the place it was picked in.
 */
import { createAction } from '@reduxjs/toolkit';
import type { EmojiSpace } from './types';

export const EmojiStateActions = {
  used: createAction<{ emoji: string; space: EmojiSpace }>('@emoji/USED'),
};
