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

async function compareStarts(app: Start, barePage: Start): Promise<Comparison> {
  const [ours, bare]: [number[], number[]] = [[], []];
  for (let round = 0; round < rounds; round += 1) {
    ours.push(await app());
    bare.push(await barePage());
  }
  return { ours: median(ours), bare: median(bare), goal: { times: 1.5 } };
}

/** Nothing is there yet: neither the page nor its scripts, nor any document. */
async function measureFirstStart(browser: Browser): Promise<Comparison> {
  const prepare = async (appFolder: string, text: string): Promise<Start> => {
    const { url } = await startBackEnd({ appFolder });
    return async () => {
      const context = await browser.newContext(phone);
      const time = await measureStart(await context.newPage(), url, text);
      await context.close();
      return time;
    };
  };
  return compareStarts(await prepare(builds.app, 'Reconcile'), await prepare(builds.barePage, 'Hello'));
}

/** A browser that keeps what pages leave behind, as a person's does: scripts, their compiled code, documents. */
async function withKeptPhone<Result>(use: (context: BrowserContext) => Promise<Result>): Promise<Result> {
  const folder = await mkdtemp(join(tmpdir(), 'phone-'));
  const context = await chromium.launchPersistentContext(folder, {
    ...phone,
    executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium',
  });
  const result = await use(context);
  await context.close();
  await rm(folder, { recursive: true });
  return result;
}

async function startIn(context: BrowserContext, url: string, text: string): Promise<number> {
  const page = await context.newPage();
  const time = await measureStart(page, url, text);
  await page.close();
  return time;
}

/** The browser keeps compiled code from the third start on, and the app itself from a second after the first. */
async function settle(context: BrowserContext, url: string): Promise<void> {
  for (let start = 0; start < 3; start += 1) {
    const page = await context.newPage();
    await page.goto(url);
    await page.waitForTimeout(3000);
    await page.close();
  }
}

async function measureNextStart(text: string, prepare?: (context: BrowserContext, backEnd: BackEnd) => Promise<void>) {
  return withKeptPhone(async (context) => {
    const [app, barePage] = [
      await startBackEnd({ appFolder: builds.app }),
      await startBackEnd({ appFolder: builds.barePage }),
    ];
    await prepare?.(context, app);
    for (const { url } of [app, barePage]) await settle(context, url);
    return compareStarts(
      () => startIn(context, app.url, text),
      () => startIn(context, barePage.url, 'Hello'),
    );
  });
}

async function signInAnn(context: BrowserContext, backEnd: BackEnd): Promise<void> {
  await makeDocuments(backEnd, ({ makePool, makeUser, makeRoom }) => {
    makePool({ id: 'acme' });
    makeUser({ id: 'ann', pools: { acme: 'standard' } });
    makeRoom({ id: 'site', poolId: 'acme', memberIds: ['ann'] });
  });
  await backEnd.createAccount({ userId: 'ann' });
  const page = await context.newPage();
  await page.goto(`${backEnd.url}/auth?token=${await backEnd.customToken('ann')}`);
  await page.getByText('Conversations').waitFor();
  await page.close();
}

export const measures: Measures = {
  'The first screen at the very first start (bare: a word, with the SDK)': measureFirstStart,
  'The first screen at a later start (bare: a word, with the SDK)': () => measureNextStart('Reconcile'),
  'Home at the start of somebody signed in (bare: a word, with the SDK)': () =>
    measureNextStart('Conversations', signInAnn),
};
