/*
 * Draws on a generated photo with real finger paths, then compares the saved file with the screen,
 * pixel by pixel. The photo is served by an intercepted request, which lets a test also pass in a
 * broken or truncated body. Each test starts from a freshly opened story; editPhoto gets it ready
 * for drawing, and save returns the bytes of the result. Coordinates are screen pixels, and the
 * white photo makes any drawn line stand out as darker.
 */
import type { Page } from '@playwright/test';
import sharp from 'sharp';
import { expect, test } from '../support/gallery';
import { button, field } from '../support/page';

/**
 * EXIF writes dates with colons. The first test looks for this very text in the raw EXIF bytes of
 * the saved file.
 */
const takenAt = '2026:12:24 10:20:30';

/** Of a white wall, taken with an upright phone: the file is to be turned. */
const takePhoto = () =>
  sharp({ create: { width: 1600, height: 1200, channels: 3, background: 'white' } })
    .withExif({ IFD0: { Model: 'Phone 3' }, IFD2: { DateTimeOriginal: takenAt } })
    .withMetadata({ orientation: 6 })
    .jpeg()
    .toBuffer();

/** Where the photo lies on the screen. */
const place = { x: 0, y: 162, width: 390, height: 520 };

async function edit(page: Page, body: Buffer | string): Promise<void> {
  // The route has to be in place before the tap that makes the page load the photo.
  await page.route('**/storage/photo.jpg', (route) => route.fulfill({ body, contentType: 'image/jpeg' }));
  await button(page, 'Edit the photo').tap();
}

async function editPhoto(page: Page): Promise<void> {
  await edit(page, await takePhoto());
  // The undo button shows that the editor has opened, and its disabled state that nothing has been
  // drawn yet.
  await expect(button(page, 'undo')).toBeDisabled();
}

async function save(page: Page): Promise<Buffer> {
  await button(page, 'save edited photo').tap();
  // The outcome holds an address ending in .jpg once the file is saved, and the page itself
  // fetches it below. The bytes travel to the test as a plain array of numbers.
  await expect(page.locator('#outcome')).toHaveText(/\.jpg$/);
  const bytes = await page.locator('#outcome').evaluate(async ({ textContent }) => {
    const file = await fetch(textContent ?? '');
    return [...new Uint8Array(await file.arrayBuffer())];
  });
  return Buffer.from(bytes);
}

/**
 * Both pictures are brought to 780 by 1040, twice the place on the screen, with three values per
 * pixel. Only then do equal indexes mean the same spot and colour channel.
 */
const getPixels = (picture: Buffer) => sharp(picture).removeAlpha().resize(780, 1040).raw().toBuffer();

/** The share of the photo that plainly has another colour. */
async function compare(picture: Buffer, other: Buffer): Promise<number> {
  const [pixels, others] = [await getPixels(picture), await getPixels(other)];
  // It counts colour values rather than pixels: 780 × 1040 × 3 makes 2,433,600 of them. A limit of
  // 0.0002 thus allows about 486 values to differ by more than 128, which leaves room for softened
  // edges.
  return pixels.filter((value, index) => Math.abs(value - (others[index] ?? 0)) > 128).length / pixels.length;
}

test.beforeEach(({ openStory }) => openStory('photoEditor/editor', { top: 24, bottom: 16 }));

test('What is drawn on a photo is saved as it was seen, on an upright copy that tells when it was taken', async ({
  page,
  finger,
}) => {
  await editPhoto(page);
  await finger.drag({ x: 40, y: 200 }, { x: 330, y: 280 });
  await button(page, 'rectangle tool').tap();
  await finger.drag({ x: 300, y: 450 }, { x: 180, y: 330 });
  await button(page, 'open stroke width picker').tap();
  await button(page, 'stroke width picker').last().tap();
  await button(page, 'arrow tool').tap();
  await finger.drag({ x: 60, y: 640 }, { x: 200, y: 520 });
  await button(page, 'text tool').tap();
  await field(page, 'add a text').fill('Crack 👷\n3 mm');
  await button(page, 'Validate').tap();

  // The canvas lays it out first.
  await page.evaluate(() => new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve))));
  const text = page.getByText('Crack').last();
  const written = await text.boundingBox();
  // The finger goes 70 pixels left and 50 up, and the text must follow by exactly that much.
  await finger.drag({ x: 195, y: 420 }, { x: 125, y: 370 });
  await expect
    .poll(() => text.boundingBox())
    .toEqual({ ...written, x: (written?.x ?? 0) - 70, y: (written?.y ?? 0) - 50 });
  await button(page, 'undo').tap();
  // One undo takes back the whole move but keeps the text itself.
  await expect.poll(() => text.boundingBox()).toEqual(written);

  const seen = await page.screenshot({ clip: place });
  const saved = await save(page);
  const { width, height, orientation = 1, exif } = await sharp(saved).metadata();
  // Orientation 6 stands for a quarter turn, so 1600 by 1200 has to come out as 1200 by 1600. The
  // turn is then part of the pixels, and a file without the tag counts as 1, upright.
  expect([width, height, orientation, exif?.includes(takenAt)]).toEqual([1200, 1600, 1, true]);
  expect(await compare(saved, seen)).toBeLessThan(0.0002);

  // Opened again, it shows all that.
  await button(page, 'Edit the photo').tap();
  await expect(button(page, 'undo')).toBeDisabled();
  await expect.poll(async () => compare(saved, await page.screenshot({ clip: place }))).toBeLessThan(0.0002);
  // Which is far less than what has been drawn.
  const blank = await sharp(await takePhoto())
    .autoOrient()
    .toBuffer();
  // Without this lower bound, a drawing missing from both pictures would pass the comparisons
  // above.
  expect(await compare(saved, blank)).toBeGreaterThan(0.005);
});

test('A finger selects a line that it taps, reshapes it by a corner, and draws wherever nothing is selected', async ({
  page,
  finger,
}) => {
  await editPhoto(page);
  // The expectation is kept and used again; each matcher looks for the button afresh, which exists
  // only while something is selected.
  const isSelected = expect(button(page, 'delete selected element'));
  const isDrawnAt = async (x: number, y: number) => {
    const pixel = await page.screenshot({ clip: { x, y, width: 1, height: 1 } });
    // The first channel is 255 on the white wall, so a mean below 200 means that a line covers
    // this pixel.
    return ((await sharp(pixel).stats()).channels[0]?.mean ?? 0) < 200;
  };
  await button(page, 'rectangle tool').tap();
  await finger.drag({ x: 100, y: 280 }, { x: 200, y: 400 });
  // From where the finger was put down, though it draws once it has gone a way.
  await expect.poll(() => isDrawnAt(104, 280)).toBe(true);

  await finger.tap({ x: 160, y: 350 });
  // The tap fell inside the rectangle, 40 pixels from its nearest side, and only the line itself
  // can be selected.
  await isSelected.toHaveCount(0);
  // As a finger in a glove does it.
  await finger.drag({ x: 190, y: 350 }, { x: 194, y: 354 });
  // The finger came down 10 pixels beside the line at x = 200 and slipped by 4, which still counts
  // as a tap on it.
  await isSelected.toBeVisible();
  // The corner at (200, 400) is gripped 5 pixels off and moved by 100 each way, to (300, 500). The
  // right side is then found at x = 300 and no longer at x = 200.
  await finger.drag({ x: 205, y: 405 }, { x: 305, y: 505 });
  await expect.poll(() => isDrawnAt(300, 450)).toBe(true);
  expect(await isDrawnAt(200, 350)).toBe(false);
  await finger.tap({ x: 60, y: 600 });
  await isSelected.toHaveCount(0);

  // It starts right on the side of the first rectangle. With nothing selected this draws a second
  // one, whose right side is at x = 350, and leaves the first where it was.
  await finger.drag({ x: 300, y: 450 }, { x: 350, y: 600 });
  await expect.poll(() => isDrawnAt(350, 550)).toBe(true);
  expect(await isDrawnAt(300, 440)).toBe(true);
});

test('A photo that cannot be read leads back to where it was opened, with the reason', async ({ page }) => {
  await edit(page, 'no photo');
  await expect(page.getByText("This photo can't be opened")).toBeVisible();
  await expect(page.locator('#outcome')).toHaveText('cancelled');
});

test('A photo that was cut off on its way can be drawn on and saved as far as it goes', async ({ page }) => {
  const photo = await takePhoto();
  await edit(page, photo.subarray(0, photo.length / 2));
  // Half of the bytes are enough to open the photo, and the copy keeps the full height.
  expect((await sharp(await save(page)).metadata()).height).toBe(1600);
});

test('On a full phone the drawing waits until there is room', async ({ page, finger }) => {
  await editPhoto(page);
  await finger.drag({ x: 40, y: 200 }, { x: 330, y: 280 });
  // The handle keeps the original put alive inside the page, so that makeRoom can restore it
  // later. Until then every write to IndexedDB throws as it does when the quota is used up.
  const phone = await page.evaluateHandle(() => {
    const { put } = IDBObjectStore.prototype;
    IDBObjectStore.prototype.put = () => {
      throw new DOMException('', 'QuotaExceededError');
    };
    return { makeRoom: () => Object.assign(IDBObjectStore.prototype, { put }) };
  });
  await button(page, 'save edited photo').tap();
  const reason = page.getByText('Your phone is full. Free up some space and try again.');
  await reason.tap();
  await expect(reason).toHaveCount(0);

  await phone.evaluate(({ makeRoom }) => void makeRoom());
  // The photo is not opened again: the same editor is still there after the failure and saves at
  // the second attempt.
  expect((await sharp(await save(page)).metadata()).width).toBe(1200);
});
