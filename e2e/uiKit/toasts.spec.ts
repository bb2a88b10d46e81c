/*
 * Follows toasts through one story, comparing the visible toast with the state that the page shows
 * in #alert. Each part relies on the previous toast having gone.
 */
import { expect, test } from '../support/gallery';

test('A toast gives way to the next, and leaves when tapped, swiped up or read', async ({
  page,
  openStory,
  finger,
}) => {
  await openStory('toasts/all');
  const toast = page.getByRole('alert');
  const alert = page.locator('#alert');

  await page.locator('#success').tap();
  await expect(toast).toContainText('Confirmation');
  await page.locator('#error').tap();
  // A list of one pattern also demands exactly one toast, so the confirmation must have left.
  await expect(toast).toHaveText([/An error/]);
  await expect(alert).toHaveText('error');

  await toast.tap();
  await expect(toast).toHaveCount(0);
  await expect(alert).toHaveText('none');

  // The very same one again, now that the last has gone.
  await page.locator('#error').tap();
  await page.waitForTimeout(300);
  // Downwards is not the way out: after 20 px the error must still stand, while the upward swipe
  // below removes it.
  await finger.drag({ x: 195, y: 40 }, { x: 195, y: 60 });
  await expect(alert).toHaveText('error');
  await finger.drag({ x: 195, y: 50 }, { x: 195, y: 5 });
  await expect(toast).toHaveCount(0);
  await expect(alert).toHaveText('none');

  // What nobody saw is still there when they are back, and an error isn't pushed away.
  await page.locator('#away').tap();
  await page.locator('#error').tap();
  await page.locator('#warn').tap();
  await page.waitForTimeout(8000);
  await expect(toast).toHaveText([/An error/]);
  await page.locator('#back').tap();
  await expect(toast).not.toHaveText([/An error/], { timeout: 9000 });
  // The warning had been waiting behind the error, and gets its own turn before it leaves too.
  await expect(toast).toHaveCount(1);
  await expect(toast).toHaveCount(0);
  await expect(alert).toHaveText('none');
});
