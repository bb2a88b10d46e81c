/*
 * Draws one map tile as an SVG and turns it into a WebP picture. The ground comes from the
 * landscape or the street level depending on the zoom, and the names of towns are laid over it.
 * What the labels and the landscape need is prepared once for each drawer and then serves all of
 * its tiles.
 */
import sharp from 'sharp';
import type { Gazetteer, Town } from '../towns';
import { createLabels, textSize } from './labels';
import { createLandscape } from './landscape';
import { colors, density, lettering, size, type Tile, toTile } from './look';
import { drawStreetLevel } from './streetLevel';

/** From here on the outlines would lie: they are off by half a kilometre. */
const firstStreetZoom = 14;

function drawName(town: Town, tile: Tile): string {
  const { x, y } = toTile(town, tile);
  const color = town.population > 1e5 ? colors.city : colors.text;
  // The same textSize measures the boxes in the labels code, so changing the size here alone would
  // let names be cut off at the edges of tiles.
  const style = { size: textSize(town, tile.z) * density, color, halo: colors.land };
  return `<circle cx="${x.toFixed(1)}" cy="${y.toFixed(1)}" r="4.5" fill="#fff" stroke="${color}" stroke-width="3"/>${lettering.write(town.name, x, y - 14, style)}`;
}

/** Draws a square of the world as a picture. */
export function createTileDrawer(gazetteer: Gazetteer) {
  const namedOn = createLabels(gazetteer);
  const drawLandscape = createLandscape(gazetteer);
  return function drawTile(tile: Tile): Promise<Buffer> {
    // Zoom 13 still gets the landscape, zoom 14 the streets.
    const ground = tile.z < firstStreetZoom ? drawLandscape(tile) : drawStreetLevel(gazetteer, tile);
    // Names come last in the SVG, because later elements cover earlier ones.
    const names = namedOn(tile).map((town) => drawName(town, tile));
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" fill="none">${ground}${names.join('')}</svg>`;
    return sharp(Buffer.from(svg)).webp({ quality: 82, effort: 2, smartSubsample: true }).toBuffer();
  };
}
