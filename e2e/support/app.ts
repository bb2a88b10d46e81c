import { join } from 'node:path';
import { test as base } from '@playwright/test';
import { type BackEnd, startBackEnd } from '../../testing/backEnd';
import { makeDocuments } from '../../testing/makeDocuments';
import { Finger } from './finger';

type Fixtures = {
  backEnd: BackEnd;
  /** Writes people, workspaces and what else the journey needs. Call it before anybody signs in. */
  make(write: Parameters<typeof makeDocuments>[1]): Promise<void>;
  /** Opens the app as this person, who needs no account for it. */
  signIn(userId: string): Promise<void>;
  finger: Finger;
};

/** Built by `node scripts/buildApp.mjs web`. Another build may be named, to work beside somebody else's. */
const appFolder = process.env.APP ?? join(__dirname, '../../dist/web');

/** The whole app as a person has it, with a back end of its own. */
export const test = base.extend<Fixtures>({
  // Without them the app asks for them before long, over whatever the journey does.
  permissions: ({ permissions }, use) => use([...(permissions ?? []), 'notifications']),
  backEnd: async ({ browserName: _ }, use) => {
    const backEnd = await startBackEnd({ appFolder });
    await use(backEnd);
    await backEnd.stop();
  },
  baseURL: ({ backEnd }, use) => use(backEnd.url),
  make: ({ backEnd }, use) => use((write) => makeDocuments(backEnd, write)),
  page: async ({ page }, use) => {
    const errors: Error[] = [];
    page.on('pageerror', (error) => errors.push(error));
    await use(page);
    if (errors.length > 0) throw errors[0];
  },
  signIn: async ({ backEnd, page }, use) => {
    await use(async (userId) => {
      await backEnd.createAccount({ userId, email: `${userId}@zelfor.example` });
      await page.goto(`/auth?token=${await backEnd.customToken(userId)}`);
      await page.locator('#splash').waitFor({ state: 'detached' });
    });
  },
  finger: async ({ page }, use) => use(await Finger.of(page)),
});

export { expect } from '@playwright/test';
