/*
 * Looks at pictures, turns the pages of the carousel and plays videos in the gallery. The pictures
 * are answered by the test, and a picture's copies are told apart by the side in their address,
 * 256 for the small and 4032 for the large one. Gestures are timed: speed makes the difference
 * between a flick and a slow drag, and pauses let a page settle before the next touch. The tests
 * of long page lists read a log of the pages reached, and those of videos read the two times
 * beside the bar as well as the video element itself.
 */
import type { Page } from '@playwright/test';
import { expect, test } from '../support/gallery';
import { answerPictures } from '../support/pictures';

/**
 * Half of the width of 390, and about half of the height of 844.
 */
const middle = { x: 195, y: 420 };

/** Where the picture of the focused page is, by the side of the copy that was asked for. */
const pictures = (page: Page, side: number) => page.locator(`[role=dialog] img[src*="${side}x${side}"]`);
/**
 * Undefined while the large copy has no box, so a caller has to supply a number or poll.
 */
const topOf = async (page: Page) => (await pictures(page, 4032).first().boundingBox())?.y;

test.describe('A picture', () => {
  test('shows the small copy until the large one is there', async ({ page, openStory }) => {
    // The function given to a promise runs at once, so by the time this is called it has been
    // replaced by the real one.
    let release = () => {};
    const isReleased = new Promise<void>((resolve) => {
      release = resolve;
    });
    // Copies with a side above 1000 wait for the release, and smaller ones are answered right
    // away.
    await answerPictures(page, { until: (side) => (side > 1000 ? isReleased : undefined) });
    await openStory('media/album');
    await page.locator('#open-site-5').tap();
    await expect(pictures(page, 256).last()).toBeInViewport();
    // The large copy is already in its place, but stays unseen until it has loaded.
    await expect(pictures(page, 4032).last()).toHaveCSS('opacity', '0');
    release();
    await expect(pictures(page, 4032).last()).toHaveCSS('opacity', '1');
    await expect(pictures(page, 256)).toHaveCount(0);
  });

  test('that did not load is tried again by a tap', async ({ page, openStory }) => {
    await answerPictures(page);
    await openStory('media/images');
    const retry = page.getByRole('button', { name: 'Retry' });
    await expect(retry).toHaveCount(1);
    // The route added last is asked first, so from here on the picture that failed gets an answer.
    await page.route('**/images?*missing*', (route) =>
      route.fulfill({
        body: '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>',
        contentType: 'image/svg+xml',
      }),
    );
    await retry.tap();
    await expect(page.getByTestId('missing').locator('img')).toHaveCSS('opacity', '1');
    await expect(retry).toHaveCount(0);
  });
});

test.describe('The carousel', () => {
  const title = (page: Page) => page.locator('#title');
  // Looks at the opacity too, since Playwright's own check takes a fully transparent element for
  // visible.
  const isSeen = (page: Page) => title(page).evaluate((element) => element.checkVisibility({ opacityProperty: true }));
  // Returns once the large picture is shown, so that the gestures that follow don't begin during
  // the opening.
  async function open(page: Page, name: string) {
    await page.locator(`#open-${name}`).tap();
    await expect(title(page)).toHaveText(name);
    await expect(pictures(page, 4032).first()).toHaveCSS('opacity', '1');
  }
  test.beforeEach(async ({ page, openStory }) => {
    await answerPictures(page);
    await openStory('media/album');
  });

  test('turns its pages with the finger, and keeps the page when the phone is turned', async ({ page, finger }) => {
    await open(page, 'site-1');
    await finger.drag({ x: 330, y: 420 }, { x: 60, y: 425 }, 120);
    await expect(title(page)).toHaveText('crack-2');
    await expect(page.getByText('The crack above the lintel')).toBeVisible();
    // The first turn needs time to come to rest before the next swipe begins.
    await page.waitForTimeout(300);
    await finger.drag({ x: 330, y: 420 }, { x: 60, y: 425 }, 120);
    await expect(title(page)).toHaveText('crane');
    await expect(page.locator('#focused')).toHaveText('2');
    await expect(page.locator('video')).toBeInViewport({ ratio: 1 });

    // Swapping width and height turns the phone. Each page becomes 844 wide instead of 390, so the
    // carousel has to find its place anew, and again on the way back.
    await page.setViewportSize({ width: 844, height: 390 });
    await page.waitForTimeout(400);
    await expect(title(page)).toHaveText('crane');
    await expect(page.locator('video')).toBeInViewport({ ratio: 1 });
    await page.setViewportSize({ width: 390, height: 844 });
    await page.waitForTimeout(400);
    await expect(title(page)).toHaveText('crane');
    await expect(page.locator('video')).toBeInViewport({ ratio: 1 });
  });

  test('follows the finger down, comes back when let go slowly and goes when flicked', async ({ page, finger }) => {
    await open(page, 'site-1');
    const top = (await topOf(page)) ?? 0;
    await finger.down(middle);
    await finger.move({ x: middle.x, y: middle.y + 200 }, 200);
    // The finger holds 200 below where it began. The picture needs to follow by more than 150,
    // which leaves room for a start that is noticed late.
    await expect.poll(() => topOf(page)).toBeGreaterThan(top + 150);
    await expect.poll(() => isSeen(page)).toBe(false);
    // The finger rests before it leaves, so no speed remains and the carousel comes back instead
    // of closing.
    await page.waitForTimeout(150);
    await finger.up();
    await expect.poll(() => topOf(page)).toBe(top);
    await expect.poll(() => isSeen(page)).toBe(true);

    // A machine busy with other tests may take the end of a flick for a rest.
    await expect(async () => {
      // This is 160 pixels in 80 ms, fast enough for a flick. The short timeout in the next line
      // ends a failed try soon, so that another one can begin.
      await finger.drag(middle, { x: middle.x, y: middle.y + 160 }, 80);
      await expect(page.getByRole('dialog')).toHaveCount(0, { timeout: 1000 });
    }).toPass();
    // After a flick the carousel must be able to open again, on another picture.
    await open(page, 'plan-1');
  });

  test('hides its bars by a tap, and closes by its button and the back button', async ({ page, finger }) => {
    await open(page, 'site-1');
    const close = page.getByRole('button', { name: 'close' });
    await finger.tap(middle);
    await expect(close).toHaveCount(0);
    // The second tap brings the bars back, and with them the button that the next line needs.
    await finger.tap(middle);
    await close.tap();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await open(page, 'site-5');
    await page.keyboard.press('Escape');
    await expect(page.getByRole('dialog')).toHaveCount(0);
  });
});

test.describe('Among hundreds of pages', () => {
  // The story writes down each page that is reached, by its position in the list, and the closing
  // at the end.
  const reports = (page: Page) => page.locator('#reports');

  test('the carousel opens on the wanted one, jumps to any and closes when none is left', async ({
    page,
    openStory,
    finger,
  }) => {
    await openStory('media/pages');
    await expect(page.locator('#page-400')).toBeInViewport({ ratio: 1 });
    expect((await page.getByRole('button', { name: 'close' }).boundingBox())?.x).toBe(44 + 8);
    await page.waitForTimeout(500);
    await finger.drag({ x: 330, y: 420 }, { x: 60, y: 425 }, 120);
    await expect(page.locator('#page-401')).toBeInViewport({ ratio: 1 });
    await page.getByRole('button', { name: '3', exact: true }).tap();
    await expect(page.locator('#page-3')).toBeInViewport({ ratio: 1 });
    // Once the first page is gone, the page in sight moves from position 3 to 2. It stays in
    // sight, and its new position is reported.
    await page.getByRole('button', { name: 'Drop first' }).tap();
    await expect(reports(page)).toHaveText('page 400, page 401, page 3, page 2');
    await expect(page.locator('#page-3')).toBeInViewport({ ratio: 1 });
    // Cutting "page-3" leads back to "page-2". As the list has lost its first page, that one is
    // now at position 1, hence "page 1" in the last report.
    await page.getByRole('button', { name: 'Cut' }).tap();
    await expect(page.locator('#page-2')).toBeInViewport({ ratio: 1 });
    await page.getByRole('button', { name: 'Cut' }).tap();
    await expect(reports(page)).toHaveText('page 400, page 401, page 3, page 2, page 1, close');
  });

  test('one without bars opens on the first for a page that was not found, and lets nobody close it', async ({
    page,
    openStory,
    finger,
  }) => {
    await openStory('media/plainPages');
    await expect(page.locator('#page-0')).toBeInViewport({ ratio: 1 });
    // A tap, a flick and the back button are tried in turn. None of them may close the pages or
    // add to the reports.
    await finger.tap(middle);
    await finger.drag(middle, { x: middle.x, y: middle.y + 160 }, 80);
    await page.keyboard.press('Escape');
    await page.waitForTimeout(300);
    await expect(page.locator('#page-0')).toBeInViewport({ ratio: 1 });
    await expect(page.getByRole('button', { name: 'close' })).toHaveCount(0);
    await expect(reports(page)).toHaveText('page 0');
  });
});

const positionOf = (page: Page) => page.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime);
const isPaused = (page: Page) => page.locator('video').evaluate((video: HTMLVideoElement) => video.paused);
/**
 * Gives the two times beside the bar as they are written: the one reached first, then the one that
 * remains, with a minus.
 */
const times = (page: Page) =>
  page.locator('[role=dialog] input').evaluateAll((inputs) => inputs.map((input) => (input as HTMLInputElement).value));
/** The bar begins and ends beside the two times. */
async function barOf(page: Page) {
  // The bar is reckoned from the boxes of the two times with a gap of 8. If the left one begins at
  // 16 and is 40 wide, the bar starts at 64.
  const [left, right] = await Promise.all(
    [0, 1].map((index) => page.locator('[role=dialog] input').nth(index).boundingBox()),
  );
  if (!left || !right) throw new Error('There is no bar');
  return { start: left.x + left.width + 8, end: right.x - 8, y: left.y + left.height / 2 };
}

test.describe('A video', () => {
  test.beforeEach(async ({ page, openStory }) => {
    await answerPictures(page);
    await openStory('media/album');
    await page.locator('#open-crane').tap();
    // The remaining time shows that the length of the video is known. Before that the dot can't be
    // dragged to a place in it.
    await expect.poll(() => times(page)).toEqual(['0:00', expect.stringMatching(/^-0:0[56]$/)]);
  });

  test('plays from where its dot is dragged, and from the beginning after its end', async ({ page, finger }) => {
    const { start, end, y } = await barOf(page);
    // The handle keeps hold of the object in the page, so the count can be read later, after more
    // seeks. A plain evaluate would bring back a copy that stays at 0.
    const seeks = await page.locator('video').evaluateHandle((video) => {
      const count = { value: 0 };
      video.addEventListener('seeking', () => count.value++);
      return count;
    });
    await finger.down({ x: start, y });
    // The finger also moves 60 pixels above the bar, and the dot has to follow it all the same.
    await finger.move({ x: start + (end - start) * 0.45, y: y - 60 }, 1200);
    await expect.poll(() => times(page)).toEqual(['0:02', '-0:03']);
    // The drag takes 1.2 seconds, and the video may not be made to seek at each movement in it.
    expect(await seeks.evaluate(({ value }) => value)).toBeLessThan(5);
    await finger.up();
    await expect.poll(() => positionOf(page)).toBeGreaterThan(2.5);
    // The video wasn't playing before the drag, so letting go must not start it.
    expect(await isPaused(page)).toBe(true);

    await page.getByRole('button', { name: 'play' }).tap();
    await expect(page.getByRole('button', { name: 'pause' })).toBeVisible();
    // Slowly: a browser takes the first tap after a flick for the end of a scroll.
    await finger.drag({ x: (start + end) / 2 + 10, y }, { x: end + 40, y }, 600);
    // The finger went 40 pixels past the end of the bar, and the time stops at the end.
    await expect.poll(async () => (await times(page))[1]).toBe('-0:00');
    await page.waitForTimeout(300);
    expect(await isPaused(page)).toBe(true);
    await page.getByRole('button', { name: 'play' }).tap();
    // Played again from its end, the video has to be back near the beginning.
    await expect.poll(() => positionOf(page)).toBeLessThan(2);
    expect(await isPaused(page)).toBe(false);
  });

  test('goes on after a touch that drags nothing, and stops when its page is left', async ({ page, finger }) => {
    await page.getByRole('button', { name: 'play' }).tap();
    await expect.poll(() => positionOf(page)).toBeGreaterThan(0.5);
    const { start, y } = await barOf(page);
    await finger.down({ x: start + 20, y });
    // The video halts as long as the finger holds the dot, and goes on afterwards because it was
    // playing before.
    await expect.poll(() => isPaused(page)).toBe(true);
    await finger.up();
    await expect.poll(() => isPaused(page)).toBe(false);
    // The swipe runs across the picture and not along the bar, so it turns the page.
    await finger.drag({ x: 330, y: 420 }, { x: 60, y: 425 }, 120);
    await expect(page.locator('#title')).toHaveText('plan-1');
    await expect.poll(() => isPaused(page)).toBe(true);
  });
});

test('A video that cannot be played says so', async ({ page, openStory }) => {
  await answerPictures(page);
  // Set before the story opens, so that the first request for the video already gets a body that
  // is no video.
  await page.route(/\.webm/, (route) => route.fulfill({ body: 'no video' }));
  await openStory('media/album');
  await page.locator('#open-crane').tap();
  await expect(page.getByText("The video can't be played")).toBeVisible();
});

test('A video that is still on its way keeps its dot at the beginning', async ({ page, openStory, finger }) => {
  await answerPictures(page);
  let release = () => {};
  const isReleased = new Promise<void>((resolve) => {
    release = resolve;
  });
  // The request is held until the release, which keeps the length of the video unknown for as long
  // as the test needs.
  await page.route(/\.webm/, async (route) => {
    await isReleased;
    await route.continue();
  });
  await openStory('media/album');
  await page.locator('#open-crane').tap();
  // Without a known length the remaining time is "-0:00". Once loaded it reads 5 or 6 seconds.
  await expect.poll(() => times(page)).toEqual(['0:00', '-0:00']);
  const { start, end, y } = await barOf(page);
  const middle = { x: (start + end) / 2, y };
  await finger.drag({ x: start, y }, middle);
  release();
  // The whole length remains, so the drag made too early has not moved the dot.
  await expect.poll(async () => (await times(page))[1]).toMatch(/^-0:0[56]$/);
  await finger.drag({ x: start, y }, middle);
  // The same drag now works: half of a video of at least 5 seconds lies beyond 2.
  await expect.poll(() => positionOf(page)).toBeGreaterThan(2);
});
