/*
 * Compares how soon the built app and a bare page show their first screen: in a browser that has
 * nothing yet, in one that has opened both before, and in one where somebody is signed in. Each
 * measure starts two back ends and hands a pair of start functions to one shared loop, which takes
 * turns and returns the medians with a goal. The first case makes a new context for every start.
 * The other two keep one browser profile for all rounds, which has to be warmed up before the
 * timing begins.
 */
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, type BrowserContext, chromium } from '@playwright/test';
import { type BackEnd, startBackEnd } from '../testing/backEnd';
import { makeDocuments } from '../testing/makeDocuments';
import { builds } from './support/builds';
import { measureStart, phone } from './support/phone';
import { median } from './support/statistics';
import type { Comparison, Measures } from './types';

const rounds = 15;

type Start = () => Promise<number>;

/**
 * Runs one start at a time, the app's and then the bare page's. With 15 rounds, each median is the
 * eighth smallest time, so a few slow starts don't move it.
 */
async function compareStarts(app: Start, barePage: Start, times = 1.5): Promise<Comparison> {
  const [ours, bare]: [number[], number[]] = [[], []];
  for (let round = 0; round < rounds; round += 1) {
    ours.push(await app());
    bare.push(await barePage());
  }
  return { ours: median(ours), bare: median(bare), goal: { times } };
}

const startBackEnds = async () =>
  [await startBackEnd({ appFolder: builds.app }), await startBackEnd({ appFolder: builds.barePage })] as const;

/** Nothing is there yet: neither the page nor its scripts, nor any document. */
async function measureFirstStart(browser: Browser): Promise<Comparison> {
  const [app, barePage] = await startBackEnds();
  const start = async (url: string, text: string) => {
    // A new context shares no cache or storage with the one before, which keeps every round a
    // first start.
    const context = await browser.newContext(phone);
    const time = await measureStart(await context.newPage(), url, text);
    await context.close();
    return time;
  };
  return compareStarts(
    () => start(app.url, 'Reconcile'),
    () => start(barePage.url, 'Hello stranger'),
  );
}

/** A browser that keeps what pages leave behind, as a person's does: scripts, their compiled code, documents. */
async function withKeptPhone<Result>(use: (context: BrowserContext) => Promise<Result>): Promise<Result> {
  // The profile needs a folder on disk, and opening it launches a browser of its own. That is why
  // the measures built on this take no `browser`.
  const folder = await mkdtemp(join(tmpdir(), 'phone-'));
  const context = await chromium.launchPersistentContext(folder, {
    ...phone,
    executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium',
  });
  const result = await use(context);
  // The browser has to be closed before its folder goes, as it may still write there.
  await context.close();
  await rm(folder, { recursive: true });
  return result;
}

async function startIn(context: BrowserContext, url: string, text: string): Promise<number> {
  const page = await context.newPage();
  const time = await measureStart(page, url, text);
  // Only the page is closed. The context stays open, and with it all that the next start is meant
  // to find.
  await page.close();
  return time;
}

/** The browser keeps the app, compiled, from a few seconds after the first start, and the bare page from the third on. */
async function settle(context: BrowserContext, url: string): Promise<void> {
  // Three starts of three seconds each make at least nine seconds for one address, before any time
  // is taken.
  for (let start = 0; start < 3; start += 1) {
    const page = await context.newPage();
    await page.goto(url);
    await page.waitForTimeout(3000);
    await page.close();
  }
}

async function measureLaterStart(): Promise<Comparison> {
  return withKeptPhone(async (context) => {
    const [app, barePage] = await startBackEnds();
    for (const { url } of [app, barePage]) await settle(context, url);
    return compareStarts(
      () => startIn(context, app.url, 'Reconcile'),
      () => startIn(context, barePage.url, 'Hello stranger'),
    );
  });
}

async function signInAnn(context: BrowserContext, backEnd: BackEnd, path: string): Promise<void> {
  await makeDocuments(backEnd, ({ makePool, makeUser, makeRoom }) => {
    makePool({ id: 'acme' });
    makeUser({ id: 'ann', pools: { acme: 'standard' } });
    makeRoom({ id: 'site', poolId: 'acme', memberIds: ['ann'] });
  });
  await backEnd.createAccount({ userId: 'ann' });
  const page = await context.newPage();
  // The token in the address signs ann in. The app takes it at `/auth`, the bare page at its root.
  await page.goto(`${backEnd.url}${path}?token=${await backEnd.customToken('ann')}`);
  // One pattern serves both pages: the app's home says "Conversations", the bare page "Hello ann".
  // Closing the page before either shows could cut the sign-in short.
  await page
    .getByText(/Conversations|Hello ann/)
    .first()
    .waitFor();
  await page.close();
}

async function measureHome(): Promise<Comparison> {
  return withKeptPhone(async (context) => {
    const [app, barePage] = await startBackEnds();
    // Signing in comes before the warm-up, so that the warm-up starts already open what is timed
    // later.
    await signInAnn(context, app, '/auth');
    await signInAnn(context, barePage, '/');
    for (const { url } of [app, barePage]) await settle(context, url);
    return compareStarts(
      () => startIn(context, app.url, 'Conversations'),
      () => startIn(context, barePage.url, 'Hello ann'),
      2.5,
    );
  });
}

export const measures: Measures = {
  'The first screen at the very first start (bare: one word, with the SDK)': measureFirstStart,
  'The first screen at a later start (bare: one word, with the SDK)': measureLaterStart,
  'Home at the start of somebody signed in (bare: their name, with the SDK)': measureHome,
};
