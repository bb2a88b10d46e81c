/*
 * Decides which town names a tile has to draw. Each name gets a box that depends on the town and
 * the zoom alone, so neighbouring tiles agree on it and each draws its part of a name that crosses
 * their edge.
 */
import type { Gazetteer, Town } from '../towns';
import { type Tile, tileSize } from './look';

export type Sized = Pick<Town, 'name' | 'population' | 'x' | 'y'>;

/**
 * Grows by 1.1 for every tenfold of people above 1000 and by 0.35 for each zoom level above 6, up
 * to 20. A town of 100,000 at zoom 10 gets 10.5 + 2.2 + 1.4 = 14.1.
 */
export const textSize = ({ population }: Sized, z: number) =>
  Math.min(20, 10.5 + (Math.log10(Math.max(population, 1000)) - 3) * 1.1 + Math.max(0, z - 6) * 0.35);

export type Box = readonly [left: number, top: number, right: number, bottom: number];

/**
 * The width is an estimate of 0.55 of the text size per letter, so no font is needed. The box
 * reaches further up than down, as the name stands above the town's dot.
 */
export function boxOf(town: Sized, z: number): Box {
  const [x, y] = [town.x * tileSize * 2 ** z, town.y * tileSize * 2 ** z];
  const size = textSize(town, z);
  const half = (town.name.length * size * 0.55) / 2;
  return [x - half, y - size - 8, x + half, y + 6];
}

export const crosses = (one: Box, other: Box, room = 0) =>
  one[0] - room < other[2] && one[2] + room > other[0] && one[1] - room < other[3] && one[3] + room > other[1];

/** The towns whose names reach into a tile. */
export function createLabels({ towns, around }: Gazetteer) {
  // Loses nothing below zoom 8, since a town with a later firstZoom would be filtered out there
  // anyway.
  const widelyNamed = towns.filter(({ firstZoom }) => firstZoom < 8);
  return function namedOn({ z, x, y }: Tile): Town[] {
    const tile: Box = [x * tileSize, y * tileSize, (x + 1) * tileSize, (y + 1) * tileSize];
    const width = 1 / 2 ** z;
    const near = z < 8 ? widelyNamed : around({ x: (x + 0.5) * width, y: (y + 0.5) * width }, width);
    return near.filter((town) => town.firstZoom <= z && crosses(boxOf(town, z), tile, 4));
  };
}
