/*
 * Maps each kind of feedback to a call of the platform's haptics, and takes the type of the kinds
 * from that same table.
 */
import { haptics } from 'platform/haptics';

const feedbacks = {
  'info-light': () => haptics.impact('light'),
  'info-medium': () => haptics.impact('medium'),
  success: () => haptics.notify('success'),
  error: () => haptics.notify('error'),
  vibrate: () => haptics.vibrate(),
};

export type HapticKind = keyof typeof feedbacks;

/** What the phone lets a hand feel. */
export const HapticService = Object.freeze({
  async renderFeedback(kind: HapticKind): Promise<void> {
    // A kind that the table lacks at run time does nothing.
    await feedbacks[kind]?.();
  },
});
