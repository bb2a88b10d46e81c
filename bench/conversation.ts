/**
 * How fast a conversation is, in Chromium against a real back end with the app built by `node scripts/buildApp.mjs web`:
 *
 *     npx tsx bench/conversation.ts [live] [opening] [scrolling]
 */
import { existsSync } from 'node:fs';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, chromium, type Page } from '@playwright/test';
import { buildPage } from '../e2e/platform/buildPage';
import { Finger } from '../e2e/support/finger';
import { type BackEnd, startBackEnd } from '../testing/backEnd';
import { signIn } from '../testing/caller';
import { makeDocuments } from '../testing/makeDocuments';

declare global {
  interface Window {
    /** When each piece of the page was first drawn, with all its words. */
    drawn: { words: string; at: number }[];
    /** When the listener was told of each message, by its words. */
    heardAt: Record<string, number>;
  }
}

const minute = 60_000;
const startAt = Date.parse('2026-01-05T08:00:00Z');
const appFolder = process.env.APP ?? join(__dirname, '../dist/web');

const percentile = (values: readonly number[], share: number): number =>
  [...values].sort((a, b) => a - b)[Math.min(values.length - 1, Math.floor(values.length * share))] ?? Number.NaN;
const median = (values: readonly number[]) => percentile(values, 0.5);
const format = (milliseconds: number) => `${milliseconds.toFixed(1)} ms`;

function makeHistory(length: number) {
  const words = 'The wall on the second floor is dry and can be painted tomorrow if the weather holds'.split(' ');
  return Array.from({ length }, (_, number) => ({
    senderId: number % 3 === 0 ? 'ann' : 'ben',
    createdAt: new Date(startAt + number * minute),
    text: `${number}: ${words.slice(0, 2 + ((number * 7) % words.length)).join(' ')}`,
  }));
}

async function makeRoom(backEnd: BackEnd, roomId: string, length: number): Promise<void> {
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'acme' });
    make.makeUser({ id: 'ann', pools: { acme: 'standard' } });
    make.makeUser({ id: 'ben', pools: { acme: 'standard' } });
    make.makeRoom({ id: roomId, poolId: 'acme', memberIds: ['ann', 'ben'] });
    const made = make.makeMessages(roomId, makeHistory(length));
    make.readRoom({ roomId, userIds: ['ann', 'ben'], message: made.at(-1) });
  });
}

/** Notes the frame in which something new is first shown. */
function watchPage(): void {
  window.drawn = [];
  new MutationObserver((records) => {
    const pieces = records.flatMap(({ addedNodes }) => Array.from(addedNodes, (node) => node.textContent ?? ''));
    requestAnimationFrame(() => {
      const at = Date.now();
      window.drawn.push(...pieces.map((words) => ({ words, at })));
    });
  }).observe(document, { childList: true, subtree: true });
}

const findDrawn = (page: Page, words: string): Promise<number> =>
  page.evaluate((words) => window.drawn.find((piece) => piece.words.includes(words))?.at ?? Number.NaN, words);

async function openPhone(browser: Browser, backEnd: BackEnd): Promise<Page> {
  const context = await browser.newContext({
    baseURL: backEnd.url,
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    permissions: ['notifications'],
  });
  const page = await context.newPage();
  await page.goto(`/auth?token=${await backEnd.customToken('ann')}`);
  await page.locator('#splash').waitFor({ state: 'detached' });
  return page;
}

/** A page with nothing but the database's client, told of the same messages. */
async function openBareListener(browser: Browser, backEnd: BackEnd, roomId: string): Promise<Page> {
  const folder = await mkdtemp(join(tmpdir(), 'listener-'));
  await buildPage(folder, 'Listener');
  const page = await (await browser.newContext({ baseURL: backEnd.url })).newPage();
  await page.route(`${backEnd.url}/**`, (route) => {
    const { pathname } = new URL(route.request().url());
    const file = join(folder, pathname === '/' ? 'index.html' : pathname);
    return existsSync(file) ? route.fulfill({ path: file }) : route.continue();
  });
  await page.goto('/');
  await page.evaluate(
    async ({ token, roomId }) => {
      window.heardAt = {};
      await window.platform.identity.signInWithCustomToken(token);
      await new Promise<void>((resolve) => {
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
                const [part] = (document.data()?.text ?? []) as { content: string }[];
                if (part) window.heardAt[part.content] ??= Date.now();
              }
              resolve();
            },
          },
        );
      });
    },
    { token: await backEnd.customToken('ann'), roomId },
  );
  await rm(folder, { recursive: true });
  return page;
}

/** From the call that writes a message until its row is drawn, next to the bare listener. */
async function measureLive(browser: Browser, backEnd: BackEnd): Promise<void> {
  await makeRoom(backEnd, 'live', 100);
  const phone = await openPhone(browser, backEnd);
  await phone.addInitScript(watchPage);
  await phone.goto('/conversations/live');
  await phone.getByText(/^99: /).waitFor();
  const listener = await openBareListener(browser, backEnd, 'live');
  const ben = await signIn(backEnd.url, await backEnd.customToken('ben'));
  const [heard, drawn]: [number[], number[]] = [[], []];
  for (let number = 0; number < 30; number += 1) {
    const content = `Live ${number}`;
    const writtenAt = Date.now();
    await ben.call('v69-addTextMessage', { roomId: 'live', optimisticId: content, text: [{ type: 'text', content }] });
    await phone.getByText(content, { exact: true }).waitFor();
    heard.push((await listener.evaluate((text) => window.heardAt[text] ?? Number.NaN, content)) - writtenAt);
    drawn.push((await findDrawn(phone, content)) - writtenAt);
    // The next one shall not be part of the same burst.
    await phone.waitForTimeout(400);
  }
  const [listenerTime, rowTime] = [median(heard), median(drawn)];
  console.log(
    `A new message: bare listener ${format(listenerTime)}, row drawn ${format(rowTime)}, ` +
      `${(rowTime / listenerTime).toFixed(2)} times`,
  );
}

/** From the moment the conversation is on screen until its messages are. The length of the history must not matter. */
async function measureOpening(browser: Browser, backEnd: BackEnd): Promise<void> {
  const lengths = [100, 100_000];
  for (const length of lengths) await makeRoom(backEnd, `room-${length}`, length);
  const times = new Map<number, number[]>(lengths.map((length) => [length, []]));
  for (let round = 0; round < 15; round += 1) {
    for (const length of lengths) {
      // Each time on a phone that has never seen the room.
      const phone = await openPhone(browser, backEnd);
      await phone.addInitScript(watchPage);
      await phone.goto(`/conversations/room-${length}`);
      await phone.getByText(new RegExp(`^${length - 1}: `)).waitFor();
      times.get(length)?.push((await findDrawn(phone, `${length - 1}: `)) - (await findDrawn(phone, 'Chat')));
      await phone.context().close();
    }
  }
  const [short = 0, long = 0] = lengths.map((length) => median(times.get(length) ?? []));
  console.log(
    `Opening a room: 100 messages ${format(short)}, 100,000 messages ${format(long)}, ${(long / short).toFixed(2)} times`,
  );
}

/** How long each frame lasts while one scrolls through 10,000 messages that are all there. */
async function measureScrolling(browser: Browser, backEnd: BackEnd): Promise<void> {
  const length = 10_000;
  await makeRoom(backEnd, 'long', length);
  const phone = await openPhone(browser, backEnd);
  await phone.goto('/conversations/long');
  await phone.getByText(new RegExp(`^${length - 1}: `)).waitFor();
  await phone.mouse.move(200, 400);
  const beginning = phone.getByText("It's the beginning of your project diary!");
  while (!(await beginning.isVisible())) await phone.mouse.wheel(0, -20_000);

  const finger = await Finger.of(phone);
  const frames = phone.evaluate(async () => {
    const lengths: number[] = [];
    let last = await new Promise(requestAnimationFrame);
    for (const end = performance.now() + 10_000; performance.now() < end; ) {
      const now = await new Promise(requestAnimationFrame);
      lengths.push(now - last);
      last = now;
    }
    return lengths;
  });
  // A thumb that flicks on and on through the history.
  for (let flick = 0; flick < 25; flick += 1) await finger.drag({ x: 200, y: 700 }, { x: 200, y: 100 }, 150);
  const lengths = await frames;
  const shown = (await phone.getByText(/^\d+: /).allTextContents()).map((text) => Number.parseInt(text, 10));
  console.log(
    `Scrolling to message ${Math.max(...shown)}: ${lengths.length} frames, 95 of 100 within ${format(percentile(lengths, 0.95))}, ` +
      `99 of 100 within ${format(percentile(lengths, 0.99))}`,
  );
}

const measurements = { live: measureLive, opening: measureOpening, scrolling: measureScrolling };

async function main(): Promise<void> {
  const wanted = process.argv.slice(2);
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium' });
  for (const [name, measure] of Object.entries(measurements)) {
    if (wanted.length > 0 && !wanted.includes(name)) continue;
    const backEnd = await startBackEnd({ appFolder });
    for (const userId of ['ann', 'ben']) await backEnd.createAccount({ userId });
    await measure(browser, backEnd);
    await backEnd.stop();
  }
  await browser.close();
}

main().catch((error) => {
  console.error(error);
  process.exit(1);
});
