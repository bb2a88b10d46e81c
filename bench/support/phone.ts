import type { BrowserContextOptions, Locator, Page } from '@playwright/test';

declare global {
  interface Window {
    /** When the screen was first seen, in milliseconds since the page was asked for. */
    firstSeenAt?: number;
  }
}

export const phone = {
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
  locale: 'en-GB',
  permissions: ['notifications'],
} satisfies BrowserContextOptions;

/** Runs in the page. */
async function watchForText(text: string): Promise<void> {
  for (;;) {
    await new Promise(requestAnimationFrame);
    const splash = document.getElementById('splash');
    const isUncovered = !splash || splash.getAnimations().length > 0;
    // Texts don't show before their typeface is there.
    const canBeRead = document.fonts.status === 'loaded';
    const isThere = document.getElementById('root')?.textContent?.includes(text);
    if (isUncovered && canBeRead && isThere) break;
  }
  window.firstSeenAt = performance.now();
}

/**
 * Opens the address, and gives the milliseconds until the first frame in which a person reads this text: on the screen,
 * in its typeface, with the splash screen giving way.
 */
export async function measureStart(page: Page, url: string, text: string): Promise<number> {
  await page.addInitScript(watchForText, text);
  await page.goto(url, { waitUntil: 'commit' });
  const seenAt = await page.waitForFunction(() => window.firstSeenAt);
  return Number(await seenAt.jsonValue());
}

/** The same from a press on a button of the open page. */
export async function measurePress(page: Page, button: Locator, text: string): Promise<number> {
  const isSeen = page.evaluate(watchForText, text);
  const pressedAt = await button.evaluate((element) => {
    const now = performance.now();
    (element as HTMLElement).click();
    return now;
  });
  await isSeen;
  return Number(await page.evaluate(() => window.firstSeenAt)) - pressedAt;
}
