import type { Browser, Page } from '@playwright/test';
import { type BackEnd, startBackEnd } from '../testing/backEnd';
import { makeDocuments } from '../testing/makeDocuments';
import { builds } from './support/builds';
import { measurePress, measureStart, phone } from './support/phone';
import { openSdkPage, startSdkBackEnd } from './support/sdkPage';
import { median } from './support/statistics';
import type { Comparison, Measures } from './types';

const [FEW, MANY] = [20, 2000] as const;

const statuses = [
  { id: 'IN_PROGRESS', label: 'In progress', title: 'Bridge' },
  { id: 'DONE', label: 'Done', title: 'Tower' },
] as const;

/** Ann has rooms of both kinds, of which she has read none. */
async function makeRooms(backEnd: BackEnd, count: number): Promise<void> {
  await makeDocuments(backEnd, ({ makePool, makeUser, makeRoom, makeMessage }) => {
    makePool({ id: 'acme' });
    for (const id of ['ann', 'ben']) makeUser({ id, pools: { acme: 'standard' } });
    for (let number = count; number > 0; number -= 1) {
      const { id: status, title } = statuses[number % 2 === 0 ? 0 : 1];
      const id = `room-${number}`;
      const values = { status: [status], labels: ['site'] };
      makeRoom({ id, poolId: 'acme', memberIds: ['ben', 'ann'], title: `${title} ${number}`, values });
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
  await page.getByText('Bridge 2', { exact: true }).waitFor();
  return { backEnd, context, page };
}

const pressInSheet = (page: Page, name: string) =>
  page.getByRole('dialog').getByRole('button', { name, exact: true }).tap();

/** Chooses on each page of the filters, and leaves them open. */
async function choose(page: Page, choices: Readonly<Record<string, string>>): Promise<void> {
  await page.getByRole('button', { name: /^Filter/ }).tap();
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
  for (const { page } of [many, few]) await page.close();
  for (let round = 0; round < 15; round += 1) {
    for (const [name, { context, backEnd }] of [
      ['many', many],
      ['few', few],
    ] as const) {
      const page = await context.newPage();
      times[name].push(await measureStart(page, backEnd.url, 'Bridge 2'));
      await page.waitForTimeout(1000);
      await page.close();
    }
  }
  for (const { backEnd } of [many, few]) await backEnd.stop();
  return { ours: median(times.many), bare: median(times.few), goal: { times: 1.2 } };
}

/** The same rooms for a page that draws nothing. */
const queryBarely = (page: Page, status: string) =>
  page.evaluate(
    (query) =>
      new Promise<number>((resolve) => {
        const startedAt = performance.now();
        const stop = window.platform.documentDatabase.watchQuery(query, {
          next({ size }) {
            if (size === 0) return;
            resolve(performance.now() - startedAt);
            setTimeout(() => stop());
          },
        });
      }),
    {
      collection: 'roomCard-1n',
      filters: Object.entries({ poolId: 'acme', userId: 'ann', pinned: false, archived: false, statusId: status }).map(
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
  await choose(page, { Status: 'Done' });
  await pressInSheet(page, 'Filter');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  const [ours, bare]: [number[], number[]] = [[], []];
  for (let round = 0; round < 16; round += 1) {
    const { id, label, title } = statuses[round % 2 === 0 ? 0 : 1];
    await page.getByText(title).first().waitFor({ state: 'detached' });
    await choose(page, { Status: label });
    const apply = page.getByRole('dialog').getByRole('button', { name: 'Filter', exact: true });
    ours.push(await measurePress(page, apply, title));
    bare.push(await queryBarely(barePage, id));
    await page.getByRole('dialog').waitFor({ state: 'detached' });
    await page.waitForTimeout(500);
  }
  for (const { stop } of [backEnd, bareBackEnd]) await stop();
  return { ours: median(ours), bare: median(bare), goal: { times: 1.5 } };
}

export const measures: Measures = {
  'Home opens with 2,000 rooms and three filters (bare: with 20 rooms and none)': measureOpening,
  'Rooms are drawn after a change of filters, of 2,000 (bare: the query alone)': measureChange,
};
