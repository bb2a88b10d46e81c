import type { Draft } from './types';

/** New words for a message, and those that they were to replace. */
export type BegunCorrection = { before: Draft; text: Draft };

export const getCorrectionId = (messageId: string) => `words of ${messageId}`;
