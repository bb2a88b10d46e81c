import type { Haptics } from './contract';

export type * from './contract';

/** Lengths of vibration and pause in milliseconds. Browsers on a desk ignore them. */
const vibrate = async (...pattern: number[]) => void navigator.vibrate?.(pattern);

export const haptics: Haptics = {
  impact: (strength) => vibrate(strength === 'light' ? 10 : 20),
  notify: (kind) => (kind === 'success' ? vibrate(15, 60, 15) : vibrate(30, 60, 30, 60, 30)),
  vibrate: () => vibrate(400),
};
