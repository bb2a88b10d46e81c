/*
 * Touches the buttons of one gallery story and reads their colour and a counter, to see how fast
 * they answer and which touches count.
 */
import { expect, test } from '../support/gallery';

test('A button shows within a frame that it is touched, and takes touches beside it', async ({
  page,
  openStory,
  finger,
}) => {
  await openStory('button/presses');
  const button = page.locator('#press');
  const box = await button.boundingBox();
  if (!box) throw new Error('No button');
  await finger.down({ x: box.x + 20, y: box.y + 20 });
  // The colour is read in the next animation frame while the finger is still down, so a slow
  // change of colour fails.
  const look = await button.evaluate(
    (element) =>
      new Promise<string>((resolve) => requestAnimationFrame(() => resolve(getComputedStyle(element).backgroundColor))),
  );
  expect(look).toBe('rgb(91, 116, 219)');
  await finger.up();
  await expect(page.locator('#count')).toHaveText('1');

  const small = await page.locator('#small').boundingBox();
  if (!small) throw new Error('No small button');
  // This is 6 pixels below the button's lower edge and still counts.
  await finger.tap({ x: small.x + small.width / 2, y: small.y + small.height + 6 });
  await expect(page.locator('#count')).toHaveText('2');
  // Forcing skips the checks that would otherwise hold back the tap, and the count must stay at 2.
  await page.locator('#loading').tap({ force: true });
  await expect(page.locator('#count')).toHaveText('2');
});
