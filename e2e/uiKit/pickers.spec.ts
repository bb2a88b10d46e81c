/*
 * Goes through three kinds of pickers on one story page. The colour and the latest other choice
 * share one text, so each later check also shows that the colour has been kept.
 */
import { expect, test } from '../support/gallery';

test('Colours, sources of files and other things are chosen', async ({ page, openStory }) => {
  await openStory('pickers/pickers');
  const choice = page.locator('#choice');
  const colors = page.getByRole('radio');
  // Counted before the tap, because the remaining colours unfold in place and bring the number to
  // 11.
  const shownAtFirst = await colors.count();
  await page.getByRole('button', { name: 'More options' }).tap();
  expect(shownAtFirst).toBeLessThan(11);
  await expect(colors).toHaveCount(11);
  await colors.last().tap();
  await expect(choice).toHaveText('#292929 ');

  await page.locator('#several').tap();
  await page.getByRole('button', { name: 'Open File Picker' }).tap();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(choice).toHaveText('#292929 file');
  await page.locator('#several').tap();
  await page.getByRole('button', { name: 'Choose from Gallery' }).tap();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.locator('#single').tap();
  // No dialog is touched between this tap and the answer: the single source is taken directly.
  await expect(choice).toHaveText('#292929 camera');

  await page.locator('#items').tap();
  await page.getByText('🚧').tap();
  await expect(choice).toHaveText('#292929 🚧');
  await expect(page.getByRole('dialog')).toHaveCount(0);
});
