/*
 * Opens stories of a built gallery in the test's page and fails the test if that page threw an
 * error nobody caught. The server's address goes from the worker's fixture to the opener, which
 * loads the story and waits for the splash screen to leave.
 */
import { join } from 'node:path';
import { test as base } from '@playwright/test';
import { Finger } from './finger';
import { waitForStart } from './page';
import { serveFolder } from './serveFolder';

type StoryOptions = { language?: string; fontScale?: number; top?: number; bottom?: number };
type Fixtures = {
  /** Shows a story of the gallery, such as "button/variants". */
  openStory(name: string, options?: StoryOptions): Promise<void>;
  finger: Finger;
};

/** Built by `node scripts/buildApp.mjs gallery`. Another build may be named, to work beside somebody else's. */
const folder = process.env.GALLERY ?? join(__dirname, '../../dist/gallery');

export const test = base.extend<Fixtures, { galleryUrl: string }>({
  galleryUrl: [
    async ({ browserName: _ }, use) => {
      const server = await serveFolder(folder);
      await use(server.url);
      server.stop();
    },
    { scope: 'worker' },
  ],
  openStory: async ({ page, galleryUrl }, use) => {
    const errors: Error[] = [];
    page.on('pageerror', (error) => errors.push(error));
    await use(async (name, options = {}) => {
      // With { fontScale: 2 }, "button/variants" opens as /?fontScale=2#button/variants.
      const search = new URLSearchParams(Object.entries(options).map(([key, value]) => [key, String(value)]));
      await page.goto(`${galleryUrl}/?${search}#${name}`);
      await waitForStart(page);
    });
    // Runs once the test's own body is over. Errors are gathered from before the first load, and
    // the first of them is the one reported.
    if (errors.length > 0) throw errors[0];
  },
  finger: async ({ page }, use) => use(await Finger.of(page)),
});

export { expect } from '@playwright/test';
