import sharp, { type Create, type OverlayOptions } from 'sharp';
import { type Tile, size as tilePixels } from './drawing/look';
import { type Place, toWorld } from './geometry';
import { isTile, type Picture } from './tiles';

const pinHeight = 96;
/** As on the app's maps, its tip at the middle of the lower edge. */
const pin = `<svg xmlns="http://www.w3.org/2000/svg" width="72" height="${pinHeight}" viewBox="0 0 36 48">
  <path d="M0 18a18 18 0 0 1 36 0C36 27.293 21.221 45.263 19.535 47.282a2 2 0 0 1-3.07 0C14.779 45.263 0 27.293 0 18Z" fill="#2546CF"/>
  <circle cx="18" cy="18" r="6" fill="#fff"/></svg>`;

type ReadTile = (tile: Tile) => Promise<Picture>;
type Look = { width: number; height: number; zoom: number };

export async function drawPicture(readTile: ReadTile, place: Place, { width, height, zoom }: Look): Promise<Buffer> {
  const world = toWorld(place);
  const count = 2 ** zoom;
  const left = Math.round(world.x * count * tilePixels - width / 2);
  const top = Math.round(world.y * count * tilePixels - height / 2);
  const parts: Promise<OverlayOptions>[] = [];
  for (let column = Math.floor(left / tilePixels); column * tilePixels < left + width; column++) {
    for (let y = Math.floor(top / tilePixels); y * tilePixels < top + height; y++) {
      // The world goes on beyond the date line, but not beyond its poles.
      const tile = { z: zoom, x: (column + count) % count, y };
      if (y < 0 || !isTile(tile)) continue;
      parts.push(
        readTile(tile).then(async ({ content }) => ({
          // Those of other servers may have half the pixels.
          input: await sharp(content).resize(tilePixels, tilePixels).toBuffer(),
          left: column * tilePixels - left + tilePixels,
          top: y * tilePixels - top + tilePixels,
        })),
      );
    }
  }
  // Tiles reach beyond the picture, which nothing that is laid on it may.
  const ground = { width: width + 2 * tilePixels, height: height + 2 * tilePixels, channels: 3, background: '#f5f2ec' };
  const whole = await sharp({ create: ground as Create })
    .composite(await Promise.all(parts))
    .png()
    .toBuffer();
  return sharp(whole)
    .extract({ left: tilePixels, top: tilePixels, width, height })
    .composite([{ input: Buffer.from(pin), left: Math.round(width / 2) - 36, top: Math.round(height / 2) - pinHeight }])
    .jpeg({ quality: 85 })
    .toBuffer();
}
