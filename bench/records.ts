/*
 * Measures three things about records in the built app: opening a list of 5,000, sending 500 edits
 * made offline, and starting while such edits wait. The sites come straight from test documents,
 * with one kind of records for each wanted length. Sending is compared with plain calls to a
 * second back end, the other two with a smaller or idle case of the app itself. The edits are made
 * through the text field, and going offline beforehand is what keeps them waiting.
 */
import type { Browser, BrowserContext, Page } from '@playwright/test';
import { column, titleColumn } from '../service/makers';
import { type BackEnd, startBackEnd } from '../testing/backEnd';
import { makeDocuments } from '../testing/makeDocuments';
import { builds } from './support/builds';
import { measurePress, measureStart, phone } from './support/phone';
import { openSdkPage, startSdkBackEnd } from './support/sdkPage';
import { median } from './support/statistics';
import type { Comparison, Measures } from './types';

/** A room with one kind of records for each of these numbers, and named after it. */
async function makeSite(backEnd: BackEnd, ...lengths: readonly number[]): Promise<void> {
  await makeDocuments(backEnd, (make, documents) => {
    make.makePool({ id: 'acme' });
    make.makeUser({ id: 'ann', pools: { acme: 'owner' } });
    const elements = [titleColumn(), column('notes', 'Notes', { type: 'longText' })];
    for (const length of lengths)
      make.makeSchema({ id: `schema-${length}`, poolId: 'acme', name: `${length} doors`, elements });
    make.makeRoom({ id: 'site', title: 'Bridge', poolId: 'acme', memberIds: ['ann'] });
    const records = documents.collection('modularFolders-projection-2n');
    for (const length of lengths) {
      const values = { title: 'Missing lock' };
      // Only the first record of a kind goes through the maker. The others are copies of it under
      // ids of their own: for 5,000 doors there are 4,999 copies, with incrementalId from 2 to
      // 5000 and roomSchemaOrder from 1 to 4999.
      const { id, ...first } = make.makeRecord({
        schemaId: `schema-${length}`,
        roomId: 'site',
        createdBy: 'ann',
        values,
      });
      for (let number = 1; number < length; number += 1)
        records.set(`${id}-${number}`, { ...first, incrementalId: number + 1, roomSchemaOrder: number });
    }
  });
  await backEnd.createAccount({ userId: 'ann' });
}

async function openFolder(page: Page): Promise<void> {
  await page.getByText('Bridge', { exact: true }).tap();
  await page.getByRole('tab', { name: 'ConversationFolder' }).tap();
}

/**
 * The name of a kind carries its length, so "50 doors" and "5000 doors" can be told apart by the
 * number alone.
 */
const findKind = (page: Page, length: number) => page.getByRole('button', { name: `${length} doors` });

async function measureList(browser: Browser): Promise<Comparison> {
  const [short, long] = [50, 5000] as const;
  const backEnd = await startBackEnd({ appFolder: builds.app });
  await makeSite(backEnd, short, long);
  const times = { [short]: [] as number[], [long]: [] as number[] };
  const page = await (await browser.newContext({ ...phone, baseURL: backEnd.url })).newPage();
  await page.goto(`/auth?token=${await backEnd.customToken('ann')}`);
  await openFolder(page);
  // How many there are shows beside the name once all have arrived.
  for (const length of [short, long]) await page.getByText(String(length), { exact: true }).waitFor();
  for (let round = 0; round < 12; round += 1) {
    // Both lists are opened in every round, in the same page, so warming up and slowing down touch
    // both alike.
    for (const length of [short, long] as const) {
      times[length].push(await measurePress(page, findKind(page, length), 'Missing lock'));
      await page.getByRole('button', { name: 'Close', exact: true }).tap();
      // Both lists show "Missing lock". If the old one were still there, the next measurement
      // would find its text and end too early.
      await page.getByText('Missing lock').first().waitFor({ state: 'detached' });
      await page.waitForTimeout(500);
    }
  }
  return { ours: median(times[long]), bare: median(times[short]), goal: { times: 1.3 } };
}

const EDIT_COUNT = 500;

/** Ann's phone, with the first door of the site open. */
async function openDoor(context: BrowserContext, backEnd: BackEnd): Promise<Page> {
  const page = await context.newPage();
  await page.goto(`${backEnd.url}/auth?token=${await backEnd.customToken('ann')}`);
  await openFolder(page);
  await findKind(page, 1).tap();
  await page.getByRole('button', { name: 'Missing lock' }).tap();
  await page.getByRole('textbox', { name: 'Notes', exact: true }).waitFor();
  return page;
}

async function editOffline(page: Page): Promise<void> {
  // Offline before the first edit, so that none leaves ahead of the measured time.
  await page.context().setOffline(true);
  const field = page.getByRole('textbox', { name: 'Notes', exact: true });
  for (let number = 0; number < EDIT_COUNT; number += 1) {
    // Each text differs from the one before, also between rounds, where "Lock 0" follows "Lock
    // 499". Filling in the same text again would not be a change. Leaving the field after each one
    // makes them separate edits, and sendEdits counts on 500 calls.
    await field.fill(`Lock ${number} is missing`);
    await field.blur();
  }
}

async function sendEdits(page: Page): Promise<number> {
  await page.evaluate(() => {
    // Removes the requests of earlier rounds, which would be counted again.
    performance.clearResourceTimings();
    // Browsers keep 250 of these entries by default and drop what comes after. With that, 500
    // calls could never be counted.
    performance.setResourceTimingBufferSize(2000);
  });
  // The edits begin to leave here, so the list of requests has to be cleared and enlarged before
  // this.
  await page.context().setOffline(false);
  const time = await page.waitForFunction(
    (length) => {
      const requests = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
      const calls = requests.filter(
        ({ name, responseStatus }) => /editModularFolders/.test(name) && responseStatus === 200,
      );
      // False until all 500 calls are answered, then the milliseconds from the start of the first
      // call to the end of the last answer. A call that hasn't status 200 is not counted, so the
      // wait goes on until it has been repeated with success.
      return calls.length === length && (calls.at(-1)?.responseEnd ?? 0) - (calls[0]?.startTime ?? 0);
    },
    EDIT_COUNT,
    // To ask in every frame would make the page draw each of them.
    { polling: 100, timeout: 120_000 },
  );
  return Number(await time.jsonValue());
}

/** The same calls from a page that does nothing else. */
const callInARow = (page: Page, folderId: string) =>
  page.evaluate(
    async ({ length, folderId }) => {
      // The token is fetched before the clock starts and serves for all 500 calls.
      const authorization = `Bearer ${await window.platform.identity.getToken()}`;
      const startedAt = performance.now();
      for (let number = 0; number < length; number += 1) {
        // The same texts as in editOffline, so both sides send the same values.
        const properties = [['notes', { columnType: 'longText', value: `Lock ${number} is missing` }]];
        const data = { requestId: crypto.randomUUID(), editions: [{ folderId, properties }] };
        const answer = await fetch('/app/v69-editModularFolders', {
          method: 'POST',
          headers: { authorization, 'content-type': 'application/json' },
          body: JSON.stringify({ data }),
        });
        if (!answer.ok) throw new Error(`Refused: ${answer.status}`);
        // The answer is read to its end before the next call goes out, so there is one call at a
        // time.
        await answer.json();
      }
      return performance.now() - startedAt;
    },
    { length: EDIT_COUNT, folderId },
  );

async function measureSending(browser: Browser): Promise<Comparison> {
  // Two back ends with the same site, so the bare calls don't change the door that the app has
  // open.
  const backEnds = [await startBackEnd({ appFolder: builds.app }), await startSdkBackEnd()] as const;
  for (const backEnd of backEnds) await makeSite(backEnd, 1);
  const page = await openDoor(await browser.newContext(phone), backEnds[0]);
  const bareCaller = await openSdkPage(browser, backEnds[1], 'ann');
  const [ours, bare]: [number[], number[]] = [[], []];
  // All rounds edit the same open door. sendEdits returns only when 500 calls are answered, so a
  // new round doesn't begin with edits of the last one still waiting.
  for (let round = 0; round < 3; round += 1) {
    await editOffline(page);
    ours.push(await sendEdits(page));
    bare.push(await callInARow(bareCaller, 'record-1'));
  }
  return { ours: median(ours), bare: median(bare), goal: { times: 1.3 } };
}

async function measureStartWithEdits(browser: Browser): Promise<Comparison> {
  const backEnd = await startBackEnd({ appFolder: builds.app });
  await makeSite(backEnd, 1);
  // Each context has storage of its own, so the edits of the busy phone are unknown to the idle
  // one.
  const [busy, idle] = [await browser.newContext(phone), await browser.newContext(phone)];
  for (const context of [busy, idle]) {
    const page = await openDoor(context, backEnd);
    // Both phones open the same door and differ only in the edits.
    if (context === busy) await editOffline(page);
    // Until the device has stored everything.
    await page.waitForTimeout(2000);
    // The page closes while the busy phone is still offline, and the network returns only after
    // that. In the other order the page could send its edits, and the starts would be measured
    // without any waiting.
    await page.close();
    await context.setOffline(false);
  }
  // A start is a new page in the same context, with what the device has stored but nothing left in
  // memory.
  const start = async (context: BrowserContext) => {
    const page = await context.newPage();
    const time = await measureStart(page, backEnd.url, 'Conversations');
    // Before the app begins to send them.
    await page.close();
    return time;
  };
  const [ours, bare]: [number[], number[]] = [[], []];
  // The busy phone must still have its edits in all 12 rounds, which is why start closes its page
  // as soon as the time is taken.
  for (let round = 0; round < 12; round += 1) {
    ours.push(await start(busy));
    bare.push(await start(idle));
  }
  return { ours: median(ours), bare: median(bare), goal: { times: 1.1 } };
}

export const measures: Measures = {
  'A list of 5,000 records opens (bare: one of 50)': measureList,
  '500 edits made without network are sent (bare: 500 calls in a row)': measureSending,
  'The app starts while 500 edits wait (bare: while none does)': measureStartWithEdits,
};
