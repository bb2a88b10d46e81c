import { expect, type Page } from '@playwright/test';

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
export const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });

/** Until then the splash screen covers the app. */
export const waitForStart = (page: Page): Promise<void> => page.locator('#splash').waitFor({ state: 'detached' });

/** The app keeps itself for a start without network once it has settled. */
export const waitUntilKept = (page: Page): Promise<void> =>
  expect.poll(() => page.evaluate(async () => (await caches.match('/')) !== undefined)).toBe(true);
