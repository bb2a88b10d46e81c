import { effect } from '@preact/signals-core';
import { isPhoneFull } from 'shared/core/files';
import type { CapturedMedia } from '../implementations';

/** In milliseconds. Cameras that were just opened, or have changed their lens, need a moment. */
const PATIENCE = 2500;
const PAUSE = 150;

const sleep = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** Whoever taps too soon gets the first picture that there is. */
export async function takeAsSoonAsPossible(take: () => Promise<CapturedMedia>): Promise<CapturedMedia> {
  const tappedAt = performance.now();
  for (;;) {
    try {
      return await take();
    } catch (error) {
      if (isPhoneFull(error) || performance.now() - tappedAt > PATIENCE) throw error;
    }
    await sleep(PAUSE);
  }
}

/** Follows the signals that the function reads. */
export const untilTrue = (isTrue: () => boolean): Promise<void> =>
  new Promise((resolve) => {
    const unsubscribe = effect(() => {
      if (!isTrue()) return;
      resolve();
      // It may be true at once, before there is anything to unsubscribe.
      queueMicrotask(() => unsubscribe());
    });
  });
