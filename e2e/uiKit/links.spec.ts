/*
 * Holds and then taps a link in one gallery story, to tell apart the showing of its address and
 * the opening of its page.
 */
import { expect, test } from '../support/gallery';

test('A link in a text opens when tapped, and only tells its address when held down', async ({
  page,
  context,
  openStory,
  finger,
}) => {
  // The test answers this address itself, so the opened page needs no network.
  await context.route('https://plans.example/**', (route) => route.fulfill({ body: 'Plan' }));
  await openStory('links/found');
  const link = page.getByRole('link', { name: 'https://plans.example' }).first();
  const box = await link.boundingBox();
  if (!box) throw new Error('No link');
  const point = { x: box.x + 40, y: box.y + 8 };

  await finger.down(point);
  await expect(page.locator('#held')).toHaveText(/^https:\/\/plans\.example\/batiment-b/);
  await finger.up();
  // A page that opened late would still be noticed after this pause.
  await page.waitForTimeout(300);
  expect(context.pages()).toHaveLength(1);

  // The wait begins before the tap, so that the new page isn't missed.
  const opened = context.waitForEvent('page');
  await finger.tap(point);
  expect((await opened).url()).toBe('https://plans.example/batiment-b/niveau-3?version=12');
});
