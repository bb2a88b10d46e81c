/*
 * Presses, drags and reads a map of the gallery. Clusters are found by the number they show, and a
 * line of text on the page tells what is in sight and what was pressed. The last test also feeds
 * the map with overlay files of its own and watches which hosts are asked.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, test } from '../support/gallery';

/**
 * The name has to match exactly, since 3 would otherwise find 63 too.
 */
const cluster = (page: Page, count: number) => page.getByRole('button', { name: String(count), exact: true });
const said = (page: Page) => page.getByTestId('said');

/**
 * Measures from left to right only. A marker without a box gives NaN, which meets none of the
 * comparisons made with it.
 */
async function middleOf(marker: Locator): Promise<number> {
  const box = await marker.boundingBox();
  return box ? box.x + box.width / 2 : Number.NaN;
}

test('A press on a cluster leads closer to what it holds, as long as that can part', async ({ openStory, page }) => {
  await openStory('map/sites');
  await cluster(page, 3).tap();
  // These three share one place, so coming closer could not part them and the map names them
  // instead.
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
  // The finger went from 300 to 200, so the marker must have moved 100 to the left. A precision of
  // -1 allows less than 5 either way.
  await expect.poll(async () => before - (await middleOf(marker))).toBeCloseTo(100, -1);
});

test('On both sides of the date line a map shows what is near', async ({ openStory, page }) => {
  await openStory('map/dateLine');
  await expect(said(page)).toHaveText('2 in sight. ');
  // The longitudes jump from 180 to -180 between the two sites. They still have to lie side by
  // side, in this order, within a width of 390.
  const [west, east] = [await middleOf(page.getByLabel('site-0')), await middleOf(page.getByLabel('site-1'))];
  expect(west).toBeGreaterThan(0);
  expect(east).toBeGreaterThan(west);
  expect(east).toBeLessThan(390);
});

/**
 * KML writes colours as alpha, blue, green, red, so ff3b5fec is the stroke #ec5f3b looked for
 * below. The link to another host is there to see that it isn't followed.
 */
const area = `<kml><Placemark><Style><LineStyle><color>ff3b5fec</color></LineStyle></Style><Polygon><outerBoundaryIs><LinearRing>
  <coordinates>2,50 4,50 4,51 2,50</coordinates></LinearRing></outerBoundaryIs></Polygon></Placemark>
  <NetworkLink><Link><href>https://elsewhere.example/more.kml</href></Link></NetworkLink></kml>`;

test('An overlay is drawn when it is switched on, and one that cannot be read says so', async ({ openStory, page }) => {
  const files: Record<string, string> = { Pipes: area, Zipped: 'PK\u0003\u0004' };
  const asked: string[] = [];
  page.on('request', (request) => asked.push(new URL(request.url()).hostname));
  // The name in the address picks the answer: a request that ends in "Pipes.kml" gets the entry
  // "Pipes".
  await page.route('**/storage/*.kml', (route) =>
    route.fulfill({ body: files[/(\w+)\.kml$/.exec(route.request().url())?.[1] ?? ''] }),
  );
  await openStory('map/sites');
  const choose = async (name: string) => {
    await page.getByLabel('Menu').tap();
    await page.getByText(name, { exact: true }).tap();
    await expect(page.getByText('Pick KML overlays')).toBeHidden();
  };
  const drawn = page.locator('path[stroke="#ec5f3b"]');
  await choose('Pipes');
  await expect(drawn).toBeVisible();
  await choose('Zipped');
  await expect(page.getByText("This layer can't be shown on the map")).toBeVisible();
  // Choosing the same overlay a second time switches it off.
  await choose('Pipes');
  await expect(drawn).toBeHidden();
  expect(asked).not.toContain('elsewhere.example');
});
