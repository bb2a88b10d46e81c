/*
 * Times the last step of signing in by phone number, from confirming the code until home shows,
 * next to the bare questions that a sign-in puts to the back end. Two back ends hold the same
 * people: one serves the built app, the other a page with only the SDK clients. For each number,
 * the app and then the bare page sign in, each in a fresh browser context, and the medians go into
 * the comparison. The accounts have to exist before the first round.
 */
import type { Browser, Page } from '@playwright/test';
import { type BackEnd, startBackEnd } from '../testing/backEnd';
import { makeDocuments } from '../testing/makeDocuments';
import { builds } from './support/builds';
import { measurePress, phone } from './support/phone';
import { startSdkBackEnd } from './support/sdkPage';
import { median } from './support/statistics';
import type { Comparison, Measures } from './types';

const rounds = 15;
/** One for each round: nobody gets that many text messages in a row. */
const phoneNumbers = Array.from({ length: rounds }, (_, round) => `+4477009001${String(round).padStart(2, '0')}`);

/**
 * The phone number doubles as the user id, so the `uid` that a confirmed code yields leads
 * straight to that person's documents.
 */
async function makePeople(backEnd: BackEnd): Promise<void> {
  await makeDocuments(backEnd, ({ makePool, makeUser }) => {
    makePool({ id: 'acme' });
    for (const id of phoneNumbers) makeUser({ id, pools: { acme: 'standard' } });
  });
  for (const phoneNumber of phoneNumbers) await backEnd.createAccount({ userId: phoneNumber, phoneNumber });
}

/**
 * Takes the first run of six digits in the first text message listed, or an empty string if there
 * is none.
 */
async function readCode(backEnd: BackEnd): Promise<string> {
  const [message] = await backEnd.sent('sms');
  return /\d{6}/.exec(message?.text ?? '')?.[0] ?? '';
}

/** From the press that confirms the right code until home is on the screen. */
async function signInToApp(page: Page, backEnd: BackEnd, phoneNumber: string): Promise<number> {
  // A locator is looked up anew at each use, so this one finds the button of the number's screen
  // first and that of the code's screen later.
  const next = page.getByRole('button', { name: 'Next', exact: true }).last();
  await page.goto(backEnd.url);
  await page.getByRole('button', { name: 'Start' }).click();
  // The field gets the number without its country code: +447700900103 is typed as 7700900103.
  await page.getByRole('textbox', { name: 'Phone number' }).fill(phoneNumber.replace('+44', ''));
  await next.click();
  const code = page.getByRole('textbox', { name: 'Verification code' });
  await code.waitFor();
  await code.fill(await readCode(backEnd));
  return measurePress(page, next, 'Conversations');
}

/** What home waits for, one after another: is the code right, who is it, what is left to ask them, what is their workspace. */
async function askBackEnd(page: Page, backEnd: BackEnd, phoneNumber: string): Promise<number> {
  await page.goto(backEnd.url);
  // The confirmation has a method, which wouldn't survive being copied out of the page. A handle
  // leaves the object there and passes it to the next call.
  const confirmation = await page.evaluateHandle(
    (phoneNumber) => window.platform.identity.sendPhoneCode(phoneNumber),
    phoneNumber,
  );
  return page.evaluate(
    async ({ confirmation, code }) => {
      // The clock starts and stops inside the page, so fetching the code and Playwright's own
      // messages don't count.
      const startedAt = performance.now();
      const { uid } = await confirmation.confirm(code);
      const { documentDatabase } = window.platform;
      const user = await documentDatabase.readDocument(`users/${uid}`);
      await documentDatabase.readDocument(`onboarding/${uid}`);
      for (const poolId of Object.keys(user.data()?.inPools ?? {}))
        await documentDatabase.readDocument(`pools/${poolId}`);
      return performance.now() - startedAt;
    },
    { confirmation, code: await readCode(backEnd) },
  );
}

async function measureSignIn(browser: Browser): Promise<Comparison> {
  const app = await startBackEnd({ appFolder: builds.app });
  const sdk = await startSdkBackEnd();
  for (const backEnd of [app, sdk]) await makePeople(backEnd);
  const [ours, bare]: [number[], number[]] = [[], []];
  for (const phoneNumber of phoneNumbers) {
    for (const [backEnd, signIn, times] of [
      [app, signInToApp, ours],
      [sdk, askBackEnd, bare],
    ] as const) {
      const context = await browser.newContext(phone);
      times.push(await signIn(await context.newPage(), backEnd, phoneNumber));
      await context.close();
    }
  }
  return { ours: median(ours), bare: median(bare), goal: { times: 1.3 } };
}

export const measures: Measures = {
  'From the right code to home (bare: the questions to the back end on the way)': measureSignIn,
};
