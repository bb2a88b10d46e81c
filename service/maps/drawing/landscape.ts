/*
 * Draws the ground of a tile for the zooms before streets appear, as a piece of SVG without its
 * outer element. Outlines give land, water and borders, and towns add a soft glow where people
 * live. Later shapes cover earlier ones, so the order in the template matters: water, land, glows,
 * rivers, lakes, borders.
 */
import type { Gazetteer } from '../towns';
import { colors, size, type Tile, toTile } from './look';
import { createOutlines, type Shape } from './outlines';

/**
 * The shift divides by eight and rounds down, so 100 becomes 12: the outlines are finer than the
 * whole pixels written here.
 */
const toPath = (shapes: readonly Shape[], isClosed: boolean) =>
  shapes.map((shape) => `M${shape.map(([x, y]) => `${x >> 3} ${y >> 3}`).join('L')}${isClosed ? 'Z' : ''}`).join('');

const [firstTownZoom, lastTownZoom] = [6, 13];
/** A built-up square kilometre houses so many. */
const peopleAtOnePlace = 4500;

/** A glow as wide as the people of a town need: where land is built up, without pretending to know its edge. */
function drawTowns({ around }: Gazetteer, tile: Tile): string {
  const { z, x, y } = tile;
  if (z < firstTownZoom || z > lastTownZoom) return '';
  const width = 1 / 2 ** z;
  // The extra margin brings in towns outside the tile whose glow may still reach into it.
  return around({ x: (x + 0.5) * width, y: (y + 0.5) * width }, width + 0.0006)
    .map((town) => {
      // The radius of a circle with the town's area, widened by half. 450,000 people need 100
      // square kilometres, a radius of 5.6, which becomes about 8.5.
      const kilometres = 1.5 * Math.sqrt(town.population / peopleAtOnePlace / Math.PI);
      // The map stretches the land away from the equator, so the radius is taken as a share of the
      // circle of latitude: at 60 degrees a kilometre covers twice as many pixels as at the
      // equator.
      const radius = (kilometres / (40_075 * Math.cos((town.latitude * Math.PI) / 180))) * 2 ** z * size;
      const at = toTile(town, tile);
      // Leaves out glows too small to notice and those that lie wholly beyond an edge.
      if (radius < 3 || at.x < -radius || at.y < -radius || at.x > size + radius || at.y > size + radius) return '';
      return `<circle cx="${at.x.toFixed(1)}" cy="${at.y.toFixed(1)}" r="${radius.toFixed(1)}" fill="url(#town)"/>`;
    })
    .join('');
}

/** Land and water, as seen from far enough away. */
export function createLandscape(gazetteer: Gazetteer) {
  const outlinesOf = createOutlines();
  return function draw(tile: Tile): string {
    const { land, borders, lakes, rivers } = outlinesOf(tile);
    const thin = tile.z < 4 ? 1 : 2;
    // Used twice, as the land itself and as the clip that keeps the glow of coastal towns off the
    // sea.
    const ground = toPath(land, true);
    return `<radialGradient id="town"><stop offset="0.45" stop-color="${colors.town}"/><stop offset="1" stop-color="${colors.town}" stop-opacity="0"/></radialGradient>
      <rect width="${size}" height="${size}" fill="${colors.water}"/>
      <path d="${ground}" fill="${colors.land}" fill-rule="evenodd" stroke="${colors.shore}" stroke-width="${thin}"/>
      <clipPath id="land"><path d="${ground}" clip-rule="evenodd"/></clipPath>
      <g clip-path="url(#land)">${drawTowns(gazetteer, tile)}</g>
      <path d="${toPath(rivers, false)}" stroke="${colors.water}" stroke-width="${thin + 1}"/>
      <path d="${toPath(lakes, true)}" fill="${colors.water}" stroke="${colors.shore}" stroke-width="${thin}"/>
      <path d="${toPath(borders, false)}" stroke="${colors.border}" stroke-width="${thin}" stroke-dasharray="${tile.z < 5 ? '' : '10 6'}"/>`;
  };
}
