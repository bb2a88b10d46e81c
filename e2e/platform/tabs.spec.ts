/*
 * Drives tabs of one browser context against window.platform.tabs: turns at a piece of work,
 * claims on a name, and word of another tab's end. What goes on within a tab is read from outside,
 * through its title or through what evaluate gives back. The tabs must share a context, since
 * separate ones share no storage or locks.
 */
import type { Page } from '@playwright/test';
import { kill } from '../support/page';
import { expect, test } from '../support/screenlessApp';

/** Begins with work that never ends. */
const takeTurn = (tab: Page) =>
  tab.evaluate(() => {
    const work = () => {
      document.title = 'At work';
      return new Promise(() => {});
    };
    // Nothing is returned here, as evaluate waits for a promise it is given and this one would
    // stay open.
    void window.platform.tabs.takeTurn('any', work);
  });

test('a tab keeps its turn however long it works, but not when it stands still', async ({ context, page }) => {
  await page.goto('/');
  await takeTurn(page);
  await expect(page).toHaveTitle('At work');
  const other = await context.newPage();
  await other.goto('/');
  // Intervals of the second tab run three times as often, 3000 ms becoming 1000. This must come
  // before its call to takeTurn, or an interval set there would keep its length.
  await other.evaluate(() => {
    const { setInterval } = window;
    Object.assign(window, { setInterval: (act: () => void, pause: number) => setInterval(act, pause / 3) });
  });
  await takeTurn(other);
  // Longer than anybody waits for a tab that says nothing.
  await page.waitForTimeout(6_000);
  await expect(other).not.toHaveTitle('At work');

  const debuggerOfPage = await context.newCDPSession(page);
  await debuggerOfPage.send('Debugger.enable');
  // A paused debugger halts the tab's script and timers while the tab itself stays open.
  await debuggerOfPage.send('Debugger.pause');
  await expect(other).toHaveTitle('At work');
});

test('what one tab has claimed, however often, no other one gets until it is released', async ({ context, page }) => {
  const other = await context.newPage();
  for (const tab of [page, other]) await tab.goto('/');
  const claimTwice = (tab: Page) =>
    tab.evaluate(() => Promise.all([1, 2].map(() => window.platform.tabs.claim('any'))));
  expect(await claimTwice(page)).toEqual([true, true]);
  expect(await claimTwice(other)).toEqual([false, false]);
  // One release undoes both claims.
  await page.evaluate(() => window.platform.tabs.release('any'));
  await expect.poll(() => claimTwice(other)).toEqual([true, true]);
});

test('each tab hears when another one has ended, opened before it or after it, closed or killed', async ({
  context,
}) => {
  const open = async () => {
    const tab = await context.newPage();
    await tab.goto('/');
    await tab.evaluate(() => {
      document.title = '';
      window.platform.tabs.onOtherEnded(() => {
        document.title += '|';
      });
    });
    return tab;
  };
  const [first, second, third] = [await open(), await open(), await open()];
  await kill(first);
  for (const tab of [second, third]) await expect(tab).toHaveTitle('|');
  await third.close();
  await expect(second).toHaveTitle('||');
});
