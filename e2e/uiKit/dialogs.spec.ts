/*
 * Opens dialogs of one gallery story and closes them in different ways, while the story logs what
 * it was told. The log is read once at the end, so it covers the whole sequence.
 */
import { expect, test } from '../support/gallery';

test('A dialog leaves by its answers, a tap beside it and the back button, not by a tap on it', async ({
  page,
  openStory,
  finger,
}) => {
  await openStory('dialogs/erase');
  const dialog = page.getByRole('dialog');
  const open = async () => {
    await page.locator('#open').tap();
    await dialog.waitFor();
  };

  await open();
  // If this tap closed the dialog, there would be no "Cancel" for the next line to press.
  await page.getByRole('heading').tap();
  await page.getByRole('button', { name: 'Cancel' }).tap();
  await expect(dialog).toHaveCount(0);

  await open();
  // A hasty finger taps twice.
  await finger.tap({ x: 195, y: 700 });
  await finger.tap({ x: 195, y: 700 });
  await expect(dialog).toHaveCount(0);

  await open();
  await page.keyboard.press('Escape');
  await expect(dialog).toHaveCount(0);
  // No dialog is open any more, so this press goes to the page beneath.
  await page.keyboard.press('Escape');

  await open();
  await page.locator('#ide2e-dialog-button-0').tap();
  await expect(dialog).toHaveCount(0);
  // The text is compared as a whole, so a second report from the hasty double tap would fail here.
  await expect(page.locator('#log')).toHaveText('closed closed back erased');
});

test('A dialog too long for the screen scrolls, its buttons included', async ({ page, openStory, finger }) => {
  await openStory('dialogs/erase');
  await page.locator('#open-long').tap();
  const box = await page.getByRole('dialog').boundingBox();
  expect(box?.height).toBeLessThan(844);
  // Each drag moves the finger up by 600 pixels, to bring up the buttons that scroll with the
  // text.
  await finger.drag({ x: 195, y: 700 }, { x: 195, y: 100 });
  await finger.drag({ x: 195, y: 700 }, { x: 195, y: 100 });
  await page.getByRole('button', { name: 'Validate' }).tap();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});
