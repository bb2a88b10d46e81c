import { expect, test } from '../support/gallery';

test('The back button closes the panel on top first', async ({ page, openStory }) => {
  await openStory('layout/panels');
  await page.locator('#page').tap();
  await page.locator('#above').tap();
  const [below, above] = [page.getByText('Page', { exact: true }).last(), page.getByText('Rising').last()];
  await expect(above).toBeInViewport();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('button', { name: 'Save' })).toHaveCount(0);
  await expect(below).toBeInViewport();
  await page.getByRole('button', { name: 'Close' }).tap();
  await expect(page.locator('#above')).toHaveCount(0);
});
