/*
 * Drags rows by their names and reads the resulting order from one text, in which a bar separates
 * the two lists. Positions are measured anew before each gesture, because rows shift while another
 * one is held or dropped. The pauses matter as much as the moves: with a hold the finger takes the
 * row along, without one it scrolls the list.
 */
import type { Page } from '@playwright/test';
import type { Point } from '../support/finger';
import { expect, test } from '../support/gallery';

/** In milliseconds. */
const A_MOMENT = 400;

async function placeOf(page: Page, name: string, offset: Partial<Point> = {}): Promise<Point> {
  const box = await page.getByText(name, { exact: true }).first().boundingBox();
  if (!box) throw new Error(`${name} is gone`);
  // The point lies 20 pixels into the text and halfway down, before the offset is added.
  return { x: box.x + 20 + (offset.x ?? 0), y: box.y + box.height / 2 + (offset.y ?? 0) };
}

test('A row that is held goes where it is put, in its list or in another one', async ({ page, openStory, finger }) => {
  await openStory('orderableList/lists');
  const order = page.locator('#order');
  await finger.down(await placeOf(page, 'Formwork'));
  await page.waitForTimeout(A_MOMENT);
  // Eight pixels below the middle of Concrete means after it; eight above the middle, as with Roof
  // further down, means before.
  await finger.move(await placeOf(page, 'Concrete', { y: 8 }));
  await page.waitForTimeout(A_MOMENT);
  await finger.up();
  await expect(order).toHaveText('Rebar Concrete Formwork Scaffolding | Roof Windows');

  await finger.down(await placeOf(page, 'Rebar'));
  await page.waitForTimeout(A_MOMENT);
  await finger.move(await placeOf(page, 'Roof'));
  // The place that it left has folded, and the list below has come up.
  await page.waitForTimeout(A_MOMENT);
  await finger.move(await placeOf(page, 'Roof', { y: 8 }));
  await page.waitForTimeout(A_MOMENT);
  await finger.up();
  await expect(order).toHaveText('Rebar Concrete Formwork Scaffolding | Roof Rebar Windows');

  // This starts 30 pixels left of the name (20 - 50), where a row follows the finger without being
  // held first.
  await finger.drag(await placeOf(page, 'Windows', { x: -50 }), await placeOf(page, 'Roof', { y: -8 }));
  await expect(order).toHaveText(/\| Windows Roof Rebar$/);
});

test('A long list scrolls under a finger, and by itself while a row is held at its edge', async ({
  page,
  openStory,
  finger,
}) => {
  await openStory('orderableList/long');
  // Without the exact match, "Task 1" would also find "Task 10" and its like.
  const first = page.getByText('Task 1', { exact: true });
  await finger.drag(await placeOf(page, 'Task 5'), { x: 60, y: 100 });
  await expect(first).not.toBeInViewport();
  // A finger that stops a list on its way scrolls it, however long it stays.
  await page.waitForTimeout(A_MOMENT * 3);

  await finger.down(await placeOf(page, 'Task 10'));
  await page.waitForTimeout(A_MOMENT);
  // The finger rests near the lower edge and moves no more, so whatever brings Task 40 into view
  // is the list's own scrolling.
  await finger.move({ x: 60, y: 830 });
  await expect(page.getByText('Task 40')).toBeInViewport();
  await finger.up();
  const [last, moved] = [await placeOf(page, 'Task 40'), await placeOf(page, 'Task 10')];
  expect(moved.y).toBeGreaterThan(last.y);
});
