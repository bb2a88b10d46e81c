/*
 * Walks through a flow of steps and checks that only the current one remains in the page, forwards
 * and backwards.
 */
import { expect, test } from '../support/gallery';

test('A step takes the place of the last one, also when somebody hurries', async ({ page, openStory }) => {
  await openStory('steps/flow');
  await expect(page.getByText('Create your first project')).toBeVisible();
  await page.locator('#next').tap();
  // Tapped without waiting for the second step to settle: the third must still win, and the
  // progress must read 3.
  await page.locator('#next').tap();
  await expect(page.getByText('Take your first pictures')).toBeInViewport({ ratio: 1 });
  await expect(page.getByText('No members in your team yet')).toHaveCount(0);
  await expect(page.getByText('Create your first project')).toHaveCount(0);
  await expect(page.getByRole('progressbar')).toHaveAttribute('aria-valuenow', '3');

  await page.locator('#back').tap();
  await expect(page.getByText('No members in your team yet')).toBeInViewport({ ratio: 1 });
  await expect(page.getByText('Take your first pictures')).toHaveCount(0);
});
