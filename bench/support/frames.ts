import type { Page } from '@playwright/test';
import { Finger } from '../../e2e/support/finger';

declare global {
  interface Window {
    isWatchingFrames?: boolean;
  }
}

/** How long each frame lasts while this happens, in milliseconds. */
export async function measureFrames(page: Page, act: () => Promise<unknown>): Promise<readonly number[]> {
  const frames = page.evaluate(async () => {
    window.isWatchingFrames = true;
    const lengths: number[] = [];
    for (let last = await new Promise(requestAnimationFrame); window.isWatchingFrames; ) {
      const now = await new Promise(requestAnimationFrame);
      lengths.push(now - last);
      last = now;
    }
    return lengths;
  });
  await act();
  await page.evaluate(() => {
    window.isWatchingFrames = false;
  });
  return frames;
}

/** A thumb that flicks up again and again, so that the list never stands still. It ends far below this first row. */
export async function flickAwayFrom(page: Page, firstRow: string, times: number): Promise<void> {
  const finger = await Finger.of(page);
  for (let count = 0; count < times; count += 1) await finger.drag({ x: 200, y: 700 }, { x: 200, y: 100 }, 150);
  const places = await page
    .getByText(firstRow, { exact: true })
    .evaluateAll((rows) => rows.map((row) => row.getBoundingClientRect().top));
  if (places.some((top) => top >= 0)) throw new Error(`"${firstRow}" is still on the screen`);
}
