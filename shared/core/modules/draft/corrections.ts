import type { Draft } from './types';

/** New words for a message, and those that they were to replace, unless the device didn't have the message. */
export type BegunCorrection = { before?: Draft; text: Draft };

export const getCorrectionId = (messageId: string) => `words of ${messageId}`;
