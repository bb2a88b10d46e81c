/*
 * Measures how fast photos that were queued without network leave the app, and how smoothly a room
 * of 200 photos can be swiped through. For the sending, the app queues 20 photos offline and is
 * timed from its first request to its last answer. The files it stored are then read back and
 * uploaded one by one from a plain page to a second back end, so both sides carry the same bytes.
 * For the swiping, the room is filled through the service's own call before the phone opens it.
 */
import { type Browser, expect, type Page } from '@playwright/test';
import sharp from 'sharp';
import { Finger } from '../e2e/support/finger';
import { button, waitUntilKept } from '../e2e/support/page';
import { drawScene } from '../service/images/drawScene';
import { type BackEnd, startBackEnd } from '../testing/backEnd';
import { signIn } from '../testing/caller';
import { makeDocuments } from '../testing/makeDocuments';
import { builds } from './support/builds';
import { measureFrames } from './support/frames';
import { phone } from './support/phone';
import { openSdkPage, startSdkBackEnd } from './support/sdkPage';
import { median, percentile } from './support/statistics';
import type { Comparison, Measures } from './types';

const PHOTO_COUNT = 20;

async function makeSite(backEnd: BackEnd): Promise<void> {
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'acme' });
    make.makeUser({ id: 'ann', pools: { acme: 'standard' } });
    make.makeRoom({ id: 'site', title: 'Bridge', poolId: 'acme', memberIds: ['ann'] });
  });
  await backEnd.createAccount({ userId: 'ann' });
}

async function takePhotos() {
  const size = { width: 2400, height: 1800 };
  const draw = (seed: number) => sharp(Buffer.from(drawScene('site', seed, size)));
  // The index serves as the seed and as the name, which gives 0.jpg to 19.jpg. The same set is
  // sent in each round.
  return Promise.all(
    Array.from({ length: PHOTO_COUNT }, async (_, seed) => ({
      name: `${seed}.jpg`,
      mimeType: 'image/jpeg',
      buffer: await draw(seed).jpeg().toBuffer(),
    })),
  );
}

type Photos = Awaited<ReturnType<typeof takePhotos>>;

/** Runs in the page. Whether the device has stored that so many photos wait. */
const isQueued = (count: number) =>
  new Promise<boolean>((resolve) => {
    const opening = indexedDB.open('zelfor');
    opening.onsuccess = () => {
      const reading = opening.result.transaction('entries').objectStore('entries').get('persist:offlineMessage');
      reading.onsuccess = () => {
        // The poll opens a new connection each time it asks, so each one is closed as soon as the
        // entry is read.
        opening.result.close();
        // The entry is JSON in three layers: a string, in it an object, and in that the queue as a
        // string again. If there is no entry yet, the fallback leads through an object without a
        // queue to an empty list, so the count is 0.
        const { queue = '[]' } = JSON.parse(JSON.parse(reading.result ?? '"{}"'));
        resolve(JSON.parse(queue).length === count);
      };
    };
  });

/**
 * Chosen and sent without network. Leaves the room before that returns: drawing photos is not what is measured. From the
 * first call to the answer to the last.
 */
async function sendPhotos(page: Page, photos: Photos): Promise<number> {
  await page.context().setOffline(true);
  await page.getByRole('button', { name: 'More options' }).tap();
  // The wait begins before the tap, since the event could otherwise have passed by the time
  // somebody listens.
  const choosing = page.waitForEvent('filechooser');
  await page.getByText('Photo & Video Library').tap();
  await (await choosing).setFiles(photos);
  await page.getByPlaceholder('Add a comment…').waitFor();
  await page.getByRole('button', { name: 'Send', exact: true }).last().tap();
  // Going online before all 20 are stored would start the sending early and mix the work of
  // queueing into the time.
  await expect.poll(() => page.evaluate(isQueued, PHOTO_COUNT), { timeout: 60_000 }).toBe(true);
  await page.getByRole('button', { name: 'Close', exact: true }).first().tap();
  await page.getByRole('heading', { name: 'Conversations' }).waitFor();
  // While it slides out, it's still drawn.
  await page.locator('#conversation-title').waitFor({ state: 'detached' });
  // Drops the requests of earlier rounds, which would otherwise be counted again. This has to
  // happen while the page is still offline, before the first new call.
  await page.evaluate(() => performance.clearResourceTimings());
  await page.context().setOffline(false);
  const time = await page.waitForFunction((length) => {
    const requests = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
    // Only answered calls with status 200 count, so attempts that failed don't fill up the number.
    const calls = requests.filter(({ name, responseStatus }) => /sendOneshot/.test(name) && responseStatus === 200);
    // Gives false, and so goes on waiting, until there are exactly 20 calls. Then it gives the
    // milliseconds from the start of the first to the end of the last answer, a number other than
    // zero, which ends the wait. The browser lists the entries by their start.
    return calls.length === length && (calls.at(-1)?.responseEnd ?? 0) - (calls[0]?.startTime ?? 0);
  }, PHOTO_COUNT);
  // Until the room has heard of all of them.
  await page.getByText('Bridge', { exact: true }).tap();
  await page.waitForTimeout(2000);
  return Number(await time.jsonValue());
}

/** What the phone made of the photos, as the back end stores it. */
async function readSentPhotos(backEnd: BackEnd): Promise<string[]> {
  const messages = (await backEnd.readAll('messages-projection-2n')) as unknown as {
    attachment: { original: { downloadUrl: string } };
  }[];
  // From the second round on, the back end holds more than 20 messages. The slice keeps the bare
  // side at as many uploads as the app had. Base64 is used because what goes into the page has to
  // be serialised.
  return Promise.all(
    messages.slice(0, PHOTO_COUNT).map(async ({ attachment }) => {
      const answer = await fetch(attachment.original.downloadUrl);
      return Buffer.from(await answer.arrayBuffer()).toString('base64');
    }),
  );
}

/**
 * What the phone can't do without: the pictures as it made them, each in the one call that brings it and its message, the
 * next one when that is answered. From a page that does nothing else, with the bytes at hand.
 */
const uploadInARow = (page: Page, photos: readonly string[]) =>
  page.evaluate(async (contents) => {
    // Turning the text back into files and fetching the token both happen before the clock starts.
    const files = await Promise.all(
      contents.map(async (base64) => (await fetch(`data:image/jpeg;base64,${base64}`)).blob()),
    );
    const authorization = `Bearer ${await window.platform.identity.getToken()}`;
    const startedAt = performance.now();
    for (const [index, file] of files.entries()) {
      const form = new FormData();
      // A new id for each upload, also when the same picture is sent again in a later round.
      form.append('data', JSON.stringify({ roomId: 'site', optimisticId: crypto.randomUUID() }));
      form.append('file', file, `${index}.jpg`);
      const answer = await fetch('/app/v69-sendOneshotImage', {
        method: 'POST',
        headers: { authorization },
        body: form,
      });
      if (!answer.ok) throw new Error(`Refused: ${answer.status}`);
      await answer.json();
    }
    return performance.now() - startedAt;
  }, photos);

async function measurePhotos(browser: Browser): Promise<Comparison> {
  // Each side has its own back end with the same site, so the bare uploads don't arrive as
  // messages in the app's room, nor among the photos that are read back from it.
  const backEnds = [await startBackEnd({ appFolder: builds.app }), await startSdkBackEnd()] as const;
  for (const backEnd of backEnds) await makeSite(backEnd);
  const photos = await takePhotos();
  const app = await (await browser.newContext({ ...phone, baseURL: backEnds[0].url })).newPage();
  await app.goto(`/auth?token=${await backEnds[0].customToken('ann')}`);
  await app.getByText('Bridge', { exact: true }).tap();
  await waitUntilKept(app);
  const bareCaller = await openSdkPage(browser, backEnds[1], 'ann');
  const [ours, bare]: [number[], number[]] = [[], []];
  // The order within a round matters: the bare side uploads what the app has just stored, so it
  // can't go first.
  for (let round = 0; round < 5; round += 1) {
    ours.push(await sendPhotos(app, photos));
    bare.push(await uploadInARow(bareCaller, await readSentPhotos(backEnds[0])));
  }
  return { ours: median(ours), bare: median(bare), goal: { times: 1.3 } };
}

const ROOM_PHOTO_COUNT = 200;

/** Each another one, as no phone has seen them before. */
async function fillRoom(backEnd: BackEnd): Promise<void> {
  const ann = await signIn(backEnd.url, await backEnd.customToken('ann'));
  const size = { width: 1600, height: 1200 };
  // One call after the other, so the photos reach the room in the order of their numbers, from
  // Photo 0 to Photo 199.
  for (let seed = 0; seed < ROOM_PHOTO_COUNT; seed += 1) {
    const picture = await sharp(Buffer.from(drawScene('site', seed, size)))
      .jpeg()
      .toBuffer();
    const form = new FormData();
    // The caption is what the measurement later finds a photo by.
    const caption = [{ type: 'text', content: `Photo ${seed}` }];
    form.append('data', JSON.stringify({ roomId: 'site', optimisticId: `${seed}`, caption }));
    form.append('file', new Blob([new Uint8Array(picture)]), `${seed}.jpg`);
    await ann.call('v69-sendOneshotImage', form);
  }
}

async function measureSwiping(browser: Browser): Promise<Comparison> {
  const backEnd = await startBackEnd({ appFolder: builds.app });
  await makeSite(backEnd);
  await fillRoom(backEnd);
  const page = await (await browser.newContext({ ...phone, baseURL: backEnd.url })).newPage();
  await page.goto(`/auth?token=${await backEnd.customToken('ann')}`);
  await page.getByText('Bridge', { exact: true }).tap();
  const photo = (number: number) => page.getByText(`Photo ${number}`, { exact: true });
  await photo(0).waitFor();
  // Down to the last one: one page after the other comes in.
  await page.mouse.move(200, 400);
  while (!(await photo(ROOM_PHOTO_COUNT - 1).isVisible())) await page.mouse.wheel(0, 20_000);
  // The last button on the page belongs to the newest photo in view. The swipes therefore begin at
  // Photo 199 and go back to the older ones.
  await button(page, 'Open media').last().tap();
  await button(page, 'Edit photo').waitFor();

  const finger = await Finger.of(page);
  const frames = await measureFrames(page, async () => {
    // Starts at 1 because 200 photos have 199 turns between them.
    for (let count = 1; count < ROOM_PHOTO_COUNT; count += 1) {
      // So far that the page turns also where a busy machine takes the end of the swipe for a rest.
      await finger.drag({ x: 20, y: 300 }, { x: 370, y: 300 }, 150);
      await page.waitForTimeout(100);
    }
  });
  // Proves that all the swipes turned a page. Had one failed to, the viewer would stop short of
  // Photo 0 and the measurement would fail instead of giving frames of fewer photos.
  await page.getByRole('dialog').getByText('Photo 0', { exact: true }).waitFor();
  return { ours: percentile(frames, 0.95), goal: { milliseconds: 17 } };
}

export const measures: Measures = {
  '20 photos sent without network leave (bare: 20 uploads of the same bytes in a row)': measurePhotos,
  'Swiping through 200 photos, 95 of 100 frames': measureSwiping,
};
