/*
 * Checks signing in, live documents and notifications, with one or two people using the same
 * browser. Accounts and documents are made through backEnd, while pages sign in and watch through
 * window.platform. follow keeps the newest state in window.shown and gives back a reader, which
 * the tests poll after each change of person, network or tab. Tabs of one context share what the
 * browser keeps, so a change of user in one has to reach the other.
 */
import type { Page } from '@playwright/test';
import { waitUntilKept } from '../support/page';
import { expect, test } from '../support/screenlessApp';

const signIn = (page: Page, token: string) =>
  page.evaluate((text) => window.platform.identity.signInWithCustomToken(text), token);

/** Follows a document and gives back its newest name, with a mark while it comes from the device. */
async function follow(page: Page, path: string) {
  // There is one slot for each page: a second follow writes to the same one, and a reload empties
  // it. A document that doesn't exist shows as 'undefined', and a failed watch shows its message.
  await page.evaluate((watched) => {
    const next = (snapshot: { data(): Record<string, unknown> | undefined; metadata: { fromCache: boolean } }) => {
      const mark = snapshot.metadata.fromCache ? ' (kept)' : '';
      Object.assign(window, { shown: `${snapshot.data()?.username}${mark}` });
    };
    const error = ({ message }: Error) => Object.assign(window, { shown: message });
    // Without the metadata changes, a snapshot that differs only in no longer coming from the
    // device would not be reported, and the mark would stay.
    window.platform.documentDatabase.watchDocument(watched, { next, error, includeMetadataChanges: true });
  }, path);
  return () => page.evaluate(() => (window as { shown?: string }).shown);
}

test('documents are live, outlive a start without network, and are gone for the next user', async ({
  context,
  page,
  backEnd,
  network,
}) => {
  const ana = await backEnd.createAccount({ email: 'ana@example.com' });
  const bo = await backEnd.createAccount({ email: 'bo@example.com' });
  const path = `users/${ana.userId}`;
  await backEnd.write(path, { username: 'Ana', inPools: {} });
  await backEnd.write(`users/${bo.userId}`, { username: 'Bo', inPools: {} });

  await page.goto('/');
  await signIn(page, await backEnd.customToken(ana.userId));
  const shown = await follow(page, path);
  await expect.poll(shown).toBe('Ana');
  await backEnd.write(path, { username: 'Ana B.', inPools: {} });
  await expect.poll(shown).toBe('Ana B.');

  // The document has to be on the device before the network goes, or the reload would find nothing
  // to show.
  await waitUntilKept(page);
  network.cut();
  await page.reload();
  // The reload ended the first watch, so the document is followed anew, while nobody signs in
  // again: the device still knows the person.
  const shownAgain = await follow(page, path);
  await expect.poll(shownAgain).toBe('Ana B. (kept)');
  // The back end changes the name while the page is cut off, so the page can learn of it only
  // after the return.
  await backEnd.write(path, { username: 'Ana C.', inPools: {} });
  network.restore();
  await expect.poll(shownAgain).toBe('Ana C.');

  const otherTab = await context.newPage();
  await otherTab.goto('/');
  await expect.poll(await follow(otherTab, path)).toBe('Ana C.');

  await page.evaluate(() => window.platform.identity.signOut());
  await signIn(page, await backEnd.customToken(bo.userId));
  // Reading from the cache alone asks what is left on the device. A failure is turned into text,
  // and that text is the expected outcome here.
  const found = await page.evaluate(
    (kept) => window.platform.documentDatabase.readDocument(kept, 'cache').then((snapshot) => snapshot.data(), String),
    path,
  );
  expect(found).toMatch(/Failed to get document from cache/);
  // Signing out must not push an error or an empty document to the earlier watch. This is read
  // before the next follow, which would overwrite it.
  expect(await shownAgain()).toBe('Ana C.');
  // The change of user happened in one tab only, yet both have to arrive at the new person and be
  // able to read their document.
  for (const tab of [page, otherTab]) {
    await expect
      .poll(() => tab.evaluate(() => window.platform.identity.currentIdentity()?.email))
      .toBe('bo@example.com');
    await expect.poll(await follow(tab, `users/${bo.userId}`)).toBe('Bo');
  }
});

/** What other tabs write reaches this one late, and it comes last to whatever one tab does at a time. */
async function slowDown(tab: Page) {
  await tab.evaluate((ownerKey) => {
    // The real method is kept, because reads of other keys still go to it, with the storage they
    // were called on.
    const read = Storage.prototype.getItem;
    Storage.prototype.getItem = function (key) {
      return key === ownerKey ? '' : read.call(this, key);
    };
    // Bound to its owner, as the browser refuses to run this method detached from it.
    const request = navigator.locks.request.bind(navigator.locks) as (...given: unknown[]) => Promise<unknown>;
    let goOn = () => {};
    // The function given to a promise runs at once, so goOn already is the resolver when it is put
    // on window below.
    const isDue = new Promise<void>((resolve) => {
      goOn = resolve;
    });
    // Each request for a lock waits until goOn is called and then goes on with what it was given.
    // The changed getItem is not undone by that and lasts until the page is loaded again.
    Object.assign(navigator.locks, { request: (...given: unknown[]) => isDue.then(() => request(...given)) });
    Object.assign(window, { goOn });
  }, 'zelfor-documents-owner');
  return () => tab.evaluate(() => (window as unknown as { goOn(): void }).goOn());
}

test('the next user finds their documents in every tab, also in one that is slow to follow', async ({
  context,
  page,
  backEnd,
}) => {
  const ana = await backEnd.createAccount({ email: 'ana@example.com' });
  const bo = await backEnd.createAccount({ email: 'bo@example.com' });
  // Both documents start with the same name, so 'New' alone doesn't tell whose is shown.
  for (const { userId } of [ana, bo]) await backEnd.write(`users/${userId}`, { username: 'New', inPools: {} });
  await page.goto('/');
  await signIn(page, await backEnd.customToken(ana.userId));
  const slowTab = await context.newPage();
  await slowTab.goto('/');
  for (const tab of [page, slowTab]) await expect.poll(await follow(tab, `users/${ana.userId}`)).toBe('New');

  // The tab is slowed only after it has shown the first person's document, so it is in full use
  // when the user changes.
  const goOn = await slowDown(slowTab);
  await page.evaluate(() => window.platform.identity.signOut());
  await signIn(page, await backEnd.customToken(bo.userId));
  const shown = await follow(page, `users/${bo.userId}`);
  await expect.poll(shown).toBe('New');
  // The slow tab is let go only when the other one already shows the next user's document.
  await goOn();
  const shownLate = await follow(slowTab, `users/${bo.userId}`);
  await expect.poll(shownLate).toBe('New');
  // Only the next user's document gets this name, so seeing it in both tabs proves that each one
  // follows the right document, and live.
  await backEnd.write(`users/${bo.userId}`, { username: 'Bo', inPools: {} });
  for (const read of [shown, shownLate]) await expect.poll(read).toBe('Bo');
});

test('people sign in with a code or on the page of their company', async ({ context, page, backEnd, network }) => {
  await page.goto('/');
  // The confirmation has a method, which can't leave the page, so it waits on window for the calls
  // below.
  const sending = page.evaluate(async () => {
    const confirmation = await window.platform.identity.sendPhoneCode('+33612345678');
    Object.assign(window, { confirmation });
  });
  await sending;
  const [message] = await backEnd.sent('sms');
  const code = /\d{6}/.exec(message?.text ?? '')?.[0] ?? '';
  const confirm = (typed: string) =>
    page.evaluate(async (text) => {
      const { confirmation } = window as unknown as { confirmation: { confirm(code: string): Promise<unknown> } };
      return confirmation.confirm(text).catch((error: { code: string }) => error.code);
    }, typed);
  // The wrong code must differ from the sent one, even if that happens to be 000000. It is tried
  // first, so the same confirmation has to accept the right code after a failure.
  expect(await confirm(code === '000000' ? '000001' : '000000')).toBe('invalid-code');
  expect(await confirm(code)).toMatchObject({ phoneNumber: '+33612345678', providerIds: ['phone'] });

  // Both sides have to run together: signing in ends only after the form in the popup is sent, and
  // the wait for the popup must begin before it opens.
  const [popup, person] = await Promise.all([
    context.waitForEvent('page').then(async (opened) => {
      await opened.getByLabel('E-mail address').fill('ana@acme.example');
      await opened.getByRole('button', { name: 'Continue' }).click();
      return opened;
    }),
    page.evaluate(() => window.platform.identity.signInWithOpenIdConnect('oidc.acme')),
  ]);
  expect(person).toMatchObject({ email: 'ana@acme.example', providerIds: ['oidc.acme'] });
  expect(popup.isClosed()).toBe(true);

  network.cut();
  // A forced renewal can't be answered with a token that is already there, so it needs the network
  // and fails with a code.
  const renew = () => window.platform.identity.getToken({ forceRenewal: true }).catch(({ code }) => code);
  expect(await page.evaluate(renew)).toBe('network');
});

test('a notification shows itself unless the app says that its reader has the room open', async ({ context, page }) => {
  await context.grantPermissions(['notifications']);
  const lines = ['quiet', 'news'].map((id) =>
    JSON.stringify({ id, title: 'Ana', text: 'Hello', data: { room_id: id } }),
  );
  // The two messages come as one line of JSON each, with empty lines before and after that must do
  // no harm.
  await page.route('**/outside/push', (route) => route.fulfill({ body: `\n${lines.join('\n')}\n` }));
  await page.goto('/');
  await page.evaluate(async () => {
    const { identity, push } = window.platform;
    // The listener is set before login, so that it can decide about the very first message.
    push.onForegroundNotification((payload, show, cancel) => (payload?.room_id === 'quiet' ? cancel() : show()));
    const { uid } = await identity.createAccountWithEmail('ana@example.com', 'secret1');
    await push.initialise('');
    await push.login(uid);
  });
  const shown = () =>
    page.evaluate(async () => {
      const { getNotifications } = await navigator.serviceWorker.ready;
      // Taken off its registration, the method has to be given it back as this, or the browser
      // refuses the call.
      const notifications = await getNotifications.call(await navigator.serviceWorker.ready);
      return notifications.map(({ title, tag }) => [title, tag]);
    });
  // The quiet message came first, so it would be expected here as well by the time the second one
  // is shown.
  await expect.poll(shown).toEqual([['Ana', 'news']]);
  await page.evaluate(() => window.platform.push.clearNotifications());
  // Read once without polling: when clearNotifications has ended, the notifications must already
  // be gone.
  expect(await shown()).toEqual([]);
});
