/*
 * Tests the conversation's camera in a real page: single photos, films, several shots in a row and
 * the form of the photos. Before each test, ann signs in, opens her room and then the camera, so
 * each test starts at the shutter. The first two tests replace browser functions to imitate a slow
 * phone. What was taken is judged by the resulting image or video element itself, polled until it
 * has loaded.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './support/app';
import type { Finger } from './support/finger';
import { button } from './support/page';
import { makeSite, openRoom } from './support/site';

/** The conversation's way to the camera has the same name. */
const shutter = (page: Page) => button(page, 'Take a picture');
const shots = (page: Page) => button(page, 'Access media preview');
const addMore = (page: Page) => button(page, 'add more medias');

/**
 * The first tap lands on the conversation's button. The gallery's button tells that the camera's
 * own screen has come, and that the same name now means the shutter.
 */
async function openCamera(page: Page): Promise<void> {
  await shutter(page).tap();
  await button(page, 'Choose from Gallery').waitFor();
}

/** Holds the shutter for as long as the step lasts. */
async function hold(page: Page, finger: Finger, during: () => Promise<unknown>): Promise<void> {
  // Its screen may still be on its way.
  await shutter(page).tap({ trial: true });
  // The finger works with points on the page, not with elements, so it is put down at the middle
  // of the shutter's box.
  const box = await shutter(page).boundingBox();
  if (!box) throw new Error('There is no shutter to hold');
  await finger.down({ x: box.x + box.width / 2, y: box.y + box.height / 2 });
  await during();
  await finger.up();
}

/** The zoom's buttons count in the same way. */
const stopwatch = (page: Page) => page.locator('input[aria-hidden]:not([role=button] *)');
/**
 * Holds until the stopwatch has passed one full second: "0.9" doesn't match, "1.0" does. The long
 * timeout leaves room for a slow start of the filming.
 */
const filmFor = (page: Page, finger: Finger) =>
  hold(page, finger, () => expect(stopwatch(page)).toHaveValue(/^[1-9]\./, { timeout: 20_000 }));

test.beforeEach(async ({ make, signIn, page }) => {
  await make(makeSite);
  await signIn('ann');
  await openRoom(page);
  await openCamera(page);
});

test('a photo taken in a hurry waits to be sent, upright and as large as the camera takes it', async ({ page }) => {
  // As on a busy phone, which knows how large the first picture is before it has it.
  await page.evaluate(() => {
    const end = performance.now() + 1000;
    const isEarly = () => performance.now() < end;
    // For one second the video claims to have no data (0), and from then on enough to play (4).
    // Its width and height are left as they are.
    Object.defineProperty(HTMLVideoElement.prototype, 'readyState', { get: () => (isEarly() ? 0 : 4) });
    const { drawImage } = CanvasRenderingContext2D.prototype;
    CanvasRenderingContext2D.prototype.drawImage = function draw(...given: unknown[]) {
      // Early drawings of the video do nothing, as if no picture had come. A photo taken without
      // waiting would stay blank and fail the look at its sky. All other drawings pass through.
      if (!(given[0] instanceof HTMLVideoElement) || !isEarly()) Reflect.apply(drawImage, this, given);
    };
  });
  await shutter(page).tap();
  await expect(addMore(page)).toBeVisible();
  const photo = page.locator('img[src*="/device-files/"]').first();
  const look = () =>
    photo.evaluate((image: HTMLImageElement) => {
      // Shrunk to 9 by 16 points, the photo can be judged by two of them. The sky counts as above
      // if the top is redder than the bottom by more than 30: 120 over 80 passes, 100 over 80
      // doesn't, nor does a blank or upside-down photo.
      const canvas = Object.assign(document.createElement('canvas'), { width: 9, height: 16 });
      const context = canvas.getContext('2d');
      context?.drawImage(image, 0, 0, 9, 16);
      const redAt = (y: number) => context?.getImageData(1, y, 1, 1).data[0] ?? 0;
      return { width: image.naturalWidth, height: image.naturalHeight, isSkyAbove: redAt(0) > redAt(15) + 30 };
    });
  await expect.poll(look).toEqual({ width: 1080, height: 1920, isSkyAbove: true });
});

test('a held shutter films with sound until the finger leaves, also if it leaves too early', async ({
  page,
  finger,
}) => {
  // The phone takes its time to say whether the microphone may be used, and to turn it on.
  await page.evaluate(() => {
    const { mediaDevices, permissions } = navigator;
    // The browser's own method works only when called on its object, hence the `bind`.
    const turnOn = mediaDevices.getUserMedia.bind(mediaDevices);
    mediaDevices.getUserMedia = async (constraints) => {
      await new Promise((resolve) => setTimeout(resolve, 1500));
      return turnOn(constraints);
    };
    const query = permissions.query.bind(permissions);
    permissions.query = async (descriptor) => {
      await new Promise((resolve) => setTimeout(resolve, 1500));
      return query(descriptor);
    };
  });
  // The finger leaves after 1.2 seconds, before the 1.5 that either answer takes.
  await hold(page, finger, () => page.waitForTimeout(1200));
  // An answer asked for at the press arrives during this wait. It must not start a film that
  // nobody holds the shutter for.
  await page.waitForTimeout(1500);
  await expect(stopwatch(page)).toHaveCount(0);

  await filmFor(page, finger);
  await expect(addMore(page)).toBeVisible();
  await expect(stopwatch(page)).toHaveCount(0);
  const film = page.locator('video[src*="/device-files/"]');
  // Until the film's length is known, `duration` is NaN and `hasContent` false, so the poll goes
  // on. The one audio track proves that the microphone was recorded too.
  const look = () =>
    film.evaluate((video: HTMLVideoElement & { captureStream?(): MediaStream }) => ({
      width: video.videoWidth,
      height: video.videoHeight,
      hasContent: video.duration > 0.3,
      sounds: video.captureStream?.().getAudioTracks().length,
    }));
  await expect.poll(look).toEqual({ width: 480, height: 854, hasContent: true, sounds: 1 });
});

test('five shots in a row wait together, and are thrown away only when that is meant', async ({ page }) => {
  await shutter(page).tap();
  // The first photo opens its preview, and this leads back to the camera. The shots after it stay
  // there and only raise the count.
  await addMore(page).tap();
  for (const count of [2, 3, 4, 5]) {
    await shutter(page).tap();
    await expect(shots(page)).toHaveText(String(count));
  }
  await shots(page).tap();
  await button(page, 'Delete').tap();
  await button(page, 'Close').last().tap();
  await expect(shots(page)).toHaveText('4');

  // Leaves the camera and answers the question that follows. "Cancel" has to keep the four shots,
  // "Confirm" has to close the camera and drop them.
  const close = async (answer: string) => {
    await button(page, 'Close').last().tap();
    await expect(page.getByText("Your photos won't be sent")).toBeVisible();
    await page.getByRole('alertdialog').getByRole('button', { name: answer }).tap();
  };
  await close('Cancel');
  await expect(shots(page)).toHaveText('4');
  await close('Confirm');
  await expect(page.locator('video')).toHaveCount(0);
  await openCamera(page);
  await expect(shots(page)).toHaveCount(0);
});

test('the form of the photos is the chosen one, also after a restart', async ({ page }) => {
  await button(page, '16:9').tap();
  // The button bears the form in use, so its name changes from 16:9 to 4:3 with the tap.
  await expect(button(page, '4:3')).toBeVisible();
  await button(page, 'Close').tap();
  await openCamera(page);
  // By now the camera has said which forms it knows.
  await expect
    .poll(() => page.locator('video').evaluate((video: HTMLVideoElement) => video.videoWidth))
    .toBeGreaterThan(0);
  // Checked again once the video has a size, in case what the camera reports puts the form back.
  await expect(button(page, '4:3')).toBeVisible();
  await openRoom(page);
  await openCamera(page);
  await shutter(page).tap();
  // An upright 4:3 photo is higher than wide: 1440 by 1080 gives 1.333. Before the image loads, 0
  // / 0 is NaN and the poll goes on.
  await expect
    .poll(() =>
      page
        .locator('img[src*="/device-files/"]')
        .first()
        .evaluate((image: HTMLImageElement) => image.naturalHeight / image.naturalWidth),
    )
    .toBeCloseTo(4 / 3);
});
