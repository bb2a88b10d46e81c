/*
 * Files photos from a room into records and folders, and checks which destinations are offered for
 * what has been chosen. Both tests build the same site, let photos arrive in the conversation, and
 * then work as Ann. The kinds of column decide the outcome: a schema with an attachment column can
 * take photos, one with a long text column can't. The number of Delete buttons in the editor
 * stands for the number of files in a record.
 */
import type { Page } from '@playwright/test';
import { column, titleColumn } from '../service/makers';
import type { Make } from '../testing/makeDocuments';
import { expect, test } from './support/app';
import { choose } from './support/messageMenu';
import { button } from './support/page';
import { sendPhotos } from './support/photos';
import { makeSite, openRoom } from './support/site';

const PHOTO_COUNT = 10;
/**
 * Gives "Photo 1" to "Photo 10"; the index starts at 0.
 */
const week = Array.from({ length: PHOTO_COUNT }, (_, index) => `Photo ${index + 1}`);

/** A record takes files, a log takes words, and folders are there for photos. */
const site: Make = (makers) => {
  makeSite(makers);
  const files = column('files', 'Files', { type: 'attachment', mode: 'list' });
  const notes = column('notes', 'Notes', { type: 'longText' });
  makers.makeSchema({ id: 'snags', poolId: 'acme', name: 'Snags', icon: 'flag', elements: [titleColumn(), files] });
  makers.makeSchema({ id: 'logs', poolId: 'acme', name: 'Daily log', icon: 'flag', elements: [titleColumn(), notes] });
  makers.makeDirectory({ id: 'photos', roomId: 'site', name: 'Photos' });
  makers.makeDirectory({ id: 'north', roomId: 'site', name: 'North side', parentDirectoryId: 'photos' });
};

const folder = (page: Page, name: string) => page.getByTestId(`ide2e-ticket-${name}`);
/**
 * Counts files by their Delete buttons. The exact name keeps out longer labels that merely contain
 * the word.
 */
const files = (page: Page) => page.getByTestId('editorKey-files').getByRole('button', { name: 'Delete', exact: true });
const say = (page: Page, content: string) => page.getByText(content, { exact: true });

test('the photos of a week become a record, which lets go of one and takes it back from the gallery', async ({
  backEnd,
  make,
  page,
  signIn,
}) => {
  test.slow();
  await make(site);
  await backEnd.createAccount({ userId: 'ben' });
  await sendPhotos(backEnd, ...week);
  await signIn('ann');
  await openRoom(page);
  await page.getByRole('tab', { name: 'PhotoTab' }).tap();
  // One tap on the month's checkbox chooses all ten photos, as the count in the new record shows.
  await page
    .getByTestId(/^month-/)
    .getByRole('checkbox')
    .tap();
  await button(page, 'More options').tap();
  await button(page, 'Classify').tap();
  await expect(say(page, 'Some destinations are incompatible with the selected messages.')).toBeVisible();
  // Its columns are a title and a long text, so there is nowhere to put a photo.
  await expect(button(page, 'Daily log')).toBeDisabled();
  await button(page, 'Snags').tap();
  await button(page, 'New').tap();
  await expect(files(page)).toHaveCount(PHOTO_COUNT);

  // The newest one, which comes first in the gallery.
  await files(page).last().tap();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).tap();
  await expect(files(page)).toHaveCount(PHOTO_COUNT - 1);

  await page.getByTestId('editorKey-files').getByRole('button', { name: 'Add' }).tap();
  await button(page, 'Classify photo').tap();
  // The gallery starts with the newest photo, the one just removed, so the count goes from 9 back
  // to 10 with no duplicate.
  await button(page, 'Select').first().tap();
  await button(page, 'Add').last().tap();
  await expect(say(page, 'Classify photo')).toHaveCount(0);
  await expect(files(page)).toHaveCount(PHOTO_COUNT);
});

test('a photo is filed from the conversation, once nothing is chosen with it that no place takes', async ({
  backEnd,
  make,
  page,
  signIn,
  writeAs,
}) => {
  test.slow();
  await make(site);
  await backEnd.createAccount({ userId: 'ben' });
  await sendPhotos(backEnd, 'North side');
  await writeAs('ben', 'site', 'Who can come?');
  await signIn('ann');
  await openRoom(page);
  const photo = say(page, 'North side');
  await choose(page, photo, 'Classify');
  // Ben's question was written after the photo, so the last Select belongs to it.
  await button(page, 'Select').last().tap();
  await expect(say(page, '2 selected')).toBeVisible();
  // In the middle of the photo, which must not open.
  await button(page, 'Unselect').first().tap();
  await expect(say(page, '1 selected')).toBeVisible();
  // Takes the photo in again, which makes two chosen messages of different kinds.
  await button(page, 'Select').first().tap();
  await button(page, 'Classify').tap();
  // Photo and question together fit nowhere: Snags has no column for the words, Daily log none for
  // the photo, and the folder doesn't take the text.
  for (const name of ['Snags', 'Daily log']) await expect(button(page, name)).toBeDisabled();
  await expect(folder(page, 'Photos')).toBeDisabled();
  await button(page, 'Close').tap();
  // Drops the question, and with the photo alone the folder can be opened.
  await button(page, 'Unselect').last().tap();
  await button(page, 'Classify').tap();
  await folder(page, 'Photos').tap();
  await folder(page, 'North side').tap();
  await button(page, 'Classify here').tap();
  await expect(say(page, 'Your documents have been classified')).toBeVisible();
  await expect(button(page, 'file-card')).toHaveCount(1);

  await openRoom(page);
  // Being in a folder doesn't keep the same photo from going into a record as well.
  await choose(page, photo, 'Classify');
  await button(page, 'Classify').tap();
  await button(page, 'Snags').tap();
  await button(page, 'New').tap();
  await expect(files(page)).toHaveCount(1);
  await openRoom(page);
  await choose(page, photo, 'Detach from all records');
  // What is left tells that the record was made, and leads there.
  await expect(button(page, 'Open folder')).toHaveCount(1);
  await button(page, 'Open folder').tap();
  await expect(page.getByTestId('editorKey-files')).toBeVisible();
  // The record outlives its file: detaching empties it but doesn't delete it.
  await expect(files(page)).toHaveCount(0);
});
