import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Browser } from '@playwright/test';
import { buildPage } from '../../e2e/support/buildPage';
import { serveFolder } from '../../e2e/support/serveFolder';
import { median } from './statistics';

type Tasks = Readonly<Record<string, () => number>>;

declare global {
  interface Window {
    /** What a page of `bench/pages` offers to measure: each gives the milliseconds that it took. */
    tasks: Tasks;
  }
}

const rounds = 15;

/** Lets a browser do two things in turn, without the app around them. */
export async function compareTasks(browser: Browser, script: string, oursTask: string, bareTask: string) {
  const folder = await mkdtemp(join(tmpdir(), `${script}-`));
  await buildPage(folder, script, join(__dirname, `../pages/${script}.ts`));
  const server = await serveFolder(folder);
  const page = await browser.newPage();
  await page.goto(server.url);
  await page.waitForFunction(() => window.tasks);
  const run = (task: string) => page.evaluate((task) => window.tasks[task]?.() ?? Number.NaN, task);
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
