import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Browser } from '@playwright/test';
import { startBackEnd } from '../testing/backEnd';
import { builds } from './support/builds';
import { measureStart, phone } from './support/phone';
import { median } from './support/statistics';
import type { Comparison, Measures } from './types';

const rounds = 15;

async function measureCold(browser: Browser): Promise<Comparison> {
  const pages = [
    { backEnd: await startBackEnd({ appFolder: builds.app }), text: 'Reconcile', times: [] as number[] },
    { backEnd: await startBackEnd({ appFolder: builds.barePage }), text: 'Hello', times: [] as number[] },
  ] as const;
  for (let round = 0; round < rounds; round += 1) {
    for (const { backEnd, text, times } of pages) {
      const context = await browser.newContext(phone);
      times.push(await measureStart(await context.newPage(), backEnd.url, text));
      await context.close();
    }
  }
  for (const { backEnd } of pages) await backEnd.stop();
  const [app, bare] = pages;
  console.log(app.times, bare.times);
  return { ours: median(app.times), bare: median(bare.times), goal: { times: 1.5 } };
}

export const measures: Measures = {
  'The first screen after the installation (bare: a word, with the SDK)': measureCold,
};
