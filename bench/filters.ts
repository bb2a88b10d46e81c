/*
 * Times the home screen of a user with 2,000 rooms: how soon it shows them on a new start with
 * filters set, and how soon after a filter changes. `openHome` gives each case a back end, a
 * signed-in phone and rooms that carry their number and leader in the title. The opening is then
 * measured on new pages in the same browser context, which keeps what was stored. The change is
 * set against the same query from a page that draws nothing.
 */
import type { Browser, Page } from '@playwright/test';
import { type BackEnd, startBackEnd } from '../testing/backEnd';
import { makeDocuments } from '../testing/makeDocuments';
import { builds } from './support/builds';
import { measurePress, measureStart, phone } from './support/phone';
import { openSdkPage, startSdkBackEnd } from './support/sdkPage';
import { median } from './support/statistics';
import type { Comparison, Measures } from './types';

const [FEW, MANY] = [20, 2000] as const;

/** Each is responsible for as many rooms in a row, so that Ann's phone knows none but the first one's. */
const leaders = Array.from({ length: 16 }, (_, index) => `leader${String.fromCharCode(97 + index)}`);

/** Ann has read none of them. */
async function makeRooms(backEnd: BackEnd, count: number): Promise<void> {
  await makeDocuments(backEnd, ({ makePool, makeUser, makeRoom, makeMessage }) => {
    makePool({ id: 'acme' });
    for (const id of ['ann', 'ben', ...leaders]) makeUser({ id, pools: { acme: 'standard' } });
    // Counts down, so room 0 is made last. It is the one that `openHome` and `measureOpening` wait
    // for.
    for (let number = count - 1; number >= 0; number -= 1) {
      const id = `room-${number}`;
      // Cuts the rooms into 16 runs: of 2,000 rooms, 0 to 124 go to `leadera` and 125 to 249 to
      // `leaderb`. The index stays below 16 as `number` is below `count`, so `ben` just satisfies
      // the type.
      const leader = leaders[Math.floor((number / count) * leaders.length)] ?? 'ben';
      const values = { labels: ['site'], responsible: [leader] };
      makeRoom({ id, poolId: 'acme', memberIds: ['ben', 'ann'], title: `Site ${number} of ${leader}`, values });
      makeMessage({ roomId: id, senderId: 'ben', text: `The wall on floor ${number} is dry and can be painted` });
    }
  });
  await backEnd.createAccount({ userId: 'ann' });
}

async function openHome(browser: Browser, count: number) {
  const backEnd = await startBackEnd({ appFolder: builds.app });
  await makeRooms(backEnd, count);
  const context = await browser.newContext({ ...phone, baseURL: backEnd.url });
  const page = await context.newPage();
  await page.goto(`/auth?token=${await backEnd.customToken('ann')}`);
  await page.getByText('Site 0 of leadera', { exact: true }).waitFor();
  return { backEnd, context, page };
}

/**
 * Looks inside the dialog and for the full name, because the home screen has a button that begins
 * with Filter as well.
 */
const pressInSheet = (page: Page, name: string) =>
  page.getByRole('dialog').getByRole('button', { name, exact: true }).tap();

/** Chooses on each page of the filters, and leaves them open. */
async function choose(page: Page, choices: Readonly<Record<string, string>>): Promise<void> {
  await page.getByRole('button', { name: /^Filter/ }).tap();
  // Each choice has a page of its own, which must be closed before the next can be pressed.
  for (const [name, choice] of Object.entries(choices)) {
    await pressInSheet(page, name);
    await page.getByRole('dialog').getByText(choice, { exact: true }).tap();
    await pressInSheet(page, 'close');
  }
}

async function measureOpening(browser: Browser): Promise<Comparison> {
  const many = await openHome(browser, MANY);
  await choose(many.page, { Status: 'In progress', Label: 'Site', Read: 'Unread' });
  await pressInSheet(many.page, 'Filter');
  const few = await openHome(browser, FEW);
  const times = { many: [] as number[], few: [] as number[] };
  // Until both devices have stored everything.
  await few.page.waitForTimeout(3000);
  // Closes the pages but not the contexts, so the measured starts find the stored data and have
  // neither of these pages running beside them.
  for (const { page } of [many, few]) await page.close();
  for (let round = 0; round < 15; round += 1) {
    for (const [name, { context, backEnd }] of [
      ['many', many],
      ['few', few],
    ] as const) {
      const page = await context.newPage();
      times[name].push(await measureStart(page, backEnd.url, 'Site 0 of'));
      await page.waitForTimeout(1000);
      await page.close();
    }
  }
  for (const { backEnd } of [many, few]) await backEnd.stop();
  return { ours: median(times.many), bare: median(times.few), goal: { times: 1.2 } };
}

/** The same rooms for a page that draws nothing. */
const queryBarely = (page: Page, responsibleId: string) =>
  page.evaluate(
    (query) =>
      new Promise<number>((resolve) => {
        const startedAt = performance.now();
        const stop = window.platform.documentDatabase.watchQuery(query, {
          next({ size }) {
            // An answer without rooms can come before the one with them. For a person with no
            // rooms the promise would never settle.
            if (size === 0) return;
            resolve(performance.now() - startedAt);
            // Put off, because `next` might run before `watchQuery` has returned, and `stop` could
            // not be read yet.
            setTimeout(() => stop());
          },
        });
      }),
    {
      collection: 'roomCard-1n',
      filters: Object.entries({ poolId: 'acme', userId: 'ann', pinned: false, archived: false, responsibleId }).map(
        ([field, value]) => ({ field, operator: '==' as const, value }),
      ),
      orders: [{ field: 'lastEventAt', direction: 'descending' } as const],
      limit: 50,
    },
  );

async function measureChange(browser: Browser): Promise<Comparison> {
  const { backEnd, page } = await openHome(browser, MANY);
  const bareBackEnd = await startSdkBackEnd();
  await makeRooms(bareBackEnd, MANY);
  const barePage = await openSdkPage(browser, bareBackEnd, 'ann');
  const [ours, bare]: [number[], number[]] = [[], []];
  // The first leader's rooms are on the screen already. The other 15 are each asked for once, so
  // none has been filtered for in an earlier round.
  for (const leader of leaders.slice(1)) {
    await page.getByRole('button', { name: /^Filter/ }).tap();
    await pressInSheet(page, 'Responsible');
    await page.getByRole('dialog').getByRole('textbox').fill(leader);
    await page.getByRole('dialog').getByText(leader).tap();
    const apply = page.getByRole('dialog').getByRole('button', { name: 'Filter', exact: true });
    ours.push(await measurePress(page, apply, `of ${leader}`));
    bare.push(await queryBarely(barePage, leader));
    await page.getByRole('dialog').waitFor({ state: 'detached' });
    await page.waitForTimeout(500);
  }
  // `stop` is called apart from its object, so it must not need `this`.
  for (const { stop } of [backEnd, bareBackEnd]) await stop();
  return { ours: median(ours), bare: median(bare), goal: { times: 1.5 } };
}

export const measures: Measures = {
  'Home opens with 2,000 rooms and three filters (bare: with 20 rooms and none)': measureOpening,
  'Rooms are drawn after a change of filters, of 2,000 (bare: the query alone)': measureChange,
};
