import type { Coordinates } from 'shared/core/runtime/helpers';
import { getMarkerCoordinates } from './points';
import type { ClusterPoint, MarkerPoint } from './types';
import { MAX_MAP_ZOOM, MIN_MAP_ZOOM } from './zoom';

export type Bounds = [west: number, south: number, east: number, north: number];
/** In layout pixels. */
export type MapSize = { width: number; height: number };
type Margins = { left?: number; right?: number; top?: number; bottom?: number };

const TILE_SIZE = 256;

/** Pixels from the upper left corner of a flat map of the world at its highest zoom. */
function project(longitude: number, latitude: number) {
  const worldSize = TILE_SIZE * 2 ** MAX_MAP_ZOOM;
  const sine = Math.sin((latitude * Math.PI) / 180);
  return {
    x: worldSize * (longitude / 360 + 0.5),
    y: worldSize * (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)),
  };
}

/** The closest zoom, with its fraction, at which a map shows all of the bounds. */
export function getMapZoomFromBounds([west, south, east, north]: Bounds, { width, height }: MapSize): number {
  const [southWest, northEast] = [project(west, south), project(east, north)];
  const zoom = Math.min(
    MAX_MAP_ZOOM - Math.log2((northEast.x - southWest.x) / width),
    MAX_MAP_ZOOM - Math.log2((southWest.y - northEast.y) / height),
  );
  return Number.isNaN(zoom) ? MIN_MAP_ZOOM : Math.min(MAX_MAP_ZOOM, Math.max(MIN_MAP_ZOOM, zoom));
}

/** Changes the bounds themselves. */
export function expandBoundsByOffsetPixel(bounds: Bounds, { width, height }: MapSize, margins: Margins): void {
  const { left = 0, right = 0, top = 0, bottom = 0 } = margins;
  const [west, south, east, north] = bounds;
  const horizontal = (east - west) / width;
  const vertical = (north - south) / height;
  bounds[0] -= horizontal * left;
  bounds[1] -= vertical * bottom;
  bounds[2] += horizontal * right;
  bounds[3] += vertical * top;
}

export const getMarkerBounds = (points: readonly (ClusterPoint | MarkerPoint)[]): Coordinates[] =>
  points.map(getMarkerCoordinates);
