import { cp, readdir, readFile, rename, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { startNetwork } from '../testing/network';
import { appFolder, expect, test } from './support/app';
import { waitForStart, waitUntilKept } from './support/page';

const nextBuild = 'b'.repeat(32);

/** The same app, whose scripts have the names of another build. */
async function makeNextBuild(folder: string): Promise<void> {
  await cp(appFolder, folder, { recursive: true });
  const page = join(folder, 'index.html');
  const html = await readFile(page, 'utf8');
  const [, build = ''] = /\/index-([0-9a-f]+)/.exec(html) ?? [];
  await writeFile(page, html.replaceAll(build, nextBuild));
  const scripts = join(folder, '_expo/static/js/web');
  for (const name of await readdir(scripts))
    await rename(join(scripts, name), join(scripts, name.replace(build, nextBuild)));
}

test('where the network is too slow for a start, the next build comes all the same', async ({
  backEnd,
  context,
}, testInfo) => {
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

  network.delay(2500);
  const { page, isNext } = await start();
  expect(isNext).toBe(false);
  network.delay(0);
  const readKept = async () => (await navigator.serviceWorker.getRegistration('/kept-app/'))?.active?.scriptURL;
  await expect.poll(() => page.evaluate(readKept), { timeout: 30_000 }).toContain(nextBuild);

  network.delay(2500);
  expect((await start()).isNext).toBe(true);
  await network.stop();
});
