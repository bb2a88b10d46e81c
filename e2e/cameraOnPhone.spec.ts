/*
 * Tests the camera when its surroundings get in the way: permission refused or withdrawn, another
 * app holding it, no camera, no network, or a phone turned on its side. Each test makes the site,
 * signs ann in and opens the room by itself, because some have to change the page or the phone
 * before that. Most then check that a playing video with a size appears, often without another
 * tap, since the app should recover by itself.
 */
import type { Browser, Page } from '@playwright/test';
import { expect, test } from './support/app';
import { takeInHand } from './support/hand';
import { button, waitUntilKept } from './support/page';
import { makeSite, openRoom } from './support/site';

/**
 * The conversation's button comes first. Once the camera is open, its shutter has the same name
 * and comes last.
 */
const takePicture = (page: Page) => button(page, 'Take a picture').first();

/** Dark until the camera shows something. */
const expectPicture = (page: Page) =>
  expect
    .poll(() => page.locator('video').evaluate((video: HTMLVideoElement) => (video.paused ? 0 : video.videoWidth)))
    .toBeGreaterThan(0);

/** What the user does behind the sign beside the page's address. */
async function setCameraPermission(browser: Browser, page: Page, setting: 'granted' | 'denied' | 'prompt') {
  const debugging = await browser.newBrowserCDPSession();
  const { targetInfos } = await debugging.send('Target.getTargets');
  // The permission belongs to one browser context, which is found by the page's address. Without
  // its id, the setting would go to the browser's default context instead of the test's.
  const browserContextId = targetInfos.find(({ url }) => url === page.url())?.browserContextId;
  const { origin } = new URL(page.url());
  const permission = { name: 'camera' };
  await debugging.send('Browser.setPermission', { permission, setting, origin, browserContextId });
}

test('who refuses the camera can change their mind, and another app may take it for a while', async ({
  browser,
  make,
  page,
  signIn,
}) => {
  await make(makeSite);
  await signIn('ann');
  await openRoom(page);

  await setCameraPermission(browser, page, 'denied');
  await takePicture(page).tap();
  await expect(button(page, 'Open settings')).toBeVisible();
  // Nothing is tapped after this: the app has to notice the new permission and show the picture.
  await setCameraPermission(browser, page, 'granted');
  await expectPicture(page);

  await page.evaluate(() => {
    const { mediaDevices } = navigator;
    const { getUserMedia } = mediaDevices;
    // From now on, each request for the camera fails with the error that browsers give for a
    // device in use.
    mediaDevices.getUserMedia = () => Promise.reject(new DOMException('In use', 'NotReadableError'));
    // The original function is known only in here, so the way to put it back is left on `window`
    // for a later call.
    Object.assign(window, { giveBack: () => Object.assign(mediaDevices, { getUserMedia }) });
    const stream = document.querySelector('video')?.srcObject;
    // No camera is really taken away, so the track has to be told by hand that it ended. Without
    // the event, the running picture would give the app no reason to ask again.
    if (stream instanceof MediaStream) stream.getVideoTracks()[0]?.dispatchEvent(new Event('ended'));
  });
  const note = page.getByText('Another app is using the camera');
  await expect(note).toBeVisible();
  // Given as text, as the type of `window` knows no `giveBack`. The `void` keeps the result from
  // being sent back.
  await page.evaluate('void giveBack()');
  await expect(note).toBeHidden();
  await expectPicture(page);

  await setCameraPermission(browser, page, 'prompt');
  await expect(page.getByText('We need your permission to open the camera')).toBeVisible();
  await button(page, 'Grant').tap();
  await expectPicture(page);
});

test('a computer without a camera says so', async ({ make, page, signIn }) => {
  // Has to be set before signing in loads the app, so that the app never sees the real list of
  // devices.
  await page.addInitScript(() => {
    navigator.mediaDevices.enumerateDevices = async () => [];
  });
  await make(makeSite);
  await signIn('ann');
  await openRoom(page);
  await takePicture(page).tap();
  await expect(page.getByText('Your device does not have this feature')).toBeVisible();
});

test('in a basement, the camera opens for the first time', async ({ context, make, page, signIn }) => {
  await make(makeSite);
  await signIn('ann');
  await openRoom(page);
  // The camera hasn't been opened yet, so its code has to be stored before the network goes.
  await waitUntilKept(page);
  await context.setOffline(true);
  await takePicture(page).tap();
  await expectPicture(page);
});

test.describe('on a page that the browser keeps nothing of', () => {
  // A service worker could answer from its store, and its requests would pass by the route set
  // below.
  test.use({ serviceWorkers: 'block' });

  test('a camera that the network holds back comes with it, and the app lives on', async ({ make, page, signIn }) => {
    await make(makeSite);
    await signIn('ann');
    await openRoom(page);
    const parts = '**/Camera-*.js';
    await page.route(parts, (route) => route.abort());
    // Listening starts before the tap, or the failure could come before anybody waits for it.
    const isRefused = page.waitForEvent('requestfailed', (request) => request.url().includes('/Camera-'));
    await takePicture(page).tap();
    await isRefused;
    await expect(button(page, 'Go back')).toBeVisible();
    // With the way free again, the camera has to appear without a second tap.
    await page.unroute(parts);
    await expectPicture(page);
  });
});

test('a photo is upright however the phone was held, and shows no more than was seen', async ({
  make,
  page,
  signIn,
}) => {
  await make(makeSite);
  const turn = await takeInHand(page);
  await signIn('ann');
  await openRoom(page);
  await takePicture(page).tap();
  await expectPicture(page);
  await turn('on its left side');
  // This matrix is a quarter turn clockwise: the label turns to stay readable in the tilted phone.
  await expect(page.getByText('16:9').locator('..')).toHaveCSS('transform', 'matrix(0, 1, -1, 0, 0, 0)');
  await button(page, '3.0x').tap();
  // The preview is enlarged three times by CSS alone, which leaves the video's own size as it was.
  // The photo has to be cut to match.
  await expect(page.locator('video').locator('..')).toHaveCSS('transform', 'matrix(3, 0, 0, 3, 0, 0)');
  await button(page, 'Take a picture').last().tap();

  const photo = page.locator('img[src*="/device-files/"]').first();
  const look = () =>
    photo.evaluate((image: HTMLImageElement) => {
      const context = Object.assign(document.createElement('canvas'), { width: 2, height: 1 }).getContext('2d');
      context?.drawImage(image, 0, 0, 2, 1);
      // Each point has four values, red first, so places 0 and 4 are the red of the left and the
      // right half.
      const [left = 0, , , , right = 0] = context?.getImageData(0, 0, 2, 1).data ?? [];
      return { width: image.naturalWidth, height: image.naturalHeight, isSkyLeft: left > right };
    });
  // The site in the film stays upright on the screen: a phone on its side sees its sky beside it.
  await expect.poll(look).toEqual({ width: 640, height: 360, isSkyLeft: true });
});
