import { expect, type Page } from '@playwright/test';

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
export const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });

/** The answer of whoever is signed in, when a link brings somebody else. */
export const giveWay = (page: Page): Promise<void> =>
  page.getByRole('alertdialog').getByRole('button', { name: 'Change account' }).tap();

/** Until then the splash screen covers the app. */
export const waitForStart = (page: Page): Promise<void> => page.locator('#splash').waitFor({ state: 'detached' });

/** After a sign-in link. The splash screen may be gone before, and whoever leaves the page so early stays signed out. */
export async function waitForSignIn(page: Page, userId: string): Promise<void> {
  await waitForStart(page);
  await page.waitForFunction(
    (id) => Object.values(localStorage).some((entry) => entry.includes(`"uid":"${id}"`)),
    userId,
  );
}

/** The app keeps itself for a start without network once it has settled, which takes a while on a busy machine. */
export const waitUntilKept = (page: Page): Promise<void> =>
  expect.poll(() => page.evaluate(async () => (await caches.match('/')) !== undefined), { timeout: 30_000 }).toBe(true);

/** What somebody writes is kept a moment after it is on the screen: on a busy machine, later than a test closes the page. */
export const waitUntilStored = (page: Page, text: string, isStored = true): Promise<void> =>
  expect
    .poll(() =>
      page.evaluate(async (sought) => {
        const outcomeOf = <Result>(request: IDBRequest<Result>) =>
          new Promise<Result>((resolve, reject) => {
            request.onsuccess = () => resolve(request.result);
            request.onerror = () => reject(request.error);
          });
        const database = await outcomeOf(indexedDB.open('zelfor'));
        const entries = await outcomeOf(database.transaction('entries').objectStore('entries').getAll());
        database.close();
        return entries.some((entry) => String(entry).includes(sought));
      }, text),
    )
    .toBe(isStored);

/** Leads the app that is open to a link, as a notification does. Only a person can click on one, so the page is told here. */
export const followLink = (page: Page, link: string) =>
  page.evaluate((link) => {
    const data = { clickedNotification: { link } };
    navigator.serviceWorker.dispatchEvent(new MessageEvent('message', { data }));
  }, link);

export const clickNotification = (page: Page, roomId: string) =>
  followLink(page, `conversations/${encodeURIComponent(roomId)}`);

/** The text that the phone shares next. Nothing opens its own sheet. */
export const catchShared = (page: Page): Promise<string> =>
  page.evaluate(
    () =>
      new Promise<string>((resolve) => {
        const share = async ({ text = '' }: ShareData) => resolve(text);
        Object.assign(navigator, { canShare: () => true, share });
      }),
  );

/** The battery is empty: the page learns nothing of its end. */
export async function kill(page: Page): Promise<void> {
  const hasCrashed = page.waitForEvent('crash');
  const session = await page.context().newCDPSession(page);
  session.send('Page.crash').catch(() => {});
  await hasCrashed;
}

/** Between two taps on the same place that people mean: sooner, the second one belongs to the first. */
export const liftFinger = (page: Page) => page.waitForTimeout(400);
