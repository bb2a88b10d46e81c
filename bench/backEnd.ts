/*
 * Times three things the back end does, each next to a cheaper counterpart: a write reaching a
 * listener, calls that write a document, and searches in a room. The data is in place before the
 * clock runs. Both sides are then taken in turn within every round, so that a slow spell of the
 * machine falls on both. The medians go out as `ours` and `bare`, next to the factor named as the
 * goal.
 */
import { fork } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import { once } from 'node:events';
import { join } from 'node:path';
import type { Browser } from '@playwright/test';
import { type BackEnd, startBackEnd } from '../testing/backEnd';
import { signIn } from '../testing/caller';
import { makeDocuments } from '../testing/makeDocuments';
import { openSdkPage, startSdkBackEnd } from './support/sdkPage';
import { median } from './support/statistics';
import type { Comparison, Measures } from './types';

declare global {
  interface Window {
    /** When the listener was called with each document, by its id. */
    heardAt: Record<string, number>;
  }
}

/**
 * Wall clock with fractions of a millisecond. `performance.now()` alone counts from the start of
 * its own process or page, so a time taken here could not be compared with one in `heardAt`, which
 * is built by the same sum.
 */
const now = () => performance.timeOrigin + performance.now();

const makeMessage = (number: number) => ({
  roomId: 'site',
  senderId: 'ann',
  type: 'text',
  text: [{ type: 'text', content: `Wall ${number} is dry` }],
  createdAt: new Date(Date.UTC(2026, 0, 5) + number * 60_000),
  updatedAt: new Date(Date.UTC(2026, 0, 5) + number * 60_000),
});

/** Follows the room's changes as an open conversation does. */
async function listen(browser: Browser, backEnd: BackEnd) {
  const page = await openSdkPage(browser, backEnd, 'ann');
  await page.evaluate(async () => {
    window.heardAt = {};
    // Ends with the first answer, so the query is in force before the first measured write.
    await new Promise<void>((resolve) => {
      window.platform.documentDatabase.watchQuery(
        {
          collection: 'messages-projection-2n',
          filters: [
            { field: 'roomId', operator: '==', value: 'site' },
            { field: 'updatedAt', operator: '>', value: new Date() },
          ],
          orders: [{ field: 'updatedAt', direction: 'descending' }],
        },
        {
          next({ docs }) {
            // An id that comes again in a later answer keeps its first time.
            for (const { id } of docs) window.heardAt[id] ??= performance.timeOrigin + performance.now();
            resolve();
          },
        },
      );
    });
  });
  return page;
}

/**
 * Gives each length a back end of its own, so the two rooms do not share a load. The page starts
 * to listen after the old messages are written, and `times` is filled by `measureListener`.
 */
async function startRoom(browser: Browser, length: number) {
  const backEnd = await startSdkBackEnd();
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'acme' });
    make.makeUser({ id: 'ann', pools: { acme: 'standard' } });
    make.makeRoom({ id: 'site', poolId: 'acme', memberIds: ['ann'] });
  });
  await backEnd.createAccount({ userId: 'ann' });
  for (let number = 0; number < length; number += 1)
    await backEnd.write(`messages-projection-2n/old-${number}`, makeMessage(number));
  return { backEnd, page: await listen(browser, backEnd), times: [] as number[] };
}

async function measureListener(browser: Browser): Promise<Comparison> {
  const full = await startRoom(browser, 100_000);
  const small = await startRoom(browser, 100);
  for (let round = 0; round < 200; round += 1) {
    for (const { backEnd, page, times } of [full, small]) {
      const id = `new-${round}`;
      const writtenAt = now();
      // The present replaces the date by number, as the query takes just what is later than the
      // moment it began.
      await backEnd.write(`messages-projection-2n/${id}`, { ...makeMessage(round), updatedAt: new Date() });
      // Waits while the id has no time yet. What comes back is the moment the page noted, so the
      // delay of asking is not counted, but the write itself is.
      const heard = await page.waitForFunction((id) => window.heardAt[id], id);
      times.push(Number(await heard.jsonValue()) - writtenAt);
    }
  }
  for (const { backEnd, page } of [full, small]) {
    await page.close();
    await backEnd.stop();
  }
  return { ours: median(full.times), bare: median(small.times), goal: { times: 1.2 } };
}

/** One after another, as one client does. */
async function timeCalls(url: string, authorization: string): Promise<number> {
  const startedAt = performance.now();
  for (let number = 0; number < 1000; number += 1) {
    const answer = await fetch(`${url}/app/dummy-createDummy`, {
      method: 'POST',
      headers: { authorization, 'content-type': 'application/json' },
      body: JSON.stringify({ data: { requestId: randomUUID(), name: `Door ${number}` } }),
    });
    if (!answer.ok) throw new Error(`Refused: ${answer.status}`);
    await answer.json();
  }
  return performance.now() - startedAt;
}

async function measureCalls(): Promise<Comparison> {
  const backEnd = await startBackEnd();
  await backEnd.createAccount({ userId: 'ann' });
  const { authorization } = await signIn(backEnd.url, await backEnd.customToken('ann'));
  const emptyServer = fork(join(__dirname, 'support/emptyServer.ts'), { execArgv: ['--import', 'tsx'] });
  // The server tells its address in its first message. Nothing is awaited between the fork and
  // this line, so the message cannot come before someone listens.
  const [emptyUrl] = await once(emptyServer, 'message');
  const [ours, bare]: [number[], number[]] = [[], []];
  for (let round = 0; round < 9; round += 1) {
    ours.push(await timeCalls(backEnd.url, authorization));
    // The same headers and bodies go to the empty server, so the cost of sending them is on both
    // sides.
    bare.push(await timeCalls(emptyUrl, authorization));
  }
  emptyServer.kill();
  await backEnd.stop();
  return { ours: median(ours), bare: median(bare), goal: { times: 3 } };
}

/** Each room has what is looked for: in one message, in some and in all of them. */
async function measureSearch(): Promise<Comparison> {
  const backEnd = await startBackEnd();
  const lengths = [1000, 100_000] as const;
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'acme' });
    make.makeUser({ id: 'ann', pools: { acme: 'standard' } });
    for (const length of lengths) make.makeRoom({ id: `room-${length}`, poolId: 'acme', memberIds: ['ann'] });
  });
  for (const length of lengths) {
    for (let number = 0; number < length; number += 1) {
      // Both rooms lie in one collection of 101,000 messages, so the length of the room is the
      // difference that is measured.
      const message = { ...makeMessage(number), roomId: `room-${length}` };
      await backEnd.write(`messages-projection-2n/${length}-${number}`, message);
    }
  }
  await backEnd.createAccount({ userId: 'ann' });
  const ann = await signIn(backEnd.url, await backEnd.customToken('ann'));
  const times = { 1000: [] as number[], 100000: [] as number[] };
  for (let round = 0; round < 100; round += 1) {
    for (const length of lengths) {
      const startedAt = performance.now();
      // `dry` is in each message, `missing` and `%` are in none. The five count as one time, from
      // the first question to the last answer.
      for (const search of ['wall 999', 'dry', 'w', 'missing', '%']) {
        const answer = await ann.call('v69-searchMessagesInRoom', { roomId: `room-${length}`, search });
        if (answer.status !== 200) throw new Error(`Refused: ${answer.status}`);
      }
      times[length].push(performance.now() - startedAt);
    }
  }
  await backEnd.stop();
  return { ours: median(times[100_000]), bare: median(times[1000]), goal: { times: 2 } };
}

export const measures: Measures = {
  'A write reaches a listener among 100,000 documents (bare: among 100)': measureListener,
  '1,000 calls that write a document (bare: requests to an empty server)': measureCalls,
  '5 searches in a room of 100,000 messages (bare: in one of 1,000)': measureSearch,
};
