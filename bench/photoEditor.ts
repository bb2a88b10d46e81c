import type { Browser, Page } from '@playwright/test';
import sharp from 'sharp';
import { Finger } from '../e2e/support/finger';
import { serveFolder } from '../e2e/support/serveFolder';
import { drawScene } from '../service/images/drawScene';
import { builds } from './support/builds';
import { phone } from './support/phone';
import { median } from './support/statistics';
import type { Comparison, Measures } from './types';

const rounds = 9;
const size = { width: 4032, height: 3024 };

/** As a camera takes it: the grain makes most of the file. */
async function takePhoto(): Promise<Buffer> {
  const noise = { type: 'gaussian', mean: 128, sigma: 12 } as const;
  const grain = await sharp({ create: { ...size, channels: 3, background: 'gray', noise } })
    .png({ compressionLevel: 1 })
    .toBuffer();
  const scene = await sharp(Buffer.from(drawScene('site', 1, { width: 1280, height: 960 })))
    .resize(size)
    .toBuffer();
  return sharp(scene)
    .flatten()
    .composite([{ input: grain, blend: 'overlay' }])
    .jpeg({ quality: 90 })
    .toBuffer();
}

/** From the press on the button until the caller has the new file. */
async function timeSaving(page: Page, finger: Finger): Promise<number> {
  await page.locator('#edit').tap();
  await page.getByTestId('photo-canvas').waitFor();
  await finger.drag({ x: 60, y: 350 }, { x: 300, y: 500 });
  return page.evaluate(async () => {
    const outcome = document.getElementById('outcome');
    const isSaved = new Promise((resolve) => {
      new MutationObserver(resolve).observe(outcome as Node, { subtree: true, childList: true, characterData: true });
    });
    const startedAt = performance.now();
    document.querySelector<HTMLElement>('[aria-label="save edited photo"]')?.click();
    await isSaved;
    return performance.now() - startedAt;
  });
}

const timeBareSaving = (page: Page) =>
  page.evaluate(async () => {
    const photo = await (await fetch('/storage/photo.jpg')).blob();
    const startedAt = performance.now();
    const picture = await createImageBitmap(photo);
    const canvas = new OffscreenCanvas(picture.width, picture.height);
    canvas.getContext('2d')?.drawImage(picture, 0, 0);
    await canvas.convertToBlob({ type: 'image/jpeg' });
    return performance.now() - startedAt;
  });

async function measureSaving(browser: Browser): Promise<Comparison> {
  const { url } = await serveFolder(builds.gallery);
  const page = await (await browser.newContext(phone)).newPage();
  const body = await takePhoto();
  await page.route('**/storage/photo.jpg', (route) => route.fulfill({ body, contentType: 'image/jpeg' }));
  await page.goto(`${url}/#photoEditor/editor`);
  await page.locator('#splash').waitFor({ state: 'detached' });
  const finger = await Finger.of(page);
  const [ours, bare]: [number[], number[]] = [[], []];
  for (let round = 0; round < rounds; round += 1) {
    ours.push(await timeSaving(page, finger));
    bare.push(await timeBareSaving(page));
  }
  return { ours: median(ours), bare: median(bare), goal: { times: 1.5 } };
}

export const measures: Measures = {
  'A photo of 12 megapixels is saved with a drawing (bare: decoded and encoded)': measureSaving,
};
