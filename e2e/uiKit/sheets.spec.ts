/*
 * Drives the sheet stories of the gallery with a finger, a mouse and keys, and checks where the
 * sheet lies on an 844 px high screen. Tests open a story, mostly call openSheet, and take the
 * resting place it returns as the zero from which later movements are measured. Positions are
 * polled where the sheet may still be moving and read once where it must already be still. Escape
 * plays the part of the back button.
 */
import type { Page } from '@playwright/test';
import { expect, test } from '../support/gallery';

const sheetOf = (page: Page) => page.getByRole('dialog');
/**
 * Half of the 390 px width, so that touches land in the middle of a sheet.
 */
const middle = 195;

/**
 * Throws when there is no box to measure. Inside toPass that only leads to another try, so
 * openSheet can call this before the sheet has appeared.
 */
async function topOf(page: Page): Promise<number> {
  const box = await sheetOf(page).boundingBox();
  if (!box) throw new Error('The sheet is gone');
  return box.y;
}
/** Waits until the sheet has come to rest. */
async function openSheet(page: Page, opener = '#open'): Promise<number> {
  await page.locator(opener).tap();
  await expect(async () => {
    const before = await topOf(page);
    // Two readings 60 ms apart must agree. The check against 844 rules out a sheet that is still
    // entirely below the screen, where it would be just as motionless.
    await page.waitForTimeout(60);
    expect(before).toBeLessThan(844);
    expect(await topOf(page)).toBe(before);
  }).toPass();
  return topOf(page);
}

type Box = { y: number; height: number } | null;
/**
 * A missing box counts as 0. For a footer that makes the comparison with the field fail, so the
 * surrounding toPass tries again.
 */
const bottomOf = (box: Box) => (box ? box.y + box.height : 0);

/** As some browsers tell that a keyboard lies over the page. */
function coverPage(height: number): void {
  // Runs in the browser, so it can use nothing from this module. Only the visual viewport shrinks:
  // with 300 covered it reports 544 while innerHeight stays 844. Redefining the property fires no
  // event, hence the resize sent by hand.
  Object.defineProperty(window.visualViewport, 'height', { value: innerHeight - height });
  window.visualViewport?.dispatchEvent(new Event('resize'));
}

test.describe('A bottom sheet', () => {
  test('follows the finger pixel by pixel, resists above its top and springs back when let go', async ({
    page,
    openStory,
    finger,
  }) => {
    await openStory('sheets/action-sheet');
    const top = await openSheet(page);
    await finger.down({ x: middle, y: top + 40 });
    // The finger went down at top + 40, so 280 - 40 = 240 px of travel must move the sheet by
    // exactly 240.
    await finger.move({ x: middle, y: top + 280 });
    await expect.poll(() => topOf(page)).toBe(top + 240);
    // This is 20 px above where the finger began, yet the sheet stays at its top.
    await finger.move({ x: middle, y: top + 20 });
    await expect.poll(() => topOf(page)).toBe(top);
    await finger.move({ x: middle, y: top + 160 });
    await expect.poll(() => topOf(page)).toBe(top + 120);
    await finger.up();
    await expect.poll(() => topOf(page)).toBe(top);
    await expect(page.locator('#choice')).toHaveText('');
  });

  test('closes when flicked away, or dragged most of the way', async ({ page, openStory, finger }) => {
    await openStory('sheets/form');
    const top = await openSheet(page);
    await finger.drag({ x: middle, y: top + 20 }, { x: middle, y: top + 180 }, 50);
    await expect(sheetOf(page)).toHaveCount(0);

    await openSheet(page);
    // The height is measured only now, at rest; the top from the first opening is used again, as
    // the sheet comes to rest in the same place.
    const { height } = (await sheetOf(page).boundingBox()) ?? { height: 0 };
    await finger.down({ x: middle, y: top + 20 });
    // The finger travels 20 px more than 70% of the height: 300 px for a sheet of 400.
    await finger.move({ x: middle, y: top + 40 + height * 0.7 }, 400);
    // The pause takes the speed out of the gesture, so it is the distance that closes the sheet
    // and not a flick.
    await page.waitForTimeout(150);
    await finger.up();
    await expect(sheetOf(page)).toHaveCount(0);
  });

  test('scrolls its content, and goes down with a finger that has nothing left to scroll', async ({
    page,
    openStory,
    finger,
  }) => {
    await openStory('sheets/form');
    const top = await openSheet(page, '#open-long');
    const line = page.getByText('4. Mark as read', { exact: true });
    const before = (await line.boundingBox())?.y ?? 0;
    await finger.drag({ x: middle, y: 600 }, { x: middle, y: 400 });
    // Half of the 200 px is enough, since a drag need not scroll by its full length.
    await expect.poll(async () => (await line.boundingBox())?.y ?? 0).toBeLessThan(before - 100);
    // Only 50 px back, less than the 100 or more scrolled before: the content can still take it
    // all, so the sheet must not move.
    await finger.drag({ x: middle, y: 400 }, { x: middle, y: 450 });
    expect(await topOf(page)).toBe(top);

    await finger.drag({ x: middle, y: 300 }, { x: middle, y: 800 });
    // The line moves with the sheet as well as with the content, so its old position means that
    // both are back.
    await expect.poll(async () => (await line.boundingBox())?.y).toBe(before);
    // A new touch that begins with the content at its start: now the sheet itself has to follow.
    await finger.down({ x: middle, y: 300 });
    await finger.move({ x: middle, y: 400 });
    await expect.poll(() => topOf(page)).toBeGreaterThan(top + 50);
    await finger.up();
  });

  test('closes by a tap outside, which presses nothing behind it, and by the back button', async ({
    page,
    openStory,
    finger,
  }) => {
    await openStory('sheets/action-sheet');
    await openSheet(page);
    const behind = await page.locator('#behind').boundingBox();
    const point = { x: middle, y: (behind?.y ?? 0) + 10 };
    await finger.tap(point);
    // The second tap may arrive while the sheet is still leaving, and mustn't reach the button
    // behind it either.
    await finger.tap(point);
    await expect(sheetOf(page)).toHaveCount(0);

    await openSheet(page);
    await page.keyboard.press('Escape');
    await expect(sheetOf(page)).toHaveCount(0);
    await expect(page.locator('#presses')).toHaveText('0 presses, 0 back presses');
    // With the sheet gone, the same key and the same point do reach the page. This shows that the
    // zeros above were not due to a tap that missed.
    await page.keyboard.press('Escape');
    await finger.tap(point);
    await expect(page.locator('#presses')).toHaveText('1 presses, 1 back presses');
  });

  test('opens again while it is closing', async ({ page, openStory, finger }) => {
    await openStory('sheets/stubborn');
    const top = await openSheet(page);
    await page.locator('#state').waitFor();
    await page.keyboard.press('Escape');
    // The owner in this story refuses the first request and grants the second, which gives 2
    // requests but 1 closing.
    await page.keyboard.press('Escape');
    await expect(sheetOf(page)).toHaveCount(0);
    await expect(page.locator('#requests')).toHaveText('2 requests, closed 1 times');

    await page.locator('#reopen').tap();
    // Long enough for a late end of the earlier closing to show itself, by taking the sheet away
    // again or by raising the counts.
    await page.waitForTimeout(1200);
    await expect(page.locator('#state')).toHaveText('entered');
    expect(await topOf(page)).toBe(top);
    await expect(page.locator('#requests')).toHaveText('2 requests, closed 1 times');
    await finger.tap({ x: middle, y: 20 });
    await expect(sheetOf(page)).toHaveCount(0);
  });

  test('comes back when its owner refuses to close it', async ({ page, openStory, finger }) => {
    await openStory('sheets/stubborn');
    const top = await openSheet(page);
    // Nearly to the lower edge at 844, so the sheet does ask to be closed; the count proves that
    // it asked and was refused.
    await finger.drag({ x: middle, y: top + 20 }, { x: middle, y: 830 });
    await expect(page.locator('#requests')).toHaveText('1 requests, closed 0 times');
    await expect.poll(() => topOf(page)).toBe(top);
  });

  // In the first way the layout keeps its 844 px and only the visual viewport tells of the
  // keyboard; in the second the whole page becomes 544 px high.
  for (const [way, showKeyboard] of [
    ['lies over the page', (page: Page) => page.evaluate(coverPage, 300)],
    ['makes the page smaller', (page: Page) => page.setViewportSize({ width: 390, height: 844 - 300 })],
  ] as const) {
    test(`keeps its field above a keyboard that ${way}`, async ({ page, openStory }) => {
      await openStory('sheets/form');
      // Focus begins behind the sheet, so that opening it has something to take away.
      await page.getByTestId('behind-field').tap();
      await openSheet(page, '#open-long');
      await expect(page.getByTestId('behind-field')).not.toBeFocused();
      const field = page.getByTestId('field');
      await field.tap();
      await showKeyboard(page);
      const footer = page.getByRole('button', { name: 'Validate' });
      // At rest: on its way up the sheet passes through other places.
      await expect(async () => {
        const end = bottomOf(await footer.boundingBox());
        expect(bottomOf(await field.boundingBox())).toBeLessThan(end);
        expect(end).toBeLessThan(844 - 300);
      }).toPass();
    });
  }

  test('gives a field that asks for it the keyboard', async ({ page, openStory }) => {
    await openStory('sheets/form');
    await page.getByTestId('behind-field').tap();
    await openSheet(page, '#open-focused');
    await expect(page.getByTestId('field')).toBeFocused();
  });
});

test('A mouse that drags a sheet by one of its rows does not press the row', async ({ page, openStory }) => {
  await openStory('sheets/action-sheet');
  const top = await openSheet(page);
  const row = await page.getByRole('button', { name: 'Share' }).boundingBox();
  const y = (row?.y ?? 0) + 20;
  await page.mouse.move(middle, y);
  // At once: the browser keeps its timers back until it has answered a press.
  await Promise.all([page.mouse.down(), page.mouse.move(middle, y + 60, { steps: 5 })]);
  // A hand that rests before it lets go: otherwise this would be a flick.
  await page.waitForTimeout(200);
  // The last movement is a single pixel after a rest, so the release is slow and the sheet springs
  // back.
  await page.mouse.move(middle, y + 61);
  await page.mouse.up();
  await expect.poll(() => topOf(page)).toBe(top);
  // A click after the drag must still count: whatever holds back the press of a drag may not
  // swallow the next one.
  await page.getByRole('button', { name: 'Share' }).click();
  await expect(page.locator('#choice')).toHaveText('share');
});

test('A row of an action sheet closes it and then acts, once', async ({ page, openStory, finger }) => {
  await openStory('sheets/action-sheet');
  await openSheet(page);
  await page.getByRole('button', { name: 'More options' }).tap();
  // Measured only after "More options" has been tapped, as this row is reached through it.
  const row = await page.getByRole('button', { name: 'Directions' }).boundingBox();
  const point = { x: middle, y: (row?.y ?? 0) + 20 };
  await finger.tap(point);
  await expect(page.locator('#choice')).toHaveText('itinerary');
  await expect(sheetOf(page)).toHaveCount(0);
});

test('A page over everything keeps its close button below the status bar, and the keyboard away', async ({
  page,
  openStory,
}) => {
  await openStory('sheets/overlay', { top: 40 });
  const behind = page.getByRole('textbox', { name: 'Behind' });
  // Pressing a key on a locator focuses it first, so the field behind has the focus when the page
  // opens over it.
  await behind.press('Enter');
  const close = sheetOf(page).getByRole('button');
  await expect(close).toBeInViewport({ ratio: 1 });
  expect((await close.boundingBox())?.y).toBeGreaterThan(40);
  await expect(behind).not.toBeFocused();
  await close.tap();
  await expect(sheetOf(page)).toHaveCount(0);
});
