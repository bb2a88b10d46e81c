/*
 * Times the photo tab of a room: how soon it shows something with 10,000 photos instead of 100,
 * and how evenly it scrolls. `makeRooms` writes the photos, and `openRoom` signs in on a new phone
 * and lets the conversation settle. `openGallery` has to follow it, since it looks for the tab
 * there. Scrolling starts from an opened gallery.
 */
import type { Browser, Page } from '@playwright/test';
import { Finger } from '../e2e/support/finger';
import { type BackEnd, startBackEnd } from '../testing/backEnd';
import { makeDocuments } from '../testing/makeDocuments';
import { builds } from './support/builds';
import { measureFrames } from './support/frames';
import { phone } from './support/phone';
import { median, percentile } from './support/statistics';
import type { Comparison, Measures } from './types';

const HOUR = 60 * 60 * 1000;
/**
 * Literal types, so that both can serve as keys of `times`.
 */
const [few, many] = [100, 10_000] as const;

/** Rooms of Ann's with so many photos, three a day, named after their number. */
async function makeRooms(backEnd: BackEnd, ...counts: readonly number[]): Promise<void> {
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'acme' });
    make.makeUser({ id: 'ann', pools: { acme: 'standard' } });
    for (const count of counts) {
      const { id: roomId } = make.makeRoom({
        id: `room-${count}`,
        title: `${count} photos`,
        poolId: 'acme',
        memberIds: ['ann'],
      });
      // Photos are eight hours apart and the last is eight hours old. 100 of them reach back 33
      // days, 10,000 about nine years, so the large gallery spans far more months too.
      const startAt = Date.now() - count * 8 * HOUR;
      make.makeMessages(
        roomId,
        Array.from({ length: count }, (_, number) => ({
          type: 'image',
          senderId: 'ann',
          createdAt: new Date(startAt + number * 8 * HOUR),
        })),
      );
      make.readRoom({ roomId, userIds: ['ann'] });
    }
  });
  await backEnd.createAccount({ userId: 'ann' });
}

async function openRoom(browser: Browser, backEnd: BackEnd, count: number): Promise<Page> {
  const page = await (await browser.newContext({ ...phone, baseURL: backEnd.url })).newPage();
  await page.goto(`/auth?token=${await backEnd.customToken('ann')}`);
  await page.getByText(`${count} photos`, { exact: true }).tap();
  await page.getByPlaceholder('Aa').waitFor();
  // Until the conversation has settled.
  await page.waitForTimeout(1000);
  return page;
}

/** In milliseconds, until the first photos have their place. */
async function openGallery(page: Page): Promise<number> {
  // The clock runs in the page, so Playwright's way there and back is not counted. The loop looks
  // once a frame, which makes the figure exact to about one frame.
  return page.getByRole('tab', { name: 'PhotoTab' }).evaluate(async (tab: HTMLElement) => {
    const tappedAt = performance.now();
    tab.click();
    while (!document.querySelector('[data-testid^="month-"]')) await new Promise(requestAnimationFrame);
    return performance.now() - tappedAt;
  });
}

async function measureOpening(browser: Browser): Promise<Comparison> {
  const backEnd = await startBackEnd({ appFolder: builds.app });
  await makeRooms(backEnd, few, many);
  const times = { [few]: [] as number[], [many]: [] as number[] };
  for (let round = 0; round < 8; round += 1) {
    for (const count of [few, many] as const) {
      // Each time on a phone that has never seen the room.
      const page = await openRoom(browser, backEnd, count);
      times[count].push(await openGallery(page));
      // Closing the context throws its storage away, so no round gains from an earlier one.
      await page.context().close();
    }
  }
  return { ours: median(times[many]), bare: median(times[few]), goal: { times: 1.2 } };
}

async function measureScrolling(browser: Browser): Promise<Comparison> {
  const backEnd = await startBackEnd({ appFolder: builds.app });
  await makeRooms(backEnd, many);
  const page = await openRoom(browser, backEnd, many);
  await openGallery(page);
  // Gives the work of opening time to end, so that it does not slow the measured frames.
  await page.waitForTimeout(3000);
  const finger = await Finger.of(page);
  const frames = await measureFrames(page, async () => {
    for (let flick = 0; flick < 30; flick += 1) await finger.drag({ x: 200, y: 700 }, { x: 200, y: 150 }, 150);
  });
  // A median would hide short stutters; the 95th percentile shows them once more than 5 of 100
  // frames are slow.
  return { ours: percentile(frames, 0.95), goal: { milliseconds: 17 } };
}

export const measures: Measures = {
  'A gallery of 10,000 photos opens (bare: one of 100)': measureOpening,
  'Flicking through 10,000 photos, 95 of 100 frames': measureScrolling,
};
