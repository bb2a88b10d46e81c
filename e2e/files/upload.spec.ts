import { join } from 'node:path';
import type { Page } from '@playwright/test';
import sharp from 'sharp';
import { signIn } from '../../testing/caller';
import { expect, test } from '../platform/fixtures';

test.use({ entryPoint: join(__dirname, 'page.ts') });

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

test('a photo of 20 megapixels reaches a colleague, and the page never freezes', async ({
  appFolder,
  backEnd,
  baseURL,
  browser,
  page,
}) => {
  const noise = { type: 'gaussian', mean: 128, sigma: 30 } as const;
  const photo = sharp({ create: { width: 5472, height: 3648, channels: 3, background: 'white', noise } });
  await photo.jpeg({ quality: 90 }).toFile(join(appFolder, 'photo.jpg'));

  const longestPause = await page.evaluate(async () => {
    const { attach, files, getAttachments, ModernFileHelper } = window.app;
    const path = `${files.documentsDirectory}photo.jpg`;
    await files.download('/photo.jpg', path);
    let longest = 0;
    let last = performance.now();
    const timer = setInterval(() => {
      longest = Math.max(longest, performance.now() - last);
      last = performance.now();
    }, 5);
    attach(ModernFileHelper.image('Crack.jpg', path, { quality: 'hd', caption: [] }));
    while (!getAttachments()[0]?.original.downloadUrl.startsWith('http')) {
      await new Promise((resolve) => setTimeout(resolve, 20));
    }
    clearInterval(timer);
    return longest;
  });
  test.info().annotations.push({ type: 'longest pause', description: `${Math.round(longestPause)} ms` });
  expect(longestPause).toBeLessThan(100);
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
  expect(shown).toEqual({ filename: 'Crack.jpg', width: 4032, height: 2688 });
  await colleague.close();
});

test('a film whose upload breaks off stays where it is until it has been sent whole', async ({
  backEnd,
  network,
  page,
}) => {
  const size = 100_000_000;
  const sending = page.waitForRequest((request) => request.method() === 'PUT');
  await page.evaluate(async (bytes) => {
    const { attach, files, ModernFileHelper } = window.app;
    const [picture, film] = ['picture.png', 'film.mp4'].map((name) => files.documentsDirectory + name);
    const canvas = new OffscreenCanvas(10, 10);
    canvas.getContext('2d');
    await files.copy(URL.createObjectURL(await canvas.convertToBlob()), picture ?? '');
    await files.copy(URL.createObjectURL(new Blob([new Uint8Array(bytes)])), film ?? '');
    attach(
      ModernFileHelper.video('film.mp4', film ?? ''),
      ModernFileHelper.image('picture.png', picture ?? '', { quality: 'standard' }),
    );
  }, size);
  const { pathname } = new URL((await sending).url());
  network.cut();

  await expect.poll(() => listOwnFiles(page)).toHaveLength(2);
  expect(await page.evaluate(() => window.app.getAlert())).toBeUndefined();
  const ann = await signIn(backEnd.url, await backEnd.customToken('ann'));
  const storagePath = decodeURIComponent(pathname.replace('/storage/', ''));
  const attachments = [{ filename: 'film.mp4', storagePath }];
  expect(await ann.call('dummy-attachFileDummy', { requestId: 'r', dummyId: 'site', attachments })).toMatchObject({
    status: 404,
  });

  network.restore();
  await expect.poll(() => countShared(page), { timeout: 30_000 }).toBe(2);
  const [film] = await getAttachments(page);
  const { headers } = await fetch(film?.original.downloadUrl ?? '', { method: 'HEAD' });
  expect(headers.get('content-length')).toBe(String(size));
  expect(await listOwnFiles(page)).toEqual([]);
});

test('files are attached once, also when the answer to that got lost', async ({ network, page }) => {
  network.loseNextAnswer('dummy-attachFileDummy');
  await page.evaluate(async () => {
    const { attach, files, ModernFileHelper } = window.app;
    const path = `${files.documentsDirectory}plan.txt`;
    await files.writeText(path, 'Plan');
    attach(ModernFileHelper.document('plan.txt', path, {}));
  });
  await expect.poll(() => countShared(page)).toBe(1);
  expect(await listOwnFiles(page)).toHaveLength(1);

  await page.evaluate(() => window.app.tryAgain());
  await expect.poll(() => listOwnFiles(page)).toEqual([]);
  expect(await countShared(page)).toBe(1);
  expect(await page.evaluate(() => window.app.getAlert())).toBeUndefined();
});
