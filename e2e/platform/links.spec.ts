/*
 * Checks how an address becomes a link for the app, when it starts a page and when a notification
 * is clicked. Clicks are made up inside the service worker, with its openWindow replaced by a
 * recorder. While a page runs, the link reaches it through onUrl; with no page left, the worker
 * asks for a new window, whose address becomes the first link of the page opened there.
 */
import { expect, test } from '../support/screenlessApp';

/** What the test needs of the worker's world, which the compiler takes for a page's. */
type Worker = {
  registration: ServiceWorkerRegistration;
  clients: { openWindow(address: string): Promise<unknown> };
  NotificationEvent: new (
    type: string,
    options: { notification: Notification | undefined },
  ) => Event & { waitUntil(part: Promise<unknown>): void };
};

test('a link starts the app once, and its token does not stay in the address', async ({ page }) => {
  const initialUrl = () => page.evaluate(() => window.platform.links.getInitialUrl());
  await page.goto('/auth?token=T#end');
  expect(await initialUrl()).toBe('app.zelfor.client:///auth?token=T#end');
  // The link is handed over whole, but the address bar is back at the root, so the reload below
  // starts without a link and getInitialUrl gives null.
  expect(new URL(page.url()).pathname + new URL(page.url()).search).toBe('/');
  await page.reload();
  expect(await initialUrl()).toBeNull();
});

test('a click on a notification opens the conversation, whether the app runs or not', async ({ context, page }) => {
  await context.grantPermissions(['notifications']);
  await page.goto('/');
  await page.evaluate(async () => {
    await window.platform.files.writeText(`${window.platform.files.cachesDirectory}a`, '');
    window.platform.links.onUrl((url) => console.log(url));
  });
  // The event comes only for workers that start later, so one that already runs is looked for
  // first.
  const worker = context.serviceWorkers()[0] ?? (await context.waitForEvent('serviceworker'));
  /** Only a person can click on a notification, so the worker is told of a click here; answers what it then opens. */
  const click = () =>
    worker.evaluate(async () => {
      const { registration, clients, NotificationEvent } = globalThis as unknown as Worker;
      await registration.showNotification('Site', { data: { room_id: 'a b', link: 'conversations/a%20b' } });
      const [notification] = await registration.getNotifications();
      const opened: string[] = [];
      // Browsers open a window only after a real click, so the address is written down instead.
      clients.openWindow = async (address) => opened.push(address);
      const event = new NotificationEvent('notificationclick', { notification });
      const work: Promise<unknown>[] = [];
      // Collects what the handler wants to finish, so that the test can wait for it before it
      // reads the opened addresses.
      event.waitUntil = (part) => work.push(part);
      dispatchEvent(event);
      // Without a real click the browser refuses to bring the page to the front.
      await Promise.allSettled(work);
      return opened;
    });

  const reported = page.waitForEvent('console', (message) => message.text().startsWith('app.'));
  // Nothing is opened while the page runs; the link arrives at its onUrl listener and from there
  // in the console.
  expect(await click()).toEqual([]);
  expect((await reported).text()).toBe('app.zelfor.client://conversations/a%20b');

  const { origin } = new URL(page.url());
  await page.close();
  const [address = ''] = await click();
  expect(address).toBe(`${origin}/conversations/a%20b`);
  const opened = await context.newPage();
  // The recorder opened nothing, so the test goes to the address itself. A link taken from an
  // address has three slashes, while the one reported above has two.
  await opened.goto(address);
  expect(await opened.evaluate(() => window.platform.links.getInitialUrl())).toBe(
    'app.zelfor.client:///conversations/a%20b',
  );
});
