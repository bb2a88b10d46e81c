import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { brotliDecompressSync } from 'node:zlib';
import { type Place, toWorld, type WorldPoint } from './geometry';

export type Town = Place &
  WorldPoint & {
    name: string;
    country: string;
    population: number;
    /** The zoom from which the map names it. */
    firstZoom: number;
  };

/** Every town of the world with a thousand people, the largest first. */
export const readTowns = (): Town[] =>
  brotliDecompressSync(readFileSync(join(__dirname, 'atlas/towns.tsv.br')))
    .toString()
    .split('\n')
    .map((line) => {
      const [name = '', country = '', ...numbers] = line.split('\t');
      const [population = 0, latitude = 0, longitude = 0, firstZoom = 0] = numbers.map(Number);
      return { name, country, population, latitude, longitude, firstZoom, ...toWorld({ latitude, longitude }) };
    });

/** Towns lie in squares of the world, so that only those around a place are looked at. */
const squares = 512;

export function createGazetteer() {
  const towns = readTowns();
  const bySquare = new Map<number, Town[]>();
  for (const town of towns) {
    const key = Math.floor(town.x * squares) * squares + Math.floor(town.y * squares);
    const list = bySquare.get(key);
    if (list) list.push(town);
    else bySquare.set(key, [town]);
  }
  return {
    towns,
    /** Those within so much of the world's width, and some more. */
    around({ x, y }: WorldPoint, reach: number): Town[] {
      const found: Town[] = [];
      const [left = 0, right = 0, top = 0, bottom = 0] = [x - reach, x + reach, y - reach, y + reach].map((at) =>
        Math.floor(at * squares),
      );
      for (let column = left; column <= right; column++) {
        for (let row = top; row <= bottom; row++) found.push(...(bySquare.get(column * squares + row) ?? []));
      }
      return found;
    },
  };
}
export type Gazetteer = ReturnType<typeof createGazetteer>;
