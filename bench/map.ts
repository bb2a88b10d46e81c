/*
 * Measures a map of thousands of markers: the frames while a finger drags it, and the time
 * clusters take after a zoom. For the first, the gallery is opened with its map tiles answered
 * from memory. The second is handed to compareTasks, with the names of two tasks for the page of
 * markers.
 */
import type { Browser } from '@playwright/test';
import { Finger } from '../e2e/support/finger';
import { serveFolder } from '../e2e/support/serveFolder';
import { createBudgets } from '../service/limits';
import { createMaps } from '../service/maps';
import { builds } from './support/builds';
import { compareTasks } from './support/compareTasks';
import { measureFrames } from './support/frames';
import { phone } from './support/phone';
import { percentile } from './support/statistics';
import type { Comparison, Measures } from './types';

const moves = 12;

async function measureMoves(browser: Browser): Promise<Comparison> {
  const { url } = await serveFolder(builds.gallery);
  const page = await (await browser.newContext(phone)).newPage();
  const maps = createMaps({}, createBudgets());
  const body = await maps.drawPicture({ latitude: 50.63, longitude: 3.06 }, { width: 512, height: 512 });
  await maps.close();
  // One picture, drawn beforehand, answers every request for a tile, so neither drawing nor a
  // network plays a part. The route has to stand before the page is opened, or the first tiles
  // would miss it.
  await page.route('**/map-tiles/**', (route) => route.fulfill({ body, contentType: 'image/jpeg' }));
  await page.goto(`${url}/#map/thousands`);
  await page.getByRole('button').first().waitFor();
  const finger = await Finger.of(page);
  // The pause after each drag lies inside the measured action, so the frames of the gliding map
  // count too.
  const frames = await measureFrames(page, async () => {
    for (let move = 0; move < moves; move += 1) {
      const [left, right] = [
        { x: 60, y: 250 },
        { x: 330, y: 560 },
      ];
      // Even moves go from right to left and odd ones back. After 12 moves, six each way, the map
      // has not wandered off from its markers.
      await (move % 2 ? finger.drag(left, right, 300) : finger.drag(right, left, 300));
      // It glides on.
      await page.waitForTimeout(500);
    }
  });
  return { ours: percentile(frames, 0.95), goal: { milliseconds: 17 } };
}

export const measures: Measures = {
  'A finger moves a map of 5,000 markers, 95 of 100 frames': measureMoves,
  '5,000 markers form other clusters after a zoom (bare: the clustering library alone)': async (browser) => ({
    ...(await compareTasks(browser, 'markers', 'findClusters', 'askLibrary')),
    goal: { times: 1.3 },
  }),
};
