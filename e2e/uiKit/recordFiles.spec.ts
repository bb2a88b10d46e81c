/*
 * Adds, opens and deletes files in one column of a record, and checks how another column sums up
 * its photos. Pictures are answered by a helper before each test.
 */
import { expect, test } from '../support/gallery';
import { button } from '../support/page';
import { answerPictures } from '../support/pictures';

test.beforeEach(({ page }) => answerPictures(page));

test('A file of the phone joins the others, opens, and goes again', async ({ page, openStory }) => {
  await openStory('recordFiles/empty');
  const files = page.getByTestId('editorKey-files');
  // The waiting starts before the taps, since an event that fires earlier would be missed. The
  // popup below is handled alike.
  const picking = page.waitForEvent('filechooser');
  await files.getByRole('button', { name: 'Add' }).tap();
  await button(page, 'Import from device').tap();
  await (await picking).setFiles([
    { name: 'plan of the roof.txt', mimeType: 'text/plain', buffer: Buffer.from('Oak') },
    { name: 'costs.txt', mimeType: 'text/plain', buffer: Buffer.from('12') },
  ]);
  const rows = files.getByRole('button', { name: 'Open document' });
  // The new names keep the original one in front and end with the position in the selection, no0
  // and no1, before the extension.
  await expect(rows).toHaveText([/^.?plan of the roof-.*-no0\.txt/, /^.?costs-.*-no1\.txt/]);
  const opening = page.waitForEvent('popup');
  await rows.first().tap({ position: { x: 60, y: 20 } });
  await expect((await opening).locator('body')).toHaveText('Oak');
  await button(page, 'Delete').first().tap();
  // Deleting the first row leaves the second file in place.
  await expect(rows).toHaveText([/costs/]);
});

test('A column of photos shows four, and how many more there are', async ({ page, openStory }) => {
  await openStory('recordFiles/filled');
  const photos = page.getByTestId('editorKey-photos');
  await expect(photos.getByRole('button', { name: 'Open media' })).toHaveCount(5);
  await expect(photos).toHaveText(/\+3/);
  // Nothing adds photos yet.
  await expect(photos.getByRole('button', { name: 'Add' })).toHaveCount(0);
});
