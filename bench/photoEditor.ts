/*
 * Measures how long the photo editor takes to save a drawing on a large photo, against decoding
 * and encoding the same file without an editor. A photo with grain is made once and served to the
 * gallery in place of its stored one. Each round draws a line and saves, then takes the file that
 * came out through the bare steps. Both clocks run inside the page, so the way between test and
 * browser is not in the times.
 */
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
/**
 * 4032 by 3024 is 12,192,768 pixels.
 */
const size = { width: 4032, height: 3024 };

/** As a camera takes it: the grain makes most of the file. */
async function takePhoto(): Promise<Buffer> {
  // The noise lies around middle grey, which leaves the picture below as it is in an overlay. Only
  // the deviations from 128 make it lighter or darker.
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

/** From the press on the button until the caller has the new file, and the editor is gone. */
async function timeSaving(page: Page, finger: Finger): Promise<number> {
  await page.locator('#edit').tap();
  await page.getByTestId('photo-canvas').waitFor();
  // Draws the line to be saved. This is over before the clock starts.
  await finger.drag({ x: 60, y: 350 }, { x: 300, y: 500 });
  return page.evaluate(async () => {
    const isSaved = new Promise<void>((resolve) => {
      // Watches before the click, so the removal of the canvas can't be missed. Changes while the
      // canvas is still there are passed over.
      new MutationObserver((_records, observer) => {
        if (document.querySelector('[data-testid="photo-canvas"]')) return;
        observer.disconnect();
        resolve();
      }).observe(document.body, { subtree: true, childList: true });
    });
    const startedAt = performance.now();
    document.querySelector<HTMLElement>('[aria-label="save edited photo"]')?.click();
    await isSaved;
    return performance.now() - startedAt;
  });
}

/** Of the same file, on which the next drawing will be. */
async function timeBareSaving(page: Page): Promise<number> {
  // Waits until the outcome names a .jpg, then takes its text as the path.
  const path = await page.locator('#outcome').filter({ hasText: '.jpg' }).innerText();
  return page.evaluate(async (path) => {
    // Fetching the file is done before the clock starts, which leaves decoding, drawing and
    // encoding.
    const photo = await (await fetch(path)).blob();
    const startedAt = performance.now();
    const picture = await createImageBitmap(photo);
    const canvas = new OffscreenCanvas(picture.width, picture.height);
    canvas.getContext('2d')?.drawImage(picture, 0, 0);
    await canvas.convertToBlob({ type: 'image/jpeg' });
    return performance.now() - startedAt;
  }, path);
}

async function measureSaving(browser: Browser): Promise<Comparison> {
  const { url } = await serveFolder(builds.gallery);
  const page = await (await browser.newContext(phone)).newPage();
  const body = await takePhoto();
  // Set before the page opens, so that the editor's first request already gets the large photo.
  await page.route('**/storage/photo.jpg', (route) => route.fulfill({ body, contentType: 'image/jpeg' }));
  await page.goto(`${url}/#photoEditor/editor`);
  await page.locator('#splash').waitFor({ state: 'detached' });
  const finger = await Finger.of(page);
  const [ours, bare]: [number[], number[]] = [[], []];
  // Saving comes first in each round, because the bare side reads the path that it leaves behind.
  for (let round = 0; round < rounds; round += 1) {
    ours.push(await timeSaving(page, finger));
    bare.push(await timeBareSaving(page));
  }
  return { ours: median(ours), bare: median(bare), goal: { times: 1.5 } };
}

export const measures: Measures = {
  'A photo of 12 megapixels is saved with a drawing (bare: decoded and encoded)': measureSaving,
};
