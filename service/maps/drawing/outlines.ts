/*
 * Unpacks an atlas of the world into memory once and hands out, for a given tile, the outlines
 * that cross it. `decode` turns stored steps into degrees, `toPolygons` and `toLines` wrap them as
 * GeoJSON, and `slice` indexes each set for cutting. The function that `createOutlines` returns
 * then only picks a level of detail and asks the indexes. Points come back in tile units of
 * `extent`, not in pixels.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { brotliDecompressSync } from 'node:zlib';
import type { Feature, MultiLineString, MultiPolygon, Position } from 'geojson';
import GeoJSONVT from 'geojson-vt';
import type { Tile } from './look';

export type Shape = readonly (readonly [x: number, y: number])[];
export type Outlines = { land: Shape[]; borders: Shape[]; lakes: Shape[]; rivers: Shape[] };

type Line = readonly number[];
type Level = { land: Line[][]; borders: Line[] };
type Data = { coarse: Level; fine: Level; lakes: Line[][]; rivers: Line[] };

/** Numbers are thousandths of a degree, each the step from the one before. */
function decode(steps: Line): Position[] {
  const line: Position[] = [];
  // The first pair steps from 0, 0: 3000, 50000, 100, -200 gives [3, 50] and [3.1, 49.8],
  // longitude first as GeoJSON wants it.
  let [x, y] = [0, 0];
  for (let at = 0; at < steps.length; at += 2) {
    x += steps[at] ?? 0;
    y += steps[at + 1] ?? 0;
    line.push([x / 1000, y / 1000]);
  }
  return line;
}

const toPolygons = (polygons: readonly Line[][]): Feature<MultiPolygon> => ({
  type: 'Feature',
  properties: {},
  geometry: { type: 'MultiPolygon', coordinates: polygons.map((rings) => rings.map(decode)) },
});
const toLines = (lines: readonly Line[]): Feature<MultiLineString> => ({
  type: 'Feature',
  properties: {},
  geometry: { type: 'MultiLineString', coordinates: lines.map(decode) },
});

const extent = 4096;
/** The deepest zoom that shapes are cut for. */
const lastZoom = 13;

function slice(data: Feature, maxZoom: number) {
  // Shapes reach 128 of 4096 units past each edge, so points may lie outside the tile. Zooms after
  // 4 are cut when first asked for.
  const index = new GeoJSONVT(data, { maxZoom, extent, buffer: 128, tolerance: 2, indexMaxZoom: 4 });
  return ({ z, x, y }: Tile) =>
    (index.getTile(z, x, y)?.features ?? []).flatMap(({ geometry }) => geometry as unknown as Shape[]);
}

/** Land, borders, lakes and rivers in two levels of detail. Nothing of it is exact to less than half a kilometre. */
export function createOutlines() {
  const data: Data = JSON.parse(
    brotliDecompressSync(readFileSync(join(__dirname, '../atlas/outlines.json.br'))).toString(),
  );
  const level = ({ land, borders }: Level, maxZoom: number) => ({
    land: slice(toPolygons(land), maxZoom),
    borders: slice(toLines(borders), maxZoom),
  });
  const [coarse, fine] = [level(data.coarse, 5), level(data.fine, lastZoom)];
  const [lakesOf, riversOf] = [slice(toPolygons(data.lakes), lastZoom), slice(toLines(data.rivers), lastZoom)];
  return (tile: Tile): Outlines => {
    // Zoom 4 still reads the coarse level, zoom 5 the fine one.
    const { land, borders } = tile.z < 5 ? coarse : fine;
    return { land: land(tile), borders: borders(tile), lakes: lakesOf(tile), rivers: riversOf(tile) };
  };
}
