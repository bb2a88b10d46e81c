/*
 * Drives the built app as a phone would and times what a user feels in a conversation: a message
 * arriving, a room opening, scrolling, sending a queue, and memory after many visits. `makeRooms`
 * puts the length of a room into its id and title and numbers the messages, so rows and messages
 * can be found by text. Where drawing is timed, `watchPage` or `listenBarely` must run before the
 * event, since `findNotice` searches what they put into `window.noticed`. Those times and the ones
 * taken here come from `Date.now()`, which lets them be subtracted.
 */
import type { Browser, Page } from '@playwright/test';
import { Finger } from '../e2e/support/finger';
import { type BackEnd, startBackEnd } from '../testing/backEnd';
import { type Caller, signIn } from '../testing/caller';
import { makeDocuments } from '../testing/makeDocuments';
import { builds } from './support/builds';
import { measureFrames } from './support/frames';
import { phone } from './support/phone';
import { openSdkPage, startSdkBackEnd } from './support/sdkPage';
import { median, percentile } from './support/statistics';
import type { Comparison, Measures } from './types';

declare global {
  interface Window {
    /** When each new text was first drawn, or heard of by the bare listener. */
    noticed: { words: string; at: number }[];
  }
}

const words = 'The wall on the second floor is dry and can be painted tomorrow if the weather holds'.split(' ');

/**
 * Makes texts of 2 to 17 words. `number * 7` modulo the 17 words runs through all remainders:
 * message 0 has 2 words, message 1 has 9, message 2 has 16. Message 12 asks for 18 and gets the 17
 * there are.
 */
function makeHistory(length: number) {
  return Array.from({ length }, (_, number) => ({
    senderId: number % 3 === 0 ? 'ann' : 'ben',
    text: `${number}: ${words.slice(0, 2 + ((number * 7) % words.length)).join(' ')}`,
  }));
}
/** Of a message in such a history. */
const beginning = (number: number) => new RegExp(`^${number}: `);

/** Rooms of Ann's and Ben's that they have read to the end, named after the number of their messages. */
async function makeRooms(backEnd: BackEnd, ...lengths: readonly number[]): Promise<void> {
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'acme' });
    for (const id of ['ann', 'ben']) make.makeUser({ id, pools: { acme: 'standard' } });
    for (const length of lengths) {
      const { id: roomId } = make.makeRoom({
        id: `room-${length}`,
        title: `${length} messages`,
        poolId: 'acme',
        memberIds: ['ann', 'ben'],
      });
      make.makeMessages(roomId, makeHistory(length));
      make.readRoom({ roomId, userIds: ['ann', 'ben'] });
    }
  });
  for (const userId of ['ann', 'ben']) await backEnd.createAccount({ userId });
}

/** Runs in the page. Notes the frame in which something new is first shown. */
function watchPage(): void {
  window.noticed = [];
  // The texts are taken at once, the time in the next frame, just before it is drawn. One added
  // node can hold a whole list, so a piece may contain many messages.
  new MutationObserver((records) => {
    const pieces = records.flatMap(({ addedNodes }) => Array.from(addedNodes, (node) => node.textContent ?? ''));
    requestAnimationFrame(() => {
      const at = Date.now();
      window.noticed.push(...pieces.map((words) => ({ words, at })));
    });
  }).observe(document, { childList: true, subtree: true });
}

/**
 * Takes the earliest piece with the text, so the text must not have been shown since watching
 * began, nor be part of another one. The result is the time noted in the page, not the moment of
 * asking.
 */
async function findNotice(page: Page, text: string): Promise<number> {
  const notice = await page.waitForFunction(
    (text) => window.noticed.find((piece) => piece.words.includes(text))?.at,
    text,
  );
  return Number(await notice.jsonValue());
}

/**
 * A new context has no stored data and no session; the token signs Ann in. It returns without
 * waiting for the home screen, so callers wait for the text they need.
 */
async function openPhone(browser: Browser, backEnd: BackEnd): Promise<Page> {
  const context = await browser.newContext({ ...phone, baseURL: backEnd.url });
  const page = await context.newPage();
  await page.goto(`/auth?token=${await backEnd.customToken('ann')}`);
  return page;
}

/** The room as the bare client hears of it. */
async function listenBarely(browser: Browser, backEnd: BackEnd, roomId: string): Promise<Page> {
  const page = await openSdkPage(browser, backEnd, 'ann');
  await page.evaluate(
    (roomId) =>
      new Promise<void>((resolve) => {
        window.noticed = [];
        window.platform.documentDatabase.watchQuery(
          {
            collection: 'messages-projection-2n',
            filters: [
              { field: 'roomId', operator: '==', value: roomId },
              { field: 'updatedAt', operator: '>', value: new Date() },
            ],
            orders: [{ field: 'updatedAt', direction: 'descending' }],
          },
          {
            next({ docs }) {
              for (const document of docs) {
                // `text` is a list of parts, so it is searched as JSON. A document heard of again
                // adds a second entry, and `findNotice` keeps to the first.
                window.noticed.push({ words: JSON.stringify(document.data()?.text), at: Date.now() });
              }
              resolve();
            },
          },
        );
      }),
    roomId,
  );
  return page;
}

async function measureArrival(browser: Browser): Promise<Comparison> {
  const backEnds = [await startBackEnd({ appFolder: builds.app }), await startSdkBackEnd()] as const;
  for (const backEnd of backEnds) await makeRooms(backEnd, 100);
  const app = await openPhone(browser, backEnds[0]);
  await app.getByText('100 messages').tap();
  await app.getByText(beginning(99)).waitFor();
  await app.evaluate(watchPage);
  const listener = await listenBarely(browser, backEnds[1], 'room-100');

  const [ours, bare]: [number[], number[]] = [[], []];
  // Ben writes and Ann's pages listen, so a message has to come through the back end and is not
  // drawn early by its sender's own page.
  const ways = [
    { page: app, times: ours, ben: await signIn(backEnds[0].url, await backEnds[0].customToken('ben')) },
    { page: listener, times: bare, ben: await signIn(backEnds[1].url, await backEnds[1].customToken('ben')) },
  ];
  const write = (ben: Caller, content: string) =>
    ben.call('v69-addTextMessage', { roomId: 'room-100', optimisticId: content, text: [{ type: 'text', content }] });
  for (let number = 0; number < 15; number += 1) {
    for (const { page, times, ben } of ways) {
      const writtenAt = Date.now();
      // The full stop keeps `Live 1.` from being found in `Live 10.`.
      await write(ben, `Live ${number}.`);
      times.push((await findNotice(page, `Live ${number}.`)) - writtenAt);
    }
    // Of messages less than a second apart, the first stays in sight.
    await app.waitForTimeout(1200);
  }
  return { ours: median(ours), bare: median(bare), goal: { times: 1.5 } };
}

async function measureOpening(browser: Browser): Promise<Comparison> {
  const [short, long] = [100, 100_000] as const;
  const backEnd = await startBackEnd({ appFolder: builds.app });
  await makeRooms(backEnd, short, long);
  const times = { [short]: [] as number[], [long]: [] as number[] };
  for (let round = 0; round < 12; round += 1) {
    for (const length of [short, long] as const) {
      // Each time on a phone that has never seen the room.
      const page = await openPhone(browser, backEnd);
      await page.getByText(`${length} messages`).waitFor();
      // Until the home screen has settled. It shows the newest message too.
      await page.waitForTimeout(500);
      await page.evaluate(watchPage);
      const tappedAt = Date.now();
      await page.getByText(`${length} messages`).tap();
      await page.getByText(beginning(length - 1)).waitFor();
      times[length].push((await findNotice(page, `${length - 1}: `)) - tappedAt);
      await page.context().close();
    }
  }
  return { ours: median(times[long]), bare: median(times[short]), goal: { times: 1.1 } };
}

async function measureScrolling(browser: Browser): Promise<Comparison> {
  const length = 10_000;
  const backEnd = await startBackEnd({ appFolder: builds.app });
  await makeRooms(backEnd, length);
  const page = await openPhone(browser, backEnd);
  await page.getByText(`${length} messages`).tap();
  await page.getByText(beginning(length - 1)).waitFor();
  // Up to the first message: one page after the other comes in.
  await page.mouse.move(200, 400);
  const first = page.getByText(beginning(0));
  // `isVisible` answers at once, so the loop turns the wheel until message 0 is in sight.
  while (!(await first.isVisible())) await page.mouse.wheel(0, -20_000);

  const finger = await Finger.of(page);
  const frames = await measureFrames(page, async () => {
    // Starts at message 0 and moves the finger up 550 pixels each time, back towards newer
    // messages that have been loaded on the way.
    for (let flick = 0; flick < 30; flick += 1) await finger.drag({ x: 200, y: 700 }, { x: 200, y: 150 }, 150);
  });
  return { ours: percentile(frames, 0.95), goal: { milliseconds: 17 } };
}

/**
 * Used by `sendQueue` and `callInARow` alike. It has to stay below the 1000 entries that
 * `sendQueue` lets the page keep, with room for other requests.
 */
const QUEUE_LENGTH = 200;

/** Written without network, with the room open. From the first call to the answer to the last. */
async function sendQueue(page: Page, round: number): Promise<number> {
  await page.context().setOffline(true);
  for (let number = 0; number < QUEUE_LENGTH; number += 1) {
    await page.locator('#room-text-message-input').fill(`${words.join(' ')} ${round} ${number}`);
    await page.getByRole('button', { name: 'Send', exact: true }).evaluate((button: HTMLElement) => button.click());
  }
  // Must happen before the network is back. Calls of earlier rounds would be counted otherwise,
  // and browsers keep 250 entries by default: with other requests beside the 200 calls, some could
  // be dropped and the count would never be reached.
  await page.evaluate(() => {
    performance.clearResourceTimings();
    performance.setResourceTimingBufferSize(1000);
  });
  await page.context().setOffline(false);
  const time = await page.waitForFunction(
    (length) => {
      const requests = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
      const calls = requests.filter(
        ({ name, responseStatus }) => /addTextMessage/.test(name) && responseStatus === 200,
      );
      // Gives false until 200 calls have succeeded, then the span: a first start at 5,000 and a
      // last end at 8,400 give 3,400 milliseconds. Entries are ordered by start, so `at(-1)` is
      // the call that began last. Failed attempts do not count.
      return calls.length === length && (calls.at(-1)?.responseEnd ?? 0) - (calls[0]?.startTime ?? 0);
    },
    QUEUE_LENGTH,
    // To ask in every frame would make the page draw each of them.
    { polling: 100 },
  );
  // Until the room has heard of all of them.
  await page.waitForTimeout(2000);
  return Number(await time.jsonValue());
}

/** The same calls from a page that does nothing else. */
const callInARow = (page: Page, round: number) =>
  page.evaluate(
    async ({ length, content, round }) => {
      // Fetched before the clock starts, so that getting the token is not counted.
      const authorization = `Bearer ${await window.platform.identity.getToken()}`;
      const startedAt = performance.now();
      for (let number = 0; number < length; number += 1) {
        const text = [{ type: 'text', content: `${content} ${round} ${number}` }];
        const data = { roomId: 'room-100', optimisticId: `${round} ${number}`, text };
        const answer = await fetch('/app/v69-addTextMessage', {
          method: 'POST',
          headers: { authorization, 'content-type': 'application/json' },
          body: JSON.stringify({ data }),
        });
        if (!answer.ok) throw new Error(`Refused: ${answer.status}`);
        await answer.json();
      }
      return performance.now() - startedAt;
    },
    { length: QUEUE_LENGTH, content: words.join(' '), round },
  );

async function measureSending(browser: Browser): Promise<Comparison> {
  const backEnds = [await startBackEnd({ appFolder: builds.app }), await startSdkBackEnd()] as const;
  for (const backEnd of backEnds) await makeRooms(backEnd, 100);
  const app = await openPhone(browser, backEnds[0]);
  await app.getByText('100 messages').tap();
  await app.getByText(beginning(99)).waitFor();
  const bareCaller = await openSdkPage(browser, backEnds[1], 'ann');
  const [ours, bare]: [number[], number[]] = [[], []];
  // Both rooms grow by 200 messages a round, from 100 to 1,500, so neither side has the longer
  // history.
  for (let round = 0; round < 7; round += 1) {
    ours.push(await sendQueue(app, round));
    bare.push(await callInARow(bareCaller, round));
  }
  return { ours: median(ours), bare: median(bare), goal: { times: 1.3 } };
}

/** In megabytes, without what only waits to be cleared away. */
async function measureMemory(page: Page): Promise<number> {
  // Speaks to the browser by the DevTools protocol, which Playwright offers for Chromium alone.
  const browser = await page.context().newCDPSession(page);
  await browser.send('HeapProfiler.collectGarbage');
  const { usedSize } = await browser.send('Runtime.getHeapUsage');
  await browser.detach();
  return usedSize / 1_000_000;
}

async function visitRoom(page: Page, length: number): Promise<void> {
  const row = page.getByText(`${length} messages`, { exact: true });
  // Scrolls downwards only, so rooms have to be visited in the order in which the list shows them.
  while (!(await row.isVisible())) await page.mouse.wheel(0, 300);
  await row.tap();
  await page.getByText(beginning(length - 1)).waitFor();
  await page.getByRole('button', { name: 'Close', exact: true }).tap();
  // The next visit looks for its row in this list, so it must be back first.
  await page.getByRole('heading', { name: 'Conversations' }).waitFor();
}

async function measureVisits(browser: Browser): Promise<Comparison> {
  const backEnd = await startBackEnd({ appFolder: builds.app });
  const lengths = Array.from({ length: 100 }, (_, index) => 100 + index);
  await makeRooms(backEnd, ...lengths);
  const page = await openPhone(browser, backEnd);
  await page.mouse.move(200, 500);
  // Turned round after the rooms were made in rising order: the visits go from 199 messages down
  // to 100.
  const [first = 0, ...others] = lengths.reverse();
  await visitRoom(page, first);
  // Taken after one visit, so the app's own code and one room are in it, and what is added later
  // comes with the 99 others.
  const bare = await measureMemory(page);
  for (const length of others) await visitRoom(page, length);
  return { ours: await measureMemory(page), bare, unit: 'MB', goal: { times: 1.3 } };
}

export const measures: Measures = {
  '200 messages written without network are sent (bare: 200 calls in a row)': measureSending,
  "A new message is drawn (bare: the SDK's listener hears of it)": measureArrival,
  'A room of 100,000 messages opens (bare: one of 100)': measureOpening,
  'Flicking through 10,000 messages, 95 of 100 frames': measureScrolling,
  'Memory after 100 rooms were opened (bare: after one)': measureVisits,
};
