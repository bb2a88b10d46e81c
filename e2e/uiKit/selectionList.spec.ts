/*
 * Searches, ticks and scrolls selection lists, from a handful of rows up to ten thousand. The
 * chosen rows are read as a text of keys, which also names those that the filter hides. The last
 * test measures frames inside the page while a scroll gesture runs from outside.
 */
import { expect, test } from '../support/gallery';

test('A selection list filters, chooses and remembers what is out of sight', async ({ page, openStory }) => {
  await openStory('selectionList/detailed');
  const selected = page.locator('#selected');
  await page.getByRole('textbox', { name: 'Search' }).fill('E');
  // The search ignores case and accents: "E" finds É, ë and the plain e of Jean and Käte.
  await expect(page.getByRole('checkbox')).toHaveText([/^Select all/, /Éva/, /Jean/, /Zoë/, /Käte/]);
  await page.getByRole('checkbox', { name: 'Jean' }).tap();
  // Row 3 was chosen before and is filtered out, yet it stays in the selection.
  await expect(selected).toHaveText('3 1');
  const all = page.getByRole('checkbox', { name: 'Select all' });
  await expect(all).toHaveAttribute('aria-checked', 'mixed');
  // From the mixed state, the first tap clears the rows in sight and the second chooses all four.
  // Row 3 is untouched by both.
  await all.tap();
  await expect(selected).toHaveText('3');
  await all.tap();
  await expect(selected).toHaveText('3 0 1 4 5');
  await page.getByRole('textbox', { name: 'Search' }).fill('x');
  await expect(page.getByRole('checkbox')).toHaveCount(0);
});

test('A drag ends the search for a row, and nothing that the list does by itself', async ({
  page,
  openStory,
  finger,
}) => {
  await openStory('selectionList/long');
  await finger.drag({ x: 195, y: 700 }, { x: 195, y: 100 });
  const search = page.getByRole('textbox', { name: 'Search' });
  // While the list still rolls, a tap only stops it.
  await expect(async () => {
    await search.tap();
    // The short timeout lets the block start over soon with another tap.
    await expect(search).toBeFocused({ timeout: 500 });
  }).toPass();
  await page.keyboard.type('9');
  // What is found shows from its beginning, however far down somebody was.
  await expect(page.getByRole('checkbox', { name: /^Select 9 / })).toBeInViewport();
  await page.keyboard.type('999');
  // The text is now 9999. The list shrinks to almost nothing by itself, and that must not take the
  // focus away as a drag does.
  await expect(page.getByRole('checkbox')).toHaveCount(2);
  await expect(search).toBeFocused();
  await search.fill('');
  await finger.drag({ x: 195, y: 700 }, { x: 195, y: 500 });
  await expect(search).not.toBeFocused();
});

test('Ten thousand rows are there at once, scroll smoothly and show none of them late', {
  tag: '@alone',
}, async ({ page, openStory }) => {
  await openStory('selectionList/long');
  await expect(page.getByRole('checkbox', { name: 'Select 0 ' })).toBeVisible();
  const session = await page.context().newCDPSession(page);
  // It is not awaited here, so that the frames are sampled during the scroll. 12,000 pixels at
  // 5000 a second last 2.4 seconds, and 120 frames at 60 Hertz take about 2.
  const isScrolled = session.send('Input.synthesizeScrollGesture', {
    x: 195,
    y: 600,
    yDistance: -12_000,
    speed: 5000,
    gestureSourceType: 'mouse',
  });
  const { late, frames } = await page.evaluate(async () => {
    const times: number[] = [];
    let blank = 0;
    while (times.length < 120) {
      times.push(await new Promise(requestAnimationFrame));
      // A frame counts as blank when no row lies under the middle of the screen.
      if (!document.elementFromPoint(195, 420)?.closest('[role=checkbox]')) blank += 1;
    }
    // At 60 Hertz a frame lasts 16.7 milliseconds, so a gap above 17 means a late one. The first
    // has no predecessor and is left out.
    const long = times.filter((time, index) => index > 0 && time - (times[index - 1] ?? time) > 17).length;
    return { late: blank, frames: { total: times.length, long } };
  });
  await isScrolled;
  expect(late).toBe(0);
  // The bench counts them more strictly, on a quiet machine.
  expect(frames.long / frames.total).toBeLessThan(0.25);
  // Rows that are far out of sight are removed from the page, not just hidden.
  await expect(page.getByRole('checkbox', { name: 'Select 0 ' })).toHaveCount(0);
});
