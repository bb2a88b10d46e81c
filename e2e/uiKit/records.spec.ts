/*
 * Fills in the answers of a record by touch and checks what its cards show afterwards. Changes by
 * somebody else are made through buttons of the story while an editor is open, so that both sides
 * meet in one answer. Where timing is the point, raw finger taps replace those of Playwright,
 * which first wait for an element to be still.
 */
import type { Page } from '@playwright/test';
import { expect, test } from '../support/gallery';
import { button } from '../support/page';
import { answerPictures } from '../support/pictures';

/** Behind what is open, where no finger reaches: the buttons of the story do what colleagues do. */
const colleague = (page: Page, action: 'write' | 'lock' | 'unlock') =>
  page.locator(`#${action}`).evaluate((element: HTMLElement) => element.click());

test.beforeEach(({ page }) => answerPictures(page));

test('Ticks in a list last while a colleague changes the same answer, and end with a lock', async ({
  page,
  openStory,
}) => {
  await openStory('records/shared');
  const card = page.locator('#form-trades');
  await card.tap();
  await page.getByRole('checkbox', { name: 'Plumbing' }).tap();
  await colleague(page, 'write');
  // Plumbing is ticked but not confirmed when Lifts arrives, and both have to be ticked
  // afterwards.
  await expect(page.getByRole('checkbox', { checked: true })).toHaveText([/Plumbing/, /Lifts/]);
  await button(page, 'Confirm').tap();
  await expect(card).toHaveText(/^PlumbingLifts/);

  await card.tap();
  await colleague(page, 'lock');
  await expect(page.getByText(/^Answer locked on/)).toBeVisible();
  // The lock reaches the editor while it is open: nothing can be confirmed or ticked any more.
  await expect(button(page, 'Confirm')).toHaveCount(0);
  await expect(page.getByRole('checkbox', { name: 'Plumbing' })).toBeDisabled();
});

test('A single choice is made with one hasty tap, and taken back with another', async ({ page, openStory, finger }) => {
  await openStory('records/filled');
  const card = page.locator('#form-state');
  await card.tap();
  const choice = page.getByRole('radio', { name: 'Under way' });
  // Sooner, both taps could go past the list, which slides in from the side.
  await choice.tap({ trial: true });
  // The point is measured once, because the second tap follows at once, when the list may already
  // be leaving. It must neither undo the first tap nor hit something else.
  const middle = { x: 100, y: ((await choice.boundingBox())?.y ?? 0) + 20 };
  await finger.tap(middle);
  await finger.tap(middle);
  await expect(card).toHaveText(/^.?Under way/);
  await card.tap();
  // Tapping the option that is already chosen clears the answer, and the card invites to select
  // again.
  await choice.tap();
  await expect(card).toHaveText(/Select/);
});

test('A date far away is found by its year, with its time, and can be taken away', async ({ page, openStory }) => {
  await openStory('records/filled');
  const card = page.locator('#form-date');
  await card.tap();
  await button(page, 'January 2027').tap();
  // The way leads from the month to its year, on to a later page of years, and back down through
  // month and day. 2040 is a leap year, so 29 February exists.
  await button(page, '2027').tap();
  await button(page, 'Next').tap();
  await button(page, '2040').tap();
  await button(page, 'February 2040').tap();
  await button(page, 'Wednesday 29 February 2040').tap();
  await button(page, '10').last().tap();
  await button(page, '14:30').tap();
  await button(page, '14:45').tap();
  await button(page, 'OK').tap();
  await expect(card).toHaveText(/29\/02\/2040 14:45/);
  await card.tap();
  await button(page, 'Reset').tap();
  await expect(card).toHaveText(/Select a date/);
});

test('A section closes by its bar, which stays in sight above its editors', async ({ page, openStory, finger }) => {
  await openStory('records/filled');
  await finger.drag({ x: 195, y: 800 }, { x: 195, y: 200 });
  const bar = button(page, 'Defect');
  await expect(bar).toBeInViewport();
  // A tap on a form that still moves only stops it.
  await page.waitForTimeout(1000);
  await bar.tap();
  await expect(page.locator('#form-cost')).toHaveCount(0);
  // Only the editors of the closed section go; this one remains.
  await expect(page.locator('#form-present')).toBeVisible();
  await bar.tap();
  await expect(page.locator('#form-cost')).toHaveCount(1);
});

test('The picture of a description fills the screen, where two taps enlarge it and one finger moves it', async ({
  page,
  openStory,
  finger,
}) => {
  await openStory('records/filled');
  await button(page, 'Open').tap();
  const picture = page.getByRole('dialog').getByTestId('carousel-image-manipulation').locator('img').last();
  // The taps must wait until the picture is fully shown.
  await expect(picture).toHaveCSS('opacity', '1');
  const widthOf = async () => (await picture.boundingBox())?.width ?? 0;
  const leftOf = async () => (await picture.boundingBox())?.x ?? 0;
  const middle = { x: 195, y: 420 };
  await finger.tap(middle);
  await finger.tap(middle);
  // Two taps enlarge the screen width of 390 by 2.5 to 975, and the tolerance is half a pixel.
  await expect.poll(widthOf).toBeCloseTo(390 * 2.5, 0);
  const left = await leftOf();
  await finger.drag(middle, { x: 95, y: 425 });
  // The finger moves 100 pixels to the left, and the picture has to follow by more than 80.
  await expect.poll(leftOf).toBeLessThan(left - 80);
  await finger.tap(middle);
  await finger.tap(middle);
  await expect.poll(widthOf).toBeCloseTo(390, 0);
  // Back at its normal width, the picture no longer pans: a drag down closes the dialog.
  await finger.drag(middle, { x: 200, y: 800 }, 100);
  await expect(page.getByRole('dialog')).toHaveCount(0);
});
