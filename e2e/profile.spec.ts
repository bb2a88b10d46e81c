/*
 * Walks through what the menu leads to, as Ann, in a workspace that is made and signed in to
 * before every test. Some tests first lay entries into the app's IndexedDB and reload, so that the
 * app starts with a past. Results are checked on the screen, and in several tests also in the back
 * end's documents, which the tests can write as well as read.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './support/app';
import { button } from './support/page';

async function openFromMenu(page: Page, entry: string): Promise<void> {
  await button(page, 'Menu').tap();
  await button(page, entry).tap();
}

/** Puts entries on the device, by their keys, as an earlier run of the app would have left them. */
const leaveOnDevice = (
  page: Page,
  databaseName: 'zelfor' | 'zelfor-files',
  entries: Readonly<Record<string, string>>,
) =>
  page.evaluate(
    ([name, values]) =>
      new Promise<void>((resolve, reject) => {
        // The store is created just when the database doesn't exist yet, since upgradeneeded fires
        // for a rise in version. Where the app has made it already, the same version 1 opens it as
        // it is. A version below the existing one would be refused.
        const opening = indexedDB.open(name, 1);
        opening.onupgradeneeded = () => opening.result.createObjectStore('entries');
        opening.onsuccess = () => {
          const writing = opening.result.transaction('entries', 'readwrite');
          for (const [key, text] of Object.entries(values)) {
            // Values lie under keys given apart. The database zelfor gets the bare text, while
            // zelfor-files gets an object with the text in a Blob.
            writing.objectStore('entries').put(name === 'zelfor' ? text : { content: new Blob([text]) }, key);
          }
          // Resolving at oncomplete rather than after put means the entries are there when the
          // caller reloads. The close below waits for the open transaction, and without it a later
          // upgrade or deletion of the database could be blocked.
          writing.oncomplete = () => resolve();
          writing.onabort = reject;
          opening.result.close();
        };
      }),
    [databaseName, entries] as const,
  );

/** A message of Ann's that has yet to leave, or that the back end has refused. */
async function leaveMessage(page: Page, { hasError }: { hasError: boolean }): Promise<void> {
  const text = [{ type: 'text', content: 'Hello' }];
  const queue = [{ type: 'text', text, senderId: 'ann', roomId: 'site', optimisticId: 'm', writtenAt: 1, hasError }];
  // The text is wrapped several times: the queue is a string within the entry, the entry is turned
  // into a string, and that string once more into a quoted one. Reading it back takes a parse for
  // each layer, the queue's own last.
  const entry = { queue: JSON.stringify(queue), _persist: JSON.stringify({ version: 2, rehydrated: true }) };
  await leaveOnDevice(page, 'zelfor', { 'persist:offlineMessage': JSON.stringify(JSON.stringify(entry)) });
  await page.reload();
}

test.beforeEach(async ({ make, signIn }) => {
  await make(({ makePool, makeUser, makeRoom, makeMessage }) => {
    makePool({ id: 'acme', name: 'Acme Builders' });
    makeUser({ id: 'ann', firstName: 'Ann', lastName: 'Olsen', pools: { acme: 'standard' }, debug: true });
    makeUser({ id: 'bob', pools: { acme: 'owner' } });
    makeRoom({ id: 'site', poolId: 'acme', memberIds: ['bob', 'ann'] });
    makeMessage({ id: 'crane', roomId: 'site', senderId: 'ann', text: 'The crane is here' });
  });
  await signIn('ann');
});

test('a choice of notifications is the same everywhere, in the language of the workspace', async ({
  page,
  backEnd,
}) => {
  await openFromMenu(page, 'Notifications');
  const all = page.getByRole('radio', { name: 'All notifications' });
  await expect(all).toBeChecked();
  await page.getByRole('radio', { name: 'Only mentions' }).tap();
  await expect(page.getByText('You updated your notification preferences for all your conversations')).toBeVisible();
  const settings = 'userPoolsProjection/acme@ann';
  expect(await backEnd.read(settings)).toMatchObject({ allowedNotificationSource: 'only_mentions' });

  await backEnd.write(settings, { userId: 'ann', poolId: 'acme', allowedNotificationSource: 'all' });
  await expect(all).toBeChecked();
  await backEnd.write('pools/acme', { ...(await backEnd.read('pools/acme')), language: 'fr-FR' });
  await expect(page.getByRole('radio', { name: 'Toutes les notifications' })).toBeChecked();
});

test('emptying the cache frees the device of what was looked at, and of nothing else', async ({ page }) => {
  const [seen, kept] = ['/device-files/cache/seen.txt', '/device-files/documents/kept.txt'];
  await leaveOnDevice(page, 'zelfor-files', { [seen]: 'seen', [kept]: 'kept' });
  // Just the seen file is listed in the registry, and it alone lies under cache. The kept one
  // stands for what emptying must leave.
  await leaveOnDevice(page, 'zelfor', {
    'StorageTemporaryFileRegistry.GlobalRegistry': '{"StorageTemporaryFileRegistry.File.seen":1}',
    'StorageTemporaryFileRegistry.File.seen': JSON.stringify({ path: seen }),
  });
  await page.reload();
  const isThere = (path: string) => page.evaluate(async (address) => (await fetch(address)).ok, path);
  // Shows that the file was served to begin with, so that its absence later comes from emptying
  // the cache.
  expect(await isThere(seen)).toBe(true);

  await openFromMenu(page, 'My profile');
  await button(page, 'Empty cache').tap();
  await expect(button(page, 'Empty cache')).toBeDisabled();
  // The button also rests while it works.
  await expect.poll(() => isThere(seen)).toBe(false);
  expect(await isThere(kept)).toBe(true);
});

test('the wish to find everything in the gallery outlives the app', async ({ page }) => {
  const gallery = page.getByRole('switch', { name: 'Save in gallery' });
  // The second round begins with what the first one left: it expects the switch on after the
  // reload, then turns it off.
  for (const isWished of [true, false]) {
    await openFromMenu(page, 'My profile');
    await expect(gallery).toBeChecked({ checked: !isWished });
    await page.getByText('Save in gallery').tap();
    await expect(gallery).toBeChecked({ checked: isWished });
    await page.reload();
  }
});

test('a message that still waits at the sign-out leaves after the next sign-in, as was said', async ({
  page,
  backEnd,
}) => {
  // The abort must be in place before leaveMessage reloads the page, or the waiting message could
  // leave at once.
  await page.route('**/app/*-addTextMessage', (route) => route.abort());
  await leaveMessage(page, { hasError: false });
  await openFromMenu(page, 'Disconnect');
  const question = page.getByRole('alertdialog', { name: 'will be sent once you sign in here again' });
  // Cancelling leaves Ann signed in, so the entry can be tapped again and the question returns.
  await question.getByRole('button', { name: 'Cancel' }).tap();
  await button(page, 'Disconnect').tap();
  await question.getByRole('button', { name: 'Logout' }).tap();
  await expect(button(page, 'Start')).toBeVisible();

  await page.unroute('**/app/*-addTextMessage');
  await page.goto(`/auth?token=${await backEnd.customToken('ann')}`);
  const readSent = async () => JSON.stringify(await backEnd.readAll('messages-projection-2n'));
  // The id m is the one given in leaveMessage, so this is the very message that waited, not a new
  // one.
  await expect.poll(readSent).toContain('"optimisticId":"m"');
});

test('a deleted account is gone, and what its owner wrote stays with the others', async ({ page, backEnd }) => {
  await openFromMenu(page, 'My profile');
  const remove = async () => {
    await button(page, 'Delete my account').tap();
    // The back button leaves the alert and all that lies behind it where they are.
    await page.keyboard.press('Escape');
    await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).tap();
  };
  const call = '**/app/*-deleteMe';
  await page.route(call, (route) => route.fulfill({ status: 500, json: { error: { message: 'Not today' } } }));
  await remove();
  await expect(page.getByText('Internal error, please try again later')).toBeVisible();
  await expect(page.getByText('Not today')).toBeVisible();

  // The answer gets lost: the account is gone all the same.
  await page.unroute(call);
  await page.route(call, async (route) => {
    // The request reaches the back end first and is aborted after, so that the account is deleted
    // while the app sees a network failure.
    await route.fetch();
    await route.abort();
  });
  await remove();
  await expect(button(page, 'Start')).toBeVisible();
  await expect(page.getByText('Sorry there is a network problem')).toHaveCount(0);
  expect(await backEnd.read('users/ann')).toBeUndefined();
  expect((await backEnd.read('rooms/site'))?.members).toEqual({ bob: {} });
  expect(await backEnd.read('messages-projection-2n/crane')).toMatchObject({ senderId: 'ann' });
});

test('the rules of the service open within the app', async ({ page }) => {
  // Answers in place of the website with the requested path as a heading, so that the test can
  // tell by /privacy or /en/terms which page the frame has loaded.
  await page.route('https://zelfor.app/**', (route) =>
    route.fulfill({ contentType: 'text/html', body: `<h1>${new URL(route.request().url()).pathname}</h1>` }),
  );
  await openFromMenu(page, 'My profile');
  for (const [link, path] of [
    ['Privacy policy', '/privacy'],
    ['General terms and conditions', '/en/terms'],
  ] as const) {
    await page.getByRole('link', { name: link }).tap();
    await expect(page.frameLocator('iframe').getByRole('heading', { name: path })).toBeVisible();
    await expect(page.getByRole('progressbar')).toBeHidden();
    await button(page, 'Close').last().tap();
    await expect(page.locator('iframe')).toHaveCount(0);
  }
});

test('developers read on the phone what the app has done', async ({ page }) => {
  // The index sets the minutes: Older is from 08:00 UTC and Newer from 08:01 with tries 1. The
  // screen shows the latter as 09:01, an hour ahead of UTC.
  const logs = ['Older', 'Newer'].map((text, index) => ({
    level: 'warn',
    module: 'Queue',
    namespace: ['rooms'],
    values: [text, { tries: index }],
    timestamp: Date.UTC(2026, 2, 2, 8, index),
  }));
  // The logs and their switch are laid down before leaveMessage, whose reload makes the app start
  // with them and the queue.
  await leaveOnDevice(page, 'zelfor', { persistedLogs: JSON.stringify(logs), persistedLogsEnabled: 'true' });
  await leaveMessage(page, { hasError: true });

  await openFromMenu(page, 'Debug');
  await button(page, 'Persisted logger').tap();
  const newer = page.getByText('Newer, {"tries":1}');
  await expect(newer).toBeVisible();
  const yOf = async (text: string) => (await page.getByText(text).boundingBox())?.y ?? 0;
  // The list is drawn anew while it finds its end.
  await expect(async () => expect(await yOf('Older, ')).toBeLessThan(await yOf('Newer, '))).toPass();
  await expect(page.getByText('09:01:00.000]')).toBeVisible();
  await button(page, 'Open menu').last().tap();
  await button(page, 'Clean logs').tap();
  await expect(newer).toBeHidden();

  await page.keyboard.press('Escape');
  await button(page, 'Legacy offline').tap();
  await expect(page.getByText('Message queue: 1 Sending queue: 0 Sending Message[0]: none')).toBeVisible();
});
