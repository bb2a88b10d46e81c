import { mkdtemp } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Browser, Page } from '@playwright/test';
import { buildPage } from '../../e2e/support/buildPage';
import { type BackEnd, startBackEnd } from '../../testing/backEnd';

/** A back end whose page holds the clients of the outside services, as `window.platform`, and no app. */
export async function startSdkBackEnd(): Promise<BackEnd> {
  const appFolder = await mkdtemp(join(tmpdir(), 'sdk-page-'));
  await buildPage(appFolder, 'SDK');
  return startBackEnd({ appFolder });
}

export async function openSdkPage(browser: Browser, backEnd: BackEnd, userId: string): Promise<Page> {
  const page = await browser.newPage();
  await page.goto(backEnd.url);
  await page.evaluate(
    (token) => window.platform.identity.signInWithCustomToken(token),
    await backEnd.customToken(userId),
  );
  return page;
}
