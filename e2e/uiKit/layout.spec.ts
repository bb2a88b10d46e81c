/*
 * Opens panels and headers of the gallery and checks what closes, what can be pressed and where a
 * title stands. The panel tests stack one panel on another and tell by the upper one's "Save"
 * button whether it is there.
 */
import { expect, test } from '../support/gallery';

test('The back button closes the panel on top first', async ({ page, openStory }) => {
  await openStory('layout/panels');
  await page.locator('#page').tap();
  await page.locator('#above').tap();
  const [below, above] = [page.getByText('Page', { exact: true }).last(), page.getByText('Rising').last()];
  await expect(above).toBeInViewport();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('button', { name: 'Save' })).toHaveCount(0);
  await expect(below).toBeInViewport();
  await page.getByRole('button', { name: 'Close' }).tap();
  await expect(page.locator('#above')).toHaveCount(0);
});

test('A hasty second tap presses nothing in a panel on its way out', async ({ page, openStory, finger }) => {
  await openStory('layout/panels');
  await page.locator('#page').tap();
  // The panel has to stand still before the place of its button is read.
  await page.waitForTimeout(400);
  const above = await page.locator('#above').boundingBox();
  await page.getByRole('button', { name: 'Close' }).tap();
  // The place was noted before the closing began, and the finger touches it without waiting. A
  // locator's tap would wait for the moving button to come to rest.
  await finger.tap({ x: 300, y: (above?.y ?? 0) + 20 });
  await expect(page.locator('#above')).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Save' })).toHaveCount(0);
});

test('A title stands in the middle, which it leaves only to be read in large letters', async ({ page, openStory }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  const title = page.getByRole('heading', { name: 'Einstellungen' });
  const measure = async () => {
    // Without a title the middle and width are 0, which meets neither expectation, so the polling
    // goes on.
    const { x, width } = (await title.boundingBox()) ?? { x: 0, width: 0 };
    return { middle: Math.round(x + width / 2), width };
  };
  await openStory('layout/headers', { language: 'de-DE' });
  // The window is 360 wide, so its middle is 180.
  await expect.poll(async () => (await measure()).middle).toBe(180);
  await openStory('layout/headers', { language: 'de-DE', fontScale: 1.5 });
  await expect.poll(async () => (await measure()).width).toBeGreaterThan(140);
});
