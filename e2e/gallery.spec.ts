/*
 * Goes through the photos and documents of a room: selecting by month, downloading, looking at
 * photos one by one, searching by name and being offered the gallery while scrolling. Messages are
 * made or sent through the back end, and the page is then used by tap and drag as on a phone.
 * PHOTO_COUNT and captions are shared, so the expected counts follow from the photos sent.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { unzipSync } from 'fflate';
import { callAs } from '../testing/caller';
import { expect, test } from './support/app';
import { Finger } from './support/finger';
import { button, waitUntilKept } from './support/page';
import { sendPhotos } from './support/photos';
import { makeReadSite, makeSite, message, openRoom } from './support/site';

const PHOTO_COUNT = 10;

/**
 * Gives 'Photo 1' to 'Photo 10'. The last one sent is the newest, so the gallery begins with
 * 'Photo 10'.
 */
const captions = Array.from({ length: PHOTO_COUNT }, (_, index) => `Photo ${index + 1}`);

const openGallery = (page: Page) => page.getByRole('tab', { name: 'PhotoTab' }).tap();
/**
 * Matches the start of the test id only, so the tests don't depend on the month they run in.
 */
const month = (page: Page) => page.getByTestId(/^month-/).getByRole('checkbox');

test('the photos of a month are selected at once, and come as one archive', async ({ backEnd, make, page, signIn }) => {
  await make(makeSite);
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  await openRoom(page);
  await openGallery(page);
  await expect(page.getByText('Take your first pictures')).toBeVisible();
  // Sent while the empty gallery is open, so the photos have to appear there without a reload.
  await sendPhotos(backEnd, ...captions);
  await expect(button(page, 'Open media')).toHaveCount(PHOTO_COUNT);
  await month(page).tap();
  await expect(page.getByText(`${PHOTO_COUNT} selected photos`)).toBeVisible();
  // Takes one photo out again, which leaves the month neither checked nor unchecked. The next tap
  // on the month must select all of them and not clear the rest, or the archive wouldn't hold ten.
  await button(page, 'Select').first().tap();
  await expect(month(page)).toHaveAttribute('aria-checked', 'mixed');
  await month(page).tap();

  await page.getByText('More options').tap();
  // Starts waiting before the tap, or a quick download could be missed.
  const downloading = page.waitForEvent('download', { timeout: 8000 });
  await button(page, 'Download').tap();
  const archive = await (await downloading).path();
  // unzipSync returns an object with file names as keys, so two photos of the same name would
  // count as one. Ten keys mean ten different names.
  expect(Object.keys(unzipSync(await readFile(archive)))).toHaveLength(PHOTO_COUNT);
  await expect(page.getByText('selected photos')).toHaveCount(0);
  await expect(button(page, 'Download')).toHaveCount(0);
});

test('without network, a room that was never opened does not pass for an empty one', async ({
  context,
  make,
  page,
  signIn,
}) => {
  await make(makeSite);
  await signIn('ann');
  await waitUntilKept(page);
  await context.setOffline(true);
  await openRoom(page);
  await page.getByRole('tab', { name: 'ConversationFolder' }).tap();
  const documents = button(page, 'All documents');
  await expect(documents).toBeVisible();
  // The check that follows would pass at once, so this gives a wrong 0 the time to show up. The 0
  // may come only when the network is back.
  await page.waitForTimeout(500);
  await expect(documents).not.toContainText('0');
  await context.setOffline(false);
  await expect(documents).toContainText('0');
});

test('photos of the gallery are looked at one by one, until their sender takes them back', async ({
  backEnd,
  make,
  page,
  signIn,
}) => {
  await make(makeSite);
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  await sendPhotos(backEnd, ...captions);
  await openRoom(page);
  await openGallery(page);
  await button(page, 'Open media').first().tap();
  const carousel = page.getByRole('dialog').filter({ has: button(page, 'Share') });
  await expect(carousel).toContainText('Photo 10');
  const finger = await Finger.of(page);
  // A drag to the left leads to the next photo, which is an older one: from 10 to 9.
  await finger.drag({ x: 340, y: 300 }, { x: 60, y: 300 });
  await expect(carousel).toContainText('Photo 9');
  // The back end removes by message id, which the test doesn't know. It finds it through the
  // optimisticId, which equals the caption here.
  const messages = (await backEnd.readAll('messages-projection-2n')) as { id: string; optimisticId: string }[];
  await callAs(backEnd, 'ben', 'removeMessage', {
    messageId: messages.find((one) => one.optimisticId === 'Photo 9')?.id,
  });
  // The photo in view has just been removed, so the carousel has to move on to the next older one
  // by itself.
  await expect(carousel).toContainText('Photo 8');
  await button(page, 'close').tap();
  await expect(carousel).toHaveCount(0);
  await expect(button(page, 'Open media')).toHaveCount(PHOTO_COUNT - 1);
});

test('documents are found by name, and back lets go of those that are selected before it leaves', async ({
  make,
  page,
  signIn,
}) => {
  await make((makers) => {
    makeSite(makers);
    const names = ['Étage 1.pdf', 'Étage 2.pdf', 'Crane.pdf'];
    const original = { downloadUrl: 'http://127.0.0.1/plan' };
    makers.makeMessages(
      'site',
      names.map((filename) => ({ type: 'document', attachment: { original: { ...original, filename } } })),
    );
  });
  await signIn('ann');
  await openRoom(page);
  await page.getByRole('tab', { name: 'ConversationFolder' }).tap();
  await page.getByText('All documents').tap();
  await expect(button(page, 'file-card')).toHaveCount(3);
  // 'etage' finds both 'Étage' files despite accent and capital, and leaves out the crane. The
  // month then selects just the 2 files found, not all 3.
  await page.getByPlaceholder('Search').last().fill('etage');
  await expect(button(page, 'file-card')).toHaveCount(2);
  await month(page).tap();
  await expect(page.getByText('2 documents selected')).toBeVisible();
  // The first back only drops the selection and stays with the documents. The second one leaves
  // them.
  await page.goBack();
  await expect(page.getByText('Documents - All')).toBeVisible();
  await page.goBack();
  await expect(page.getByText('All documents')).toBeVisible();
});

test('whoever scrolls far back in a hurry is led to the photos, once', async ({ finger, make, page, signIn }) => {
  await make(makeReadSite(800));
  await signIn('ann');
  await openRoom(page);
  await expect(message(page, 799)).toBeVisible();
  const card = page.getByText('Looking for a photo');
  await expect(async () => {
    // Dragging down moves back in time. There is no pause between tries, since the card is meant
    // for someone who scrolls fast.
    await finger.drag({ x: 200, y: 250 }, { x: 200, y: 700 }, 80);
    await expect(card).toBeVisible({ timeout: 250 });
  }).toPass({ intervals: [0] });
  // While the list still glides, a tap only stops it.
  await expect(async () => {
    // Short timeouts let a tap that merely stopped the list be followed soon by another.
    await card.tap({ timeout: 1000 });
    await expect(page.getByText('Take your first pictures')).toBeVisible({ timeout: 1000 });
  }).toPass();
  await page.goBack();
  await expect(page.getByPlaceholder('Aa')).toBeInViewport();
  await expect(card).toHaveCount(0);
});
