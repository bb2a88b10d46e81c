/*
 * Tests the photo viewer from end to end, in a conversation and in a record's folder: looking,
 * swiping, zooming, answering, drawing and deleting. Every test fills the back end through make,
 * then signs people in on pages of their own and checks what one person's action does on the
 * screen of another, or what a lost network does to a photo. The site has to be there before
 * photos are sent to it. Where a record needs real attachments, they are sent first, read back by
 * readPhotos and given to a second call of make.
 */
import type { Page } from '@playwright/test';
import type { RawAttachment, Stored } from 'shared/core/backend/raw';
import { column, titleColumn } from '../service/makers';
import type { BackEnd } from '../testing/backEnd';
import { callAs } from '../testing/caller';
import type { Make } from '../testing/makeDocuments';
import { startNetwork } from '../testing/network';
import { expect, test } from './support/app';
import { Finger } from './support/finger';
import { button, waitForSignIn, waitUntilKept } from './support/page';
import { drawPhoto, sendPhotos } from './support/photos';
import { makeSite, openRoom } from './support/site';

/**
 * Extract narrows the stored attachment to its image member, so what readPhotos returns fits
 * makeSiteWithRecord without another check.
 */
type Photo = { id: string; createdAt: Date; attachment: Extract<Stored<RawAttachment>, { type: 'image' }> };

/** The messages with photos, oldest first. */
async function readPhotos(backEnd: BackEnd): Promise<Photo[]> {
  // The cast filters nothing, so this is for sites where photos are all that was sent.
  const photos = (await backEnd.readAll('messages-projection-2n')) as Photo[];
  // The order of sending decides the index: after sending "The deck" and then another photo, the
  // first element is the deck.
  return photos.sort((one, other) => one.createdAt.getTime() - other.createdAt.getTime());
}

/** With a message that leads to the record. */
const makeSiteWithRecord =
  (photos: readonly Photo['attachment'][] = []): Make =>
  (makers) => {
    // Comes first, because the record and the message below refer to the room "site".
    makeSite(makers);
    const elements = [titleColumn(), column('photos', 'Photos', { type: 'attachment', mode: 'gallery' })];
    makers.makeSchema({ id: 'snags', poolId: 'acme', name: 'Snags', icon: 'flag', elements });
    makers.makeRecord({ id: 'crack', schemaId: 'snags', roomId: 'site', values: { title: 'Pier', photos } });
    // The outer key is the id of the schema and the inner one that of the record. Both have to
    // match the ids above, or the message would lead nowhere.
    const modularObjects = { snags: { isFlagged: true, modularFolders: { crack: true } } } as const;
    makers.makeMessages('site', [{ text: 'Look at the pier', senderId: 'ben', modularObjects }]);
  };

/**
 * Told from other dialogs by its Share button. The question before deleting has the role
 * alertdialog and isn't matched. As a locator is looked up anew at each use, a count of 0 means
 * that the viewer has closed.
 */
const carousel = (page: Page) => page.getByRole('dialog').filter({ has: button(page, 'Share') });
/**
 * Counts from 0 among the photos now on the page, so places shift when one is deleted.
 */
const openPhoto = (page: Page, place: number) => button(page, 'Open media').nth(place).tap();

async function swipeOn(page: Page): Promise<void> {
  // From right to left by 280 pixels, which leads to the next photo.
  const finger = await Finger.of(page);
  await finger.drag({ x: 340, y: 300 }, { x: 60, y: 300 });
}

async function beginToDraw(page: Page): Promise<void> {
  // Before the file is there.
  await button(page, 'Edit photo').tap();
  // Callers delete the photo or bring the network back right afterwards, so the drawing must have
  // begun when this returns.
  await button(page, 'save edited photo').waitFor();
}

async function takeBack(page: Page): Promise<void> {
  await carousel(page).getByRole('button', { name: 'Delete' }).tap();
  // The question is outside the viewer, hence the search on the whole page.
  await page
    .getByRole('alertdialog')
    .getByRole('button', { name: /Delete|Confirm/ })
    .tap();
}

test('a photo is looked at among others, answered, and gives way to the next when its sender takes it back', async ({
  backEnd,
  make,
  openAs,
  page,
  signIn,
}) => {
  test.slow();
  await make(makeSite);
  const bens = await openAs('ben');
  await sendPhotos(backEnd, 'The pier', 'The deck', 'The crane');
  await signIn('ann');
  await openRoom(page);
  await openPhoto(page, 0);
  await expect(carousel(page)).toContainText('The pier');
  await swipeOn(page);
  await expect(carousel(page)).toContainText('The deck');

  // Takes the widest picture, so it needn't know which one in the dialog is being looked at. The
  // bounding rectangle includes CSS transforms, so zooming shows in it.
  const getWidth = () =>
    carousel(page)
      .locator('img')
      .evaluateAll((pictures) => Math.max(...pictures.map((picture) => picture.getBoundingClientRect().width)));
  const width = await getWidth();
  const finger = await Finger.of(page);
  // Two taps on the same point make a double tap, which zooms in. The width is polled afterwards,
  // as it may take some frames to grow.
  await finger.tap({ x: 200, y: 400 });
  await finger.tap({ x: 200, y: 400 });
  await expect.poll(getWidth).toBeGreaterThan(2 * width);
  await button(page, 'Answer').tap();
  await expect(carousel(page)).toHaveCount(0);
  await page.locator('#room-text-message-input').fill('Looks dry');
  await button(page, 'Send').tap();

  await openRoom(bens);
  await expect(bens.getByText('Looks dry')).toBeVisible();
  await openPhoto(page, 1);
  await expect(carousel(page)).toContainText('The deck');
  // Ann looks at the deck, which is at place 1 between the pier and the crane. Ben deletes it, and
  // she sees the crane, which moves up to place 1. He deletes that as well, and as nothing comes
  // after it, she is led back to the pier. The pier is then the last one, and deleting it closes
  // the viewer on both phones.
  for (const next of ['The crane', 'The pier']) {
    await openPhoto(bens, 1);
    await takeBack(bens);
    await expect(carousel(page)).toContainText(next);
    await button(bens, 'close').tap();
  }
  await openPhoto(bens, 0);
  await takeBack(bens);
  await expect(carousel(page)).toHaveCount(0);
  await expect(carousel(bens)).toHaveCount(0);
});

test('a photo with much to say can be left and drawn on while others go, and sent anew from the conversation', async ({
  backEnd,
  make,
  page,
  signIn,
}) => {
  await make(makeSite);
  await backEnd.createAccount({ userId: 'ben' });
  // The second caption has 3600 characters (9 times 400). A tap in Playwright waits until the
  // button itself would receive it, so closing fails if the text covers the button.
  await sendPhotos(backEnd, 'The deck', 'The pier '.repeat(400));
  const [deck] = await readPhotos(backEnd);
  await signIn('ann');
  await openRoom(page);
  await openPhoto(page, 1);
  await button(page, 'close').tap();
  await expect(carousel(page)).toHaveCount(0);
  await openPhoto(page, 1);
  await beginToDraw(page);
  // Deletes the older photo, not the one that is being drawn on.
  await callAs(backEnd, 'ben', 'removeMessage', { messageId: deck?.id });
  // Saving must wait until the deletion has reached this page, or the test would prove nothing.
  await expect(page.getByText('The deck')).toHaveCount(0);
  await button(page, 'save edited photo').tap();
  await button(page, 'Send').last().tap();
  await expect(page.getByText('sent', { exact: true })).toBeVisible();
  await expect(carousel(page)).toHaveCount(0);
});

test('what somebody draws can be sent though the photo, the only one, is deleted meanwhile', async ({
  backEnd,
  make,
  page,
  signIn,
}) => {
  await make(makeSite);
  await backEnd.createAccount({ userId: 'ben' });
  await sendPhotos(backEnd, 'The deck');
  const [deck] = await readPhotos(backEnd);
  await signIn('ann');
  await openRoom(page);
  await openPhoto(page, 0);
  await beginToDraw(page);
  await callAs(backEnd, 'ben', 'removeMessage', { messageId: deck?.id });
  // In the conversation. Behind the drawing it's still there.
  await expect(page.getByText('The deck')).toHaveCount(1);
  // Unlike in the test before, no other photo is left for the viewer to show, and the drawing
  // still has to survive until it is sent.
  await button(page, 'save edited photo').tap();
  await button(page, 'Send').last().tap();
  await expect(page.getByText('sent', { exact: true })).toBeVisible();
  await expect(carousel(page)).toHaveCount(0);
});

/**
 * Each function opens the way to the photo library and returns the entry without tapping it. The
 * caller first cuts the network and begins to listen for the file chooser. The keys also appear in
 * the test titles.
 */
const places = {
  room: async (page: Page) => {
    await button(page, 'More options').tap();
    return page.getByText('Photo & Video Library');
  },
  record: async (page: Page) => {
    await button(page, 'Open folder').first().tap();
    await page.getByTestId('editorKey-photos').getByRole('button', { name: 'Add' }).tap();
    return page.getByText('Import from device');
  },
};

for (const [place, findLibrary] of Object.entries(places))
  test(`a photo of a ${place} that waits for the network leaves while somebody draws on it`, async ({
    context,
    make,
    page,
    signIn,
  }) => {
    await make(makeSiteWithRecord());
    await signIn('ann');
    await openRoom(page);
    await waitUntilKept(page);
    const library = await findLibrary(page);
    await context.setOffline(true);
    // Listens before the tap, since the event could otherwise pass unnoticed.
    const choosing = page.waitForEvent('filechooser');
    await library.tap();
    await (await choosing).setFiles({ name: 'pier.jpg', mimeType: 'image/jpeg', buffer: await drawPhoto() });
    await button(page, 'Send').last().tap();
    await openPhoto(page, 0);
    // The address under which the picture is shown while it waits. It is remembered because the
    // viewer has to stop using it once the photo has been sent.
    const file = await carousel(page).locator('img').first().getAttribute('src');
    await beginToDraw(page);

    await context.setOffline(false);
    // Asks from within the page whether the old address still yields a file.
    const isOnDevice = () => page.evaluate(async (address) => (await fetch(address)).ok, String(file));
    // What a conversation shows stays for a while.
    if (place === 'record') await expect.poll(isOnDevice).toBe(false);
    // Until the phone has heard that it has arrived.
    await expect(carousel(page).locator(`img[src="${file}"]`)).toHaveCount(0);
    await button(page, 'save edited photo').tap();
    await expect(page.getByPlaceholder('Add a comment…')).toBeVisible();
  });

test("a record's photos are looked at one by one, and a colleague takes one out meanwhile", async ({
  backEnd,
  make,
  openAs,
  page,
  signIn,
}) => {
  test.slow();
  await make(makeSite);
  const bens = await openAs('ben');
  await sendPhotos(backEnd, 'The pier', 'The deck');
  const photos = (await readPhotos(backEnd)).map(({ attachment }) => attachment);
  // The record can only be made now, as it takes over the attachments that sending has produced.
  await make(makeSiteWithRecord(photos));
  await signIn('ann');
  for (const phone of [page, bens]) {
    await openRoom(phone);
    await button(phone, 'Open folder').first().tap();
    await phone.getByTestId('editorKey-photos').getByRole('button', { name: 'Open media' }).first().tap();
    await expect(carousel(phone)).toContainText('The pier');
  }
  await swipeOn(page);
  await expect(carousel(page)).toContainText('The deck');
  // Both phones now show the deck, the last photo. When Ben removes it, both go back to the pier,
  // and when Ann removes that one, both viewers close.
  await swipeOn(bens);
  await takeBack(bens);
  for (const phone of [page, bens]) await expect(carousel(phone)).toContainText('The pier');
  await takeBack(page);
  for (const phone of [page, bens]) await expect(carousel(phone)).toHaveCount(0);
});

test('a photo that was asked for in a silence comes after it', async ({ backEnd, make, openAs, page }) => {
  await make(makeSite);
  await openAs('ben');
  const network = await startNetwork(backEnd.url);
  // Happens before the photo is sent, so that the back end already has the address of the failing
  // network as its public one.
  await backEnd.restart({ publicUrl: network.url });
  await sendPhotos(backEnd, 'The pier');
  await backEnd.createAccount({ userId: 'ann' });
  await page.goto(`${network.url}/auth?token=${await backEnd.customToken('ann')}`);
  await waitForSignIn(page, 'ann');

  // Slows the answers, so that the request for the photo is still open when the silence begins.
  network.delay(300);
  const photo = page.waitForRequest('**/images?*');
  await page.goto(`${network.url}/conversations/site`);
  await photo;
  network.fallSilent();
  // The phone looks whether there is a network, and its question is lost.
  await page.waitForRequest('**/reachable');
  await page.waitForTimeout(500);
  network.delay(0);
  network.restore();
  // An image element exists before its file does. Only a natural width above 0 shows that the
  // picture has come.
  const isThere = (pictures: Element[]) =>
    pictures.some((picture) => picture instanceof HTMLImageElement && picture.naturalWidth > 0);
  await expect.poll(() => page.locator('img[src*="/images?"]').evaluateAll(isThere), { timeout: 20_000 }).toBe(true);
  await network.stop();
});

test.describe('on a computer', () => {
  // Without touch, tap would throw, so this test clicks.
  test.use({ hasTouch: false, isMobile: false, viewport: { width: 1280, height: 800 } });

  test('a photo of a record that is drawn aside by mouse stays on its page', async ({
    backEnd,
    make,
    page,
    signIn,
  }) => {
    await make(makeSite);
    await backEnd.createAccount({ userId: 'ben' });
    await sendPhotos(backEnd, 'The pier', 'The deck');
    await make(makeSiteWithRecord((await readPhotos(backEnd)).map(({ attachment }) => attachment)));
    await signIn('ann');
    await page.getByTestId('ide2e-room-card-title').click();
    await button(page, 'Open folder').first().click();
    await page.getByTestId('editorKey-photos').getByRole('button', { name: 'Open media' }).last().click();
    await expect(carousel(page)).toContainText('The deck');
    // The button stays down while the page is measured, 300 pixels to the right of where the drag
    // began.
    await page.mouse.move(400, 400);
    await page.mouse.down();
    await page.mouse.move(700, 400, { steps: 5 });
    // The form behind looks a moment later whether a keyboard has come.
    await page.waitForTimeout(300);
    // Walks from the element under the pointer up to the root and keeps each sideways scroll above
    // 0. Distances of 0, 0 and 12 would leave 12 and fail.
    const scrolled = await page.evaluate(() => {
      const around = [];
      for (let box = document.elementFromPoint(700, 400); box; box = box.parentElement) around.push(box.scrollLeft);
      return around.filter((distance) => distance > 0);
    });
    expect(scrolled).toEqual([]);
    await page.mouse.up();
  });
});
