/*
 * Uses up the browser's storage and checks that the app still shows, sends and protects messages
 * when it can't keep them. The quota is lowered before sign-in, and the app gets to keep its data
 * before fill takes the rest. fill writes to a database of its own, which shares the quota of the
 * page's origin, and giveSpace deletes that database again. One test follows several tabs through
 * the shortage, the other a message that can be neither sent nor kept.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './support/app';
import { button, waitUntilKept } from './support/page';

/** More than the app takes, and soon written. */
const QUOTA = 100_000_000;

/** Writes until there isn't room for a single byte more, as a day full of photos does. */
const fill = (page: Page) =>
  page.evaluate(async () => {
    // For a new database, onupgradeneeded runs before onsuccess, so the object store exists by the
    // time the promise resolves.
    const database = await new Promise<IDBDatabase>((resolve) => {
      const request = indexedDB.open('photos');
      request.onupgradeneeded = () => request.result.createObjectStore('photos', { autoIncrement: true });
      request.onsuccess = () => resolve(request.result);
    });
    const store = (size: number) =>
      new Promise<boolean>((resolve) => {
        const photo = new Uint8Array(size);
        // getRandomValues refuses more than 65,536 bytes at a time, so the photo is filled in
        // slices, and subarray cuts the last one short. Random bytes can't be compressed into less
        // space.
        for (let start = 0; start < size; start += 65_536)
          crypto.getRandomValues(photo.subarray(start, start + 65_536));
        const transaction = database.transaction('photos', 'readwrite');
        transaction.objectStore('photos').put(photo);
        // Listens to the transaction and not to the put, because a lack of space may show only
        // when the data is committed, and then it aborts the transaction.
        transaction.oncomplete = () => resolve(true);
        transaction.onabort = () => resolve(false);
      });
    // Repeats each size until it fails, then goes on with a quarter of it. Under a quota of
    // 100,000,000 at most six photos of 16,000,000 fit, then come 4,000,000, 1,000,000 and so on
    // down to 15 and 3, after which the size is 0 and the loop ends.
    for (let size = 16_000_000; size >= 1; size = Math.floor(size / 4)) while (await store(size));
    // A connection left open would hold up the deletion in giveSpace.
    database.close();
  });

const giveSpace = (page: Page) =>
  page.evaluate(
    () =>
      new Promise((resolve) => {
        indexedDB.deleteDatabase('photos').onsuccess = resolve;
      }),
  );

test('a full browser shows in each tab what is new, and keeps it once there is room again', async ({
  backEnd,
  context,
  make,
  page,
  signIn,
  writeAs,
}) => {
  test.slow();
  const sites = ['Bridge', 'Mill', 'Harbour'] as const;
  await make(({ makePool, makeUser, makeRoom, makeMessage }) => {
    makePool({ id: 'acme' });
    for (const id of ['ann', 'ben']) makeUser({ id, firstName: id, pools: { acme: 'standard' } });
    for (const title of sites) {
      makeRoom({ id: title, poolId: 'acme', memberIds: ['ann', 'ben'], title });
      // The list of conversations shows a room's last words, so seeing this earlier message proves
      // that the room itself was loaded.
      makeMessage({ roomId: title, text: `Keys of ${title} are in the box` });
      makeMessage({ roomId: title, text: `The crane leaves ${title}` });
    }
  });
  await backEnd.createAccount({ userId: 'ben' });
  const browser = await context.newCDPSession(page);
  await browser.send('Storage.overrideQuotaForOrigin', { origin: backEnd.url, quotaSize: QUOTA });
  const open = (tab: Page, title: string) => tab.getByTestId('ide2e-room-card-title').filter({ hasText: title }).tap();
  const expectMessage = (tab: Page, text: string) => expect(tab.getByText(text, { exact: true })).toBeInViewport();

  await signIn('ann');
  await waitUntilKept(page);
  // A tab of the same context shares the storage and the session, so it needs no sign-in of its
  // own.
  const other = await context.newPage();
  await other.goto('/');
  await expect(other.getByText('Harbour', { exact: true })).toBeVisible();
  await fill(page);

  // None of the two tabs has anything from the other one, in rooms that neither has opened before.
  for (const [tab, title] of [
    [page, 'Bridge'],
    [other, 'Mill'],
  ] as const) {
    await open(tab, title);
    await expectMessage(tab, `Keys of ${title} are in the box`);
    await writeAs('ben', title, `The truck is at the ${title}`);
    await expectMessage(tab, `The truck is at the ${title}`);
  }
  await page.locator('#room-text-message-input').fill('I open the gate');
  await button(page, 'Send').tap();
  // This tab was in Mill. Back in the list, it has to learn of the words sent to Bridge from the
  // first tab.
  await other.goBack();
  await expect(other.getByText('I open the gate')).toBeVisible();

  // A new tab keeps what it hears, beside those that can't.
  await giveSpace(page);
  const later = await context.newPage();
  await later.goto('/');
  await open(later, 'Harbour');
  await expectMessage(later, 'Keys of Harbour are in the box');
  await writeAs('ben', 'Bridge', 'The gate is shut');
  await expectMessage(page, 'The gate is shut');
  await later.goBack();
  await open(later, 'Bridge');
  await expectMessage(later, 'The gate is shut');
  // Without network, the reloaded tab can show the message only from the shared storage, where the
  // later tab has put it.
  await context.setOffline(true);
  await page.reload();
  await expectMessage(page, 'The gate is shut');
});

test('a full browser asks whoever would lose what they wrote to stay', async ({
  backEnd,
  context,
  make,
  page,
  signIn,
}) => {
  await make(({ makePool, makeUser, makeRoom }) => {
    makePool({ id: 'acme' });
    makeUser({ id: 'ann', pools: { acme: 'standard' } });
    makeRoom({ id: 'mill', poolId: 'acme', memberIds: ['ann'], title: 'Mill' });
  });
  const browser = await context.newCDPSession(page);
  await browser.send('Storage.overrideQuotaForOrigin', { origin: backEnd.url, quotaSize: QUOTA });
  await signIn('ann');
  await waitUntilKept(page);
  await page.getByText('Mill', { exact: true }).tap();
  // The room is opened before the space runs out and the network goes, so what is written next can
  // be neither kept nor sent and lives in this page alone.
  await fill(page);
  await context.setOffline(true);
  await page.locator('#room-text-message-input').fill('The gate is shut');
  await button(page, 'Send').tap();
  await expect(page.locator('#message-sending-indicator')).toHaveCount(1);

  // Once a listener is set, Playwright leaves dialogs to it, and one without an answer would block
  // the page. To dismiss the question about leaving is to stay.
  page.on('dialog', (question) => question.dismiss());
  // Starts to wait before closing, so that the question can't be missed. With runBeforeUnload,
  // close doesn't wait for the page to be gone.
  const asked = page.waitForEvent('dialog');
  await page.close({ runBeforeUnload: true });
  await asked;
  await page.goBack();
  await button(page, 'Menu').tap();
  await button(page, 'Disconnect').tap();
  await expect(page.getByText('You have pending messages that will be irreversibly deleted')).toBeVisible();
  await button(page, 'Cancel').tap();

  await context.setOffline(false);
  await button(page, 'Conversations').tap();
  await page.getByText('Mill', { exact: true }).tap();
  await expect(page.getByText('The gate is shut', { exact: true })).toBeVisible();
  await expect(page.locator('#message-sending-indicator')).toHaveCount(0);
  // With the message sent there is nothing to lose. If the page still asked, the listener above
  // would keep it open and this wait would run out.
  const closed = page.waitForEvent('close');
  await page.close({ runBeforeUnload: true });
  await closed;
});
