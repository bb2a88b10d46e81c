import type { Page } from '@playwright/test';
import sharp from 'sharp';
import { drawScene } from '../../service/images/drawScene';

/**
 * Answers for the image proxy with drawings of a building site, named such as "site-3". A name without a number isn't
 * stored. An answer waits for what `until` gives for the side of the copy.
 */
export async function answerPictures(page: Page, { until }: { until?: (side: number) => unknown } = {}): Promise<void> {
  await page.route('**/images?*', async (route) => {
    const query = new URL(route.request().url()).searchParams;
    const name = /([^/]+)\.jpg$/.exec(query.get('url') ?? '')?.[1] ?? '';
    const size = query.get('containMax') ?? query.get('coverMax') ?? '';
    const [, scene, seed] = /^(\w+)-(\d+)$/.exec(name) ?? [];
    if (!scene) return route.fulfill({ status: 404 });
    const side = Number(size.split('x')[0]) || 1280;
    const drawing = drawScene(scene as Parameters<typeof drawScene>[0], Number(seed) - 1, { width: 1280, height: 960 });
    const fit = query.has('containMax') ? 'inside' : 'outside';
    const body = await sharp(Buffer.from(drawing))
      .flatten()
      .resize({ width: side, height: side, fit, withoutEnlargement: true })
      .jpeg()
      .toBuffer();
    await until?.(side);
    await route.fulfill({ body, contentType: 'image/jpeg' });
  });
}
