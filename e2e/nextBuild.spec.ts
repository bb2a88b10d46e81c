/*
 * Checks how a service worker keeps whole builds of the app on the device while the server moves
 * on to newer ones. A newer build is a copy of the app under other script names, and the back end
 * is restarted to serve it. New pages are then opened over a slowed network, or the worker is
 * registered by hand, to see which build is shown or kept. The first build has to be kept before
 * the restart, since the later steps build on it.
 */
import { cp, readdir, readFile, rename, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { startNetwork } from '../testing/network';
import { appFolder, expect, test } from './support/app';
import { waitForStart, waitUntilKept } from './support/page';

/**
 * Made of a hexadecimal digit like the real names, yet easy to tell from them in an address.
 */
const nextBuild = 'b'.repeat(32);

/** The same app, whose scripts have the names of another build. */
async function makeNextBuild(folder: string, name = nextBuild): Promise<void> {
  await cp(appFolder, folder, { recursive: true });
  const page = join(folder, 'index.html');
  const html = await readFile(page, 'utf8');
  // Takes the hexadecimal digits after "/index-": "/index-0a1b.js" gives "0a1b". The page has to
  // name its main script in this way.
  const [, build = ''] = /\/index-([0-9a-f]+)/.exec(html) ?? [];
  await writeFile(page, html.replaceAll(build, name));
  const scripts = join(folder, '_expo/static/js/web');
  // Files get the same new name as their mentions in the page, or it would ask for scripts that
  // aren't there. A file without the build in its name keeps it.
  for (const file of await readdir(scripts))
    await rename(join(scripts, file), join(scripts, file.replace(build, name)));
}

const slowNetworks = [
  { late: 'page', delay: 2500 },
  { late: 'scripts', delay: 1200 },
];
for (const { late, delay } of slowNetworks) {
  test(`where its ${late} would come too late, the next build is fetched beside the one that is there`, async ({
    backEnd,
    context,
  }, testInfo) => {
    // Pages are opened at the address of this network, not of the back end, so that the delays set
    // below apply to them. They share one context and with it the worker and its caches.
    const network = await startNetwork(backEnd.url);
    const start = async () => {
      const page = await context.newPage();
      await page.goto(network.url);
      await waitForStart(page);
      return { page, isNext: (await page.locator(`script[src*="${nextBuild}"]`).count()) > 0 };
    };
    await waitUntilKept((await start()).page);
    const nextFolder = testInfo.outputPath('build');
    await makeNextBuild(nextFolder);
    await backEnd.restart({ appFolder: nextFolder });

    network.delay(delay);
    const { page, isNext } = await start();
    expect(isNext).toBe(false);
    network.delay(0);
    // Runs in the browser. The address of the active worker ends in the build it keeps, as in
    // keepBuild, so it tells when the next one is complete.
    const readKept = async () => (await navigator.serviceWorker.getRegistration('/kept-app/'))?.active?.scriptURL;
    await expect.poll(() => page.evaluate(readKept), { timeout: 30_000 }).toContain(nextBuild);

    network.delay(delay);
    // The network is as slow as before, yet the next build appears: it now comes from the device.
    expect((await start()).isNext).toBe(true);
    await network.stop();
  });
}

/** As the app does after each start. Gives what became of it. */
const keepBuild = (page: Page, build: string) =>
  page.evaluate(async (address) => {
    const { installing } = await navigator.serviceWorker.register(address, { scope: '/kept-app/' });
    // The first change of state decides it: "installed" if everything was fetched, "redundant" if
    // not. The build mustn't be registered already, since without an installing worker this would
    // wait forever.
    await new Promise((resolve) => installing?.addEventListener('statechange', resolve, { once: true }));
    return installing?.state;
  }, `/device-files.js?keeps=${build}`);

test('newer builds leave an open tab the parts of its own, also where their fetching broke off', async ({
  backEnd,
  page,
}, testInfo) => {
  await page.goto('/');
  await waitUntilKept(page);
  const ownPart = (await page.locator('script[src*="/part4-"]').getAttribute('src')) ?? '';
  const nextFolder = testInfo.outputPath('build');
  await makeNextBuild(nextFolder);
  const part = join(nextFolder, `_expo/static/js/web/part4-${nextBuild}.js`);
  // With one part missing on the server the installation has to fail, the second time as well as
  // the first.
  await rename(part, `${part}.late`);
  await backEnd.restart({ appFolder: nextFolder });

  expect(await keepBuild(page, nextBuild)).toBe('redundant');
  expect(await keepBuild(page, nextBuild)).toBe('redundant');
  await rename(`${part}.late`, part);
  expect(await keepBuild(page, nextBuild)).toBe('installed');
  const laterBuild = 'c'.repeat(32);
  const laterFolder = testInfo.outputPath('later');
  await makeNextBuild(laterFolder, laterBuild);
  await backEnd.restart({ appFolder: laterFolder });
  expect(await keepBuild(page, laterBuild)).toBe('installed');
  // Searches all caches for a script of the build the tab was opened with, after two newer ones
  // have been installed.
  expect(await page.evaluate(async (path) => (await caches.match(path)) !== undefined, ownPart)).toBe(true);
});

test('a build is kept whole or not at all, and asked for again', async ({ backEnd, context, page }, testInfo) => {
  await page.goto('/');
  await waitUntilKept(page);
  const nextFolder = testInfo.outputPath('build');
  await makeNextBuild(nextFolder);
  await backEnd.restart({ appFolder: nextFolder });
  const listKept = () => page.evaluate(() => caches.keys());
  const before = await listKept();

  const browser = await context.newCDPSession(page);
  const setQuota = (quotaSize?: number) =>
    browser.send('Storage.overrideQuotaForOrigin', { origin: backEnd.url, quotaSize });
  const { usage = 0 } = await page.evaluate(() => navigator.storage.estimate());
  // Leaves 2,000,000 bytes beyond what is used now, too little for another build. Afterwards the
  // list of caches has to be the same as before, with no half-filled one added.
  await setQuota(usage + 2_000_000);
  expect(await keepBuild(page, nextBuild)).toBe('redundant');
  expect(await listKept()).toEqual(before);
  // Without a size the limit is lifted again.
  await setQuota();

  // The second answer has status 200, the default, so only its type shows that it's no script.
  const faults = [
    { path: '/', answer: { status: 502, body: 'Bad gateway' } },
    { path: `/_expo/static/js/web/part4-${nextBuild}.js`, answer: { contentType: 'text/html', body: '<html></html>' } },
  ];
  for (const { path, answer } of faults) {
    // Set on the context, because the requests come from the worker and not from the page.
    await context.route(path, (route) => route.fulfill(answer));
    expect(await keepBuild(page, nextBuild)).toBe('redundant');
    await context.unroute(path);
  }
  expect(await keepBuild(page, nextBuild)).toBe('installed');
});
