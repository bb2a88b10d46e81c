/*
 * Drives the upload and download of files through `window.app`, in a page that has no interface,
 * while the network between page and back end is cut, slowed, silenced or robbed of an answer. Two
 * readings carry the checks: the addresses of the attachments tell what has been shared, and the
 * listing of the documents directory tells what the device still keeps. A file may leave the
 * device once it has been both sent and attached.
 */
import { join } from 'node:path';
import type { Page } from '@playwright/test';
import type { RawDummy, Stored } from 'shared/core/backend/raw';
import sharp from 'sharp';
import { signIn } from '../../testing/caller';
import { expect, test } from '../support/screenlessApp';

test.use({ entryPoint: join(__dirname, 'page.ts') });

// The order matters: the accounts and the document `site` have to exist before anyone signs in and
// subscribes, and `window.app` is there only after the page has loaded.
test.beforeEach(async ({ page, backEnd, network }) => {
  // Files take the same way as calls, so that they break off together.
  await backEnd.restart({ publicUrl: network.url });
  for (const userId of ['ann', 'bob']) await backEnd.createAccount({ userId });
  await backEnd.write('dummy/site', { name: 'Site', files: [], updatedAt: new Date(0) });
  await page.goto('/');
  await page.evaluate((token) => window.app.signIn(token), await backEnd.customToken('ann'));
});

const getAttachments = (page: Page) => page.evaluate(() => window.app.getAttachments());
/** By the addresses: those of the device stand for what is still on its way. */
const countShared = async (page: Page) =>
  (await getAttachments(page)).filter(({ original }) => original.downloadUrl.startsWith('http')).length;
const listOwnFiles = (page: Page) => page.evaluate(() => window.app.files.list(window.app.files.documentsDirectory));

test('a photo of 20 megapixels reaches a colleague, and the page never freezes', { tag: '@alone' }, async ({
  appFolder,
  backEnd,
  baseURL,
  browser,
  page,
}) => {
  // A plain white picture would shrink to a tiny JPEG. The noise keeps the file heavy, and 5472 ×
  // 3648 makes 19,961,856 pixels.
  const noise = { type: 'gaussian', mean: 128, sigma: 15 } as const;
  const photo = sharp({ create: { width: 5472, height: 3648, channels: 3, background: 'white', noise } });
  await photo.jpeg({ quality: 90 }).toFile(join(appFolder, 'photo.jpg'));

  const longestPause = await page.evaluate(async () => {
    const { attach, files, getAttachments, ModernFileHelper } = window.app;
    const path = `${files.documentsDirectory}photo.jpg`;
    await files.download('/photo.jpg', path);
    let longest = 0;
    let last = performance.now();
    // A tick is due every 5 ms, so a wide gap between two of them means that the page's thread was
    // busy. Ticks at 100 ms and 340 ms would give 240, just under the limit of 250 below.
    const timer = setInterval(() => {
      longest = Math.max(longest, performance.now() - last);
      last = performance.now();
    }, 5);
    attach(ModernFileHelper.image('Crack.jpg', path, { quality: 'hd', caption: [] }));
    // Goes on while there is no attachment yet, as well as while its address is still one of the
    // device.
    while (!getAttachments()[0]?.original.downloadUrl.startsWith('http')) {
      await new Promise((resolve) => setTimeout(resolve, 20));
    }
    clearInterval(timer);
    return longest;
  });
  test.info().annotations.push({ type: 'longest pause', description: `${Math.round(longestPause)} ms` });
  // Decoding the photo on the page's thread takes twice as long. Most of what is left is due to the test's browser, which
  // copies all that is sent for the inspector.
  expect(longestPause).toBeLessThan(250);
  // Read once, without polling: by the time the shared address shows, the local files must already
  // be gone.
  expect(await listOwnFiles(page)).toEqual([]);

  const colleague = await browser.newPage({ baseURL });
  await colleague.goto('/');
  await colleague.evaluate((token) => window.app.signIn(token), await backEnd.customToken('bob'));
  await expect.poll(() => countShared(colleague)).toBe(1);
  const shown = await colleague.evaluate(async () => {
    const [attachment] = window.app.getAttachments();
    const image = Object.assign(new Image(), { src: attachment?.original.downloadUrl });
    await image.decode();
    return { filename: attachment?.original.filename, width: image.naturalWidth, height: image.naturalHeight };
  });
  // Reduced with its proportions kept: 5472 / 3648 and 4032 / 2688 are both 1.5.
  expect(shown).toEqual({ filename: 'Crack.jpg', width: 4032, height: 2688 });
  await colleague.close();
});

test('files whose upload breaks off stay on the device until they have been sent whole', async ({
  backEnd,
  context,
  network,
  page,
}) => {
  const size = 20_000_000;
  const device = await context.newCDPSession(page);
  const limitUpload = (uploadThroughput: number) => {
    const conditions = { offline: false, latency: 0, downloadThroughput: -1, uploadThroughput };
    return device.send('Network.emulateNetworkConditions', conditions);
  };
  // 2,000,000 bytes a second stretch the film's 20,000,000 over about ten seconds, which leaves
  // time to cut the network in the middle of it.
  await limitUpload(size / 10);
  const picture = await sharp({ create: { width: 20, height: 10, channels: 3, background: 'red' } })
    .png()
    .toBuffer();
  // Listens before anything is attached, as a request that has already gone out would be missed.
  const sending = page.waitForRequest((request) => request.method() === 'PUT');
  await page.evaluate(
    async ([sketchContent, filmSize]) => {
      const { attach, files, ModernFileHelper } = window.app;
      const [film, sketch] = [`${files.documentsDirectory}film.mp4`, `${files.documentsDirectory}sketch.png`];
      // The film is made inside the page from its size alone, so that 20 MB needn't be handed over
      // as an argument. The small sketch does travel, as a list of numbers.
      await files.copy(URL.createObjectURL(new Blob([new Uint8Array(filmSize)])), film);
      await files.writeBytes(sketch, new Uint8Array(sketchContent));
      attach(
        ModernFileHelper.video('film.mp4', film),
        ModernFileHelper.image('sketch.png', sketch, { quality: 'standard' }),
      );
    },
    [[...picture], size] as const,
  );
  // The first PUT is taken for the film's, and its path yields the storage path that the early
  // call below claims.
  const { pathname } = new URL((await sending).url());
  network.cut();

  // Not the sketch's reduced copy.
  await expect.poll(() => listOwnFiles(page)).toHaveLength(2);
  expect(await page.evaluate(() => window.app.getAlert())).toBeUndefined();
  const ann = await signIn(backEnd.url, await backEnd.customToken('ann'));
  const attachments = [{ filename: 'film.mp4', storagePath: decodeURIComponent(pathname.replace('/storage/', '')) }];
  // Attaching a file that has not arrived whole must be refused, even when the caller knows where
  // it is going to be stored.
  const attaching = ann.call('dummy-attachFileDummy', { requestId: 'early', dummyId: 'site', attachments });
  expect(await attaching).toMatchObject({ status: 404 });

  // -1 lifts the limit, or the second attempt would crawl as well.
  await limitUpload(-1);
  network.restore();
  await page.evaluate(() => window.app.tryAgain());
  await expect.poll(() => listOwnFiles(page)).toEqual([]);
  const { files } = (await backEnd.read('dummy/site')) as Stored<RawDummy>;
  expect(files?.map(({ original }) => original.filename)).toEqual(['film.mp4', 'sketch.png']);
  // A HEAD request gives the stored length without fetching the film. Index 0 is the film because
  // the line above has settled the order.
  const { headers } = await fetch(files?.[0]?.original.downloadUrl ?? '', { method: 'HEAD' });
  expect(headers.get('content-length')).toBe(String(size));
});

test('files are sent and attached once, also when the answer to that got lost', async ({ network, page }) => {
  let uploads = 0;
  page.on('request', (request) => {
    if (request.method() === 'PUT') uploads += 1;
  });
  network.loseNextAnswer('dummy-attachFileDummy');
  await page.evaluate(async () => {
    const { attach, files, ModernFileHelper } = window.app;
    const path = `${files.documentsDirectory}plan.txt`;
    await files.writeText(path, 'Plan');
    attach(ModernFileHelper.document('plan.txt', path, {}));
  });
  await expect.poll(() => countShared(page)).toBe(1);
  // The colleague's view already has the file, but the device never heard so and keeps its copy
  // for another attempt.
  expect(await listOwnFiles(page)).toHaveLength(1);

  await page.evaluate(() => window.app.tryAgain());
  await expect.poll(() => listOwnFiles(page)).toEqual([]);
  // One PUT and one attachment: the second attempt neither sends the bytes again nor adds the file
  // twice.
  expect([uploads, await countShared(page)]).toEqual([1, 1]);
  expect(await page.evaluate(() => window.app.getAlert())).toBeUndefined();
});

test('a download that a silent network has swallowed ends once the network is back, and can be tried again', async ({
  network,
  page,
}) => {
  // Turns a failure into its message, so that the promise can be left waiting during the silence
  // without ever rejecting for a failed download.
  const download = () =>
    page.evaluate((url) => {
      const { files } = window.app;
      const downloading = files.download(url, `${files.documentsDirectory}credits`);
      return downloading.then(
        () => 'done',
        (error: Error) => error.message,
      );
    }, `${network.url}/map-tiles/credits`);
  network.fallSilent();
  const lost = download();
  // Gives the request time to go out into the silence before the network returns.
  await page.waitForTimeout(1000);
  network.restore();
  expect(await lost).toBe('The download broke off.');
  expect(await download()).toBe('done');
});
