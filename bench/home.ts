/*
 * Measures how smoothly a list of 1,000 rooms scrolls in the built app, against a page of plain
 * lines of the same height. A back end is filled first, then the app is signed in and scrolled to
 * its end and back, so that the pages of the list have come in before the first flick is measured.
 * Both pages go through the same flicks, and the 95th percentile of each run is returned.
 */
import type { Browser, Page } from '@playwright/test';
import { startBackEnd } from '../testing/backEnd';
import { makeDocuments } from '../testing/makeDocuments';
import { builds } from './support/builds';
import { flickAwayFrom, measureFrames } from './support/frames';
import { phone } from './support/phone';
import { percentile } from './support/statistics';
import type { Comparison, Measures } from './types';

const ROOM_COUNT = 1000;
const ROW_HEIGHT = 88;

/**
 * Both pages need an element with the text "Site 1", as the flicks start from there.
 */
const measureFlicks = (page: Page) => measureFrames(page, () => flickAwayFrom(page, 'Site 1', 40));

async function openHome(browser: Browser) {
  const backEnd = await startBackEnd({ appFolder: builds.app });
  await makeDocuments(backEnd, ({ makePool, makeUser, makeRoom, makeMessage }) => {
    makePool({ id: 'acme' });
    for (const id of ['ann', 'ben']) makeUser({ id, pools: { acme: 'standard' } });
    // Counts down, so the message in Site 1 is written last. The steps below rely on Site 1 being
    // at the start of the list and Site 1000 at its end.
    for (let number = ROOM_COUNT; number > 0; number -= 1) {
      const id = `room-${number}`;
      const values = { title: `Site ${number}`, responsible: ['ann'] };
      makeRoom({ id, poolId: 'acme', memberIds: ['ann', 'ben'], values });
      makeMessage({ roomId: id, senderId: 'ben', text: `The wall on floor ${number} is dry and can be painted` });
    }
  });
  await backEnd.createAccount({ userId: 'ann' });
  const page = await (await browser.newContext({ ...phone, baseURL: backEnd.url })).newPage();
  await page.goto(`/auth?token=${await backEnd.customToken('ann')}`);
  await page.getByText('Site 1', { exact: true }).waitFor();
  // To the end and back: one page after the other comes in.
  await page.mouse.move(200, 500);
  const last = page.getByText(`Site ${ROOM_COUNT}`, { exact: true });
  // 1,000 rows of 88 pixels are 88,000 pixels, enough for one turn of the wheel to cross the whole
  // list once it is loaded.
  const distance = ROOM_COUNT * ROW_HEIGHT;
  while (!(await last.isVisible())) await page.mouse.wheel(0, distance);
  await page.mouse.wheel(0, -distance);
  await page.getByText('Site 1', { exact: true }).waitFor();
  return { backEnd, page };
}

async function measureScrolling(browser: Browser): Promise<Comparison> {
  const { backEnd, page } = await openHome(browser);
  const ours = await measureFlicks(page);
  // The app and its back end are gone before the bare page opens, so they take no time from its
  // frames.
  await page.context().close();
  await backEnd.stop();

  const bare = await (await browser.newContext(phone)).newPage();
  const lines = Array.from(
    { length: ROOM_COUNT },
    (_, index) => `<div style="height:${ROW_HEIGHT}px">Site ${index + 1}</div>`,
  );
  await bare.setContent(`<meta name="viewport" content="width=device-width">${lines.join('')}`);
  const bareFrames = await measureFlicks(bare);
  await bare.context().close();
  return { ours: percentile(ours, 0.95), bare: percentile(bareFrames, 0.95), goal: { milliseconds: 17 } };
}

export const measures: Measures = {
  'Scrolling through 1,000 rooms, 95 of 100 frames (bare: lines of one word)': measureScrolling,
};
