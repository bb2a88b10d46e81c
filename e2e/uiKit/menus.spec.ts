/*
 * Plays touch gestures on two story pages of menus and reads the effect from texts such as #log
 * and #choice. A dialog count of zero is the sign that a menu has closed. The tests of the free
 * sheet also tell a closing that acts from one that leaves the log empty.
 */
import { expect, test } from '../support/gallery';

test.describe('A free action sheet', () => {
  test('acts and closes, unfolds its further options in place', async ({ page, openStory }) => {
    await openStory('menus/legacy');
    const sheet = page.getByRole('dialog');
    await page.getByTestId('field').tap();
    await page.locator('#open').tap();
    // Opening the sheet takes the focus from the field that was tapped just before.
    await expect(page.getByTestId('field')).not.toBeFocused();
    await page.getByRole('button', { name: 'More options' }).tap();
    await page.getByRole('button', { name: 'Share geolocation' }).tap();
    await expect(sheet).toHaveCount(0);
    await expect(page.locator('#log')).toHaveText('located');
  });

  test('leaves by a swipe down, a tap outside and the back button', async ({ page, openStory, finger }) => {
    await openStory('menus/legacy');
    const sheet = page.getByRole('dialog');
    const open = async () => {
      await page.locator('#open').tap();
      // The top is measured right after the first opening. Read while the sheet still moves, it
      // would not match the resting place that the short drag must return to.
      await page.waitForTimeout(400);
    };
    await open();
    const top = (await sheet.boundingBox())?.y ?? 0;
    // Forty pixels are too short a way to close the sheet, so it returns to exactly the same top.
    await finger.drag({ x: 195, y: top + 20 }, { x: 195, y: top + 60 });
    await expect.poll(async () => (await sheet.boundingBox())?.y).toBe(top);
    await finger.drag({ x: 195, y: top + 20 }, { x: 195, y: 830 });
    await expect(sheet).toHaveCount(0);

    await open();
    await finger.tap({ x: 195, y: 100 });
    await expect(sheet).toHaveCount(0);

    await open();
    await page.keyboard.press('Escape');
    await expect(sheet).toHaveCount(0);
    // The first Escape is used up by the sheet. Only the second, with nothing open, reaches the
    // screen and logs "back".
    await expect(page.locator('#log')).toHaveText('');
    await page.keyboard.press('Escape');
    await expect(page.locator('#log')).toHaveText('back');
  });
});

test('The shared menu follows who opened it last', async ({ page, openStory }) => {
  await openStory('menus/context');
  await page.locator('#first').tap();
  const download = page.getByRole('button', { name: 'Download' });
  await expect(download).toBeEnabled();
  // The screen has started a download meanwhile.
  await expect(download).toBeDisabled();
  await page.getByRole('button', { name: 'Rename' }).tap();
  await expect(page.locator('#choice')).toHaveText('renamed');
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await page.locator('#first').tap();
  await page.keyboard.press('Escape');
  await page.locator('#second').tap();
  // The count below passes as soon as it is right once, so the wait gives a late change from the
  // first opener time to show.
  await page.waitForTimeout(900);
  await expect(page.getByRole('dialog').getByRole('button')).toHaveCount(1);
  await expect(page.getByRole('button', { name: 'Share' })).toBeVisible();
});
