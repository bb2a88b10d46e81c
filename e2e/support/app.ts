import { join } from 'node:path';
import { test as base, expect, type Page } from '@playwright/test';
import { type BackEnd, startBackEnd } from '../../testing/backEnd';
import { callAs } from '../../testing/caller';
import { type Make, makeDocuments } from '../../testing/makeDocuments';
import { Finger } from './finger';
import { waitForSignIn } from './page';

type Fixtures = {
  /** What no phone of the journey caught. There is to be none. */
  errors: Error[];
  backEnd: BackEnd;
  /** Writes people, workspaces and what else the journey needs. Call it before anybody signs in. */
  make(write: Make): Promise<void>;
  /** Opens the app as this person, who needs no account for it. */
  signIn(userId: string): Promise<void>;
  /** Gives the app as this person sees it, on a phone of their own. */
  openAs(userId: string): Promise<Page>;
  /** Sends a message of somebody who has signed in before, without a phone to look at. */
  writeAs(userId: string, roomId: string, content: string): Promise<void>;
  finger: Finger;
};

/** Built by `node scripts/buildApp.mjs web`. Another build may be named, to work beside somebody else's. */
export const appFolder = process.env.APP ?? join(__dirname, '../../dist/web');

async function enter(page: Page, backEnd: BackEnd, userId: string): Promise<void> {
  await backEnd.createAccount({ userId, email: `${userId}@zelfor.example` });
  await page.goto(`/auth?token=${await backEnd.customToken(userId)}`);
  await waitForSignIn(page, userId);
}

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
  errors: async ({ browserName: _ }, use) => {
    const errors: Error[] = [];
    await use(errors);
    if (errors.length > 0) throw errors[0];
  },
  page: async ({ errors, page }, use) => {
    page.on('pageerror', (error) => errors.push(error));
    await use(page);
  },
  signIn: ({ backEnd, page }, use) => use((userId) => enter(page, backEnd, userId)),
  openAs: ({ backEnd, browser, errors, permissions }, use) =>
    use(async (userId) => {
      const context = await browser.newContext({ baseURL: backEnd.url, hasTouch: true, permissions });
      const page = await context.newPage();
      page.on('pageerror', (error) => errors.push(error));
      await enter(page, backEnd, userId);
      return page;
    }),
  writeAs: ({ backEnd }, use) =>
    use(async (userId, roomId, content) => {
      const payload = { roomId, optimisticId: content, text: [{ type: 'text', content }] };
      expect(await callAs(backEnd, userId, 'addTextMessage', payload)).toMatchObject({ status: 200 });
    }),
  finger: async ({ page }, use) => use(await Finger.of(page)),
});

export { expect };
