import { backEndUrl } from '../internal/backEnd';

/** Shown until a tile is there. */
export const ground = '#f5f2ec';

/** Each covers 256 layout pixels. */
export const tileAddress = (type: 'standard' | 'hybrid') => `${backEndUrl}/map-tiles/${type}/{z}/{x}/{y}`;

// Of drawings that say none of their own.
export const drawingColor = '#2546CF';

/** Who made the map, as its licence wants it said. */
export const creditsAddress = `${backEndUrl}/map-tiles/credits`;
