import { expect, type Locator, type Page } from '@playwright/test';
import { Finger } from './finger';
import { button } from './page';

/** Holds the message down as one does with gloves: long after the first sign. A list that still moves ends the touch. */
export async function hold(page: Page, message: Locator): Promise<void> {
  const finger = await Finger.of(page);
  // The app may only be starting. The time below is for touches alone.
  await message.waitFor();
  await expect(async () => {
    await message.scrollIntoViewIfNeeded();
    const { x, y, width, height } = (await message.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
    await finger.down({ x: x + width / 4, y: y + height / 4 });
    await page.waitForTimeout(800);
    await finger.up();
    await expect(menu(page)).toBeVisible({ timeout: 500 });
  }).toPass({ timeout: 10_000 });
}

export const menu = (page: Page) => page.getByRole('dialog').filter({ has: button(page, '👍') });

/** Does these things with the message, one after the other as they appear. */
export async function choose(page: Page, message: Locator, ...names: readonly string[]): Promise<void> {
  await hold(page, message);
  for (const name of names) await menu(page).getByRole('button', { name, exact: true }).tap();
  await expect(menu(page)).toHaveCount(0);
}
