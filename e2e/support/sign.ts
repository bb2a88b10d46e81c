import type { Page } from '@playwright/test';
import type { Finger } from './finger';

/** Draws a dot on the open sheet and two quick strokes behind it, as names end. */
export async function drawSignature(page: Page, finger: Finger): Promise<void> {
  const place = page.getByTestId('signature-sheet');
  // Its panel is still on its way.
  await place.tap({ trial: true });
  const sheet = await place.boundingBox();
  if (!sheet) throw new Error('There is nothing to sign on.');
  const at = (x: number, y: number) => ({ x: sheet.x + x * sheet.width, y: sheet.y + y * sheet.height });
  await finger.tap(at(0.1, 0.6));
  await finger.drag(at(0.2, 0.3), at(0.7, 0.6));
  await finger.drag(at(0.3, 0.8), at(0.9, 0.7));
}
