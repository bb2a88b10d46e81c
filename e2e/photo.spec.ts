/*
 * Sends pictures and documents from one person's page and checks what arrives on a colleague's, or
 * what waits on the sender's own. Photos come from the camera of the page or are drawn here and
 * handed to the file chooser. What Ben is shown is judged by its pixels, since a picture that is
 * merely visible could still be a small preview or lack the drawing.
 */
import type { Locator, Page } from '@playwright/test';
import sharp from 'sharp';
import { drawScene } from '../service/images/drawScene';
import { makePdf } from '../service/sample/media/pdf';
import { expect, test } from './support/app';
import { button, clickNotification, waitUntilStored } from './support/page';
import { makeSite, openRoom } from './support/site';

const size = { width: 1600, height: 1200 };
const takePhoto = () =>
  sharp(Buffer.from(drawScene('crack', 1, size)))
    .flatten()
    .jpeg()
    .toBuffer();

/**
 * There may be other dialogs, so the one with pictures is told by its button for sharing.
 */
const carousel = (page: Page) => page.getByRole('dialog').filter({ has: button(page, 'Share') });

/** Of the largest copy that is shown: its size, and whether something blue has been drawn across its middle. */
const look = (pictures: Locator) =>
  pictures.evaluateAll((images) => {
    // The same picture may be there in several sizes, so the widest copy is put first.
    const [largest] = (images as HTMLImageElement[]).sort((one, other) => other.naturalWidth - one.naturalWidth);
    // Without a fully loaded picture there is no result yet, and the polling test asks again.
    if (!largest?.complete) return undefined;
    const { naturalWidth: width, naturalHeight: height } = largest;
    const context = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d');
    context?.drawImage(largest, 0, 0);
    // A single row of pixels at half the height, four values for each: red, green, blue and
    // opacity.
    const pixels = context?.getImageData(0, height / 2, width, 1).data ?? [];
    // Blue has to exceed red by more than 150: a pixel with red 20 and blue 230 counts with 210,
    // while white and grey give 0.
    const isBlue = (_: number, at: number) => (pixels[at * 4 + 2] ?? 0) - (pixels[at * 4] ?? 0) > 150;
    return { width, height, isMarked: Array.from({ length: width }).some((_, at) => isBlue(0, at)) };
  });

async function choose(page: Page, kind: string, file: { name: string; mimeType: string; buffer: Buffer }) {
  await button(page, 'More options').tap();
  // Awaited from before the tap that opens the chooser, or the event could be missed.
  const choosing = page.waitForEvent('filechooser');
  await page.getByText(kind).tap();
  await (await choosing).setFiles(file);
}

test.beforeEach(({ make }) =>
  make((makers) => {
    makeSite(makers);
    makers.makeRoom({ id: 'depot', poolId: 'acme', title: 'Depot', memberIds: ['ann'] });
  }),
);

test('what somebody photographs and marks with an arrow, a colleague sees sharp and answers', async ({
  finger,
  openAs,
  page,
  signIn,
}) => {
  test.slow();
  const bens = await openAs('ben');
  await openRoom(bens);
  await signIn('ann');
  await openRoom(page);
  await button(page, 'Take a picture').tap();
  // The gallery button shows that the camera view is open, and the same button then takes the
  // picture.
  await button(page, 'Choose from Gallery').waitFor();
  await button(page, 'Take a picture').tap();
  await button(page, 'Edit photo').tap();
  await button(page, 'arrow tool').tap();
  // The arrow has to cross the middle of the picture, as that is the only row looked at later.
  await finger.drag({ x: 100, y: 250 }, { x: 250, y: 600 });
  await button(page, 'save edited photo').tap();

  await page.getByPlaceholder('Add a comment…').tap();
  await page.keyboard.type('Is this safe, @be');
  await button(page, 'Ben Carter').last().tap();
  await button(page, 'Send').last().tap();

  await expect(bens.getByText('Is this safe')).toBeVisible();
  await expect(bens.getByText('Ben Carter')).toBeVisible();
  await button(bens, 'Open media').tap();
  // Polled, because the large copy may load after a smaller one. The size proves that Ben gets the
  // sharp picture, the mark that the arrow was saved with it.
  await expect.poll(() => look(carousel(bens).locator('img'))).toEqual({ width: 900, height: 1600, isMarked: true });
  await button(bens, 'Answer').tap();
  await bens.locator('#room-text-message-input').fill('Yes, go on');
  await button(bens, 'Send').tap();
  await expect(page.getByText('Yes, go on')).toBeVisible();
});

test("a picture and a PDF of the phone's own files reach a colleague", async ({ openAs, page, signIn }) => {
  const bens = await openAs('ben');
  await openRoom(bens);
  await signIn('ann');
  await openRoom(page);
  const photo = await takePhoto();
  await choose(page, 'Photo & Video Library', { name: 'crack.jpg', mimeType: 'image/jpeg', buffer: photo });
  await button(page, 'Send').last().tap();
  await choose(page, 'Send a document', {
    name: 'Plan of the pier.pdf',
    mimeType: 'application/pdf',
    buffer: makePdf(photo, size),
  });
  await page.getByRole('alertdialog').getByRole('button', { name: 'Send' }).tap();
  await expect(button(bens, 'Open media')).toBeVisible();
  // The document opens in a window of its own, which has to be awaited before the tap.
  const opening = bens.waitForEvent('popup');
  await bens.getByText('Plan of the pier.pdf').tap();
  await opening;
});

test('documents wait for their answer while a notification leads elsewhere, and after a restart', async ({
  page,
  signIn,
}) => {
  await signIn('ann');
  await openRoom(page);
  const buffer = makePdf(await takePhoto(), size);
  await choose(page, 'Send a document', { name: 'Plan.pdf', mimeType: 'application/pdf', buffer });
  const question = page.getByRole('alertdialog', { name: 'Confirm sending' });
  await expect(question).toBeVisible();
  await clickNotification(page, 'depot');
  // The question belongs to its conversation: it goes when another one opens and is back on
  // return.
  await expect(question).toHaveCount(0);
  await clickNotification(page, 'site');
  await expect(question).toBeVisible();
  // The document has to be on the device before the page is loaded anew, or there would be nothing
  // to ask about afterwards.
  await waitUntilStored(page, 'Plan.pdf');
  await openRoom(page);
  await question.getByRole('button', { name: 'Send' }).tap();
  await expect(page.getByText('Plan.pdf')).toHaveCount(1);
  await clickNotification(page, 'depot');
  await expect(page.getByText('Plan.pdf')).toHaveCount(0);
  await clickNotification(page, 'site');
  // Still there once and without a question: coming back neither sends the document again nor asks
  // again.
  await expect(page.getByText('Plan.pdf')).toHaveCount(1);
  await expect(question).toHaveCount(0);
});
