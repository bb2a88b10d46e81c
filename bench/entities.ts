import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Browser } from '@playwright/test';
import { buildPage } from '../e2e/support/buildPage';
import { serveFolder } from '../e2e/support/serveFolder';
import { median } from './support/statistics';
import type { Measures } from './types';

type Task = keyof Window['tasks'];

const rounds = 15;

async function compare(browser: Browser, oursTask: Task, bareTask: Task) {
  const folder = await mkdtemp(join(tmpdir(), 'entities-'));
  await buildPage(folder, 'Entities', join(__dirname, 'pages/entities.ts'));
  const server = await serveFolder(folder);
  const page = await browser.newPage();
  await page.goto(server.url);
  await page.waitForFunction(() => window.tasks);
  const run = (task: Task) => page.evaluate((task) => window.tasks[task](), task);
  const times: Record<'ours' | 'bare', number[]> = { ours: [], bare: [] };
  for (let round = 0; round < rounds; round += 1) {
    times.ours.push(await run(oursTask));
    times.bare.push(await run(bareTask));
  }
  await page.close();
  server.stop();
  await rm(folder, { recursive: true });
  return { ours: median(times.ours), bare: median(times.bare) };
}

export const measures: Measures = {
  '10,000 records of 50 columns become entities (bare: a copy of the documents)': async (browser) => ({
    ...(await compare(browser, 'convertRecords', 'copyRecords')),
    goal: { times: 5 },
  }),
  '10,000 messages become entities (bare: a copy of the documents)': async (browser) => ({
    ...(await compare(browser, 'convertMessages', 'copyMessages')),
    goal: { times: 5 },
  }),
  // A screen asks hundreds of selectors at every change of the state.
  'A selector over 10,000 messages that have not changed (bare: over ones that have)': async (browser) => ({
    ...(await compare(browser, 'selectUnchanged', 'selectChanged')),
    goal: { milliseconds: 0.01 },
  }),
};
