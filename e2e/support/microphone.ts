import type { Page } from '@playwright/test';
import { Finger } from './finger';
import { button } from './page';

/** The last one is beside the field, those before it play what was recorded. */
export const microphones = (page: Page) => button(page, 'Audio recording');

/** What the stopwatch over the conversation shows. */
export const stopwatch = (page: Page) => page.locator('input[aria-hidden]');

/** Holds the microphone for as long as the step lasts. */
export async function speak(page: Page, during: (finger: Finger) => Promise<unknown>): Promise<void> {
  const finger = await Finger.of(page);
  // The screen before may still be leaving.
  await microphones(page).last().tap({ trial: true });
  const box = await microphones(page).last().boundingBox();
  if (!box) throw new Error('There is no microphone to hold');
  await finger.down({ x: box.x + box.width / 2, y: box.y + box.height / 2 });
  await during(finger);
  await finger.up();
}
