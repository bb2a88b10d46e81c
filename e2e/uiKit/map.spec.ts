import type { Locator, Page } from '@playwright/test';
import { expect, test } from '../support/gallery';

const cluster = (page: Page, count: number) => page.getByRole('button', { name: String(count), exact: true });
const said = (page: Page) => page.getByTestId('said');

async function middleOf(marker: Locator): Promise<number> {
  const box = await marker.boundingBox();
  return box ? box.x + box.width / 2 : Number.NaN;
}

test('A press on a cluster leads closer to what it holds, as long as that can part', async ({ openStory, page }) => {
  await openStory('map/sites');
  await cluster(page, 3).tap();
  await expect(said(page)).toHaveText('63 in sight. 3 sites at one place');
  await cluster(page, 40).tap();
  await expect(said(page)).toHaveText(/^\d\d in sight. 40 sites$/);
  await expect(cluster(page, 40)).toBeHidden();
});

test('A finger moves the map, and what lies on it keeps its place', async ({ openStory, page, finger }) => {
  await openStory('map/sites');
  const marker = cluster(page, 40);
  const before = await middleOf(marker);
  await finger.down({ x: 300, y: 600 });
  await finger.move({ x: 200, y: 600 });
  // Held still, it doesn't fling the map.
  await finger.move({ x: 200, y: 600 }, 200);
  await finger.up();
  await expect.poll(async () => before - (await middleOf(marker))).toBeCloseTo(100, -1);
});

test('On both sides of the date line a map shows what is near', async ({ openStory, page }) => {
  await openStory('map/dateLine');
  await expect(said(page)).toHaveText('2 in sight. ');
  const [west, east] = [await middleOf(page.getByLabel('site-0')), await middleOf(page.getByLabel('site-1'))];
  expect(west).toBeGreaterThan(0);
  expect(east).toBeGreaterThan(west);
  expect(east).toBeLessThan(390);
});
