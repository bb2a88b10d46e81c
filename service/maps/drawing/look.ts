import { join } from 'node:path';
import { createLettering } from './lettering';

export const colors = {
  water: '#cfe0ea',
  shore: '#b4c9d5',
  land: '#f5f2ec',
  town: '#e9e3d8',
  border: '#c4b3a6',
  grid: '#dfd8cb',
  text: '#5b5852',
  city: '#3d3b37',
  sign: '#98928a',
};

/** A tile has twice the pixels that it covers, for the screens of phones. */
export const density = 2;
/** What a tile covers of the layout. */
export const tileSize = 256;
export const size = tileSize * density;

export type Tile = { z: number; x: number; y: number };

/** Where a point of the world lies on a tile, in its own pixels. */
export const toTile = (point: { x: number; y: number }, { z, x, y }: Tile) => ({
  x: (point.x * 2 ** z - x) * size,
  y: (point.y * 2 ** z - y) * size,
});

export const lettering = createLettering(join(__dirname, '../../../assets/fonts/apercu-medium.ttf'));
