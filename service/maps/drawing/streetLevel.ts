import { addresses } from '../addresses';
import { kilometresBetween, toPlace } from '../geometry';
import type { Gazetteer, Town } from '../towns';
import { colors, lettering, size, type Tile, toTile } from './look';

const earthMetres = 40_075_017;
const distances = [5000, 1000, 500, 100, 50, 10, 5];

/** Lines at round distances: where no street is known, they show how far is far. */
function drawGrid({ z, x, y }: Tile): string {
  // Whole degrees, so that lines go on from one tile to the next.
  const latitude = Math.round(toPlace({ x: 0, y: (y + 0.5) / 2 ** z }).latitude);
  const metresAcross = (earthMetres * Math.cos((latitude * Math.PI) / 180)) / 2 ** z;
  const step = distances.find((one) => one <= metresAcross / 2) ?? 5;
  const cell = (step / metresAcross) * size;
  function* linesFrom(start: number) {
    for (let at = Math.ceil(start / cell) * cell; at < start + size; at += cell) yield (at - start).toFixed(1);
  }
  const upright = [...linesFrom(x * size)].map((at) => `M${at} 0V${size}`);
  const level = [...linesFrom(y * size)].map((at) => `M0 ${at}H${size}`);
  return `<path d="${upright.join('')}${level.join('')}" stroke="${colors.grid}" stroke-width="1.5"/>`;
}

/** In whole numbers, which every language writes alike. */
const toDistance = (kilometres: number) =>
  kilometres < 0.95 ? `${Math.round(kilometres * 10) * 100} m` : `${Math.round(kilometres)} km`;

/** Which town is near, how far and where: all that can be said between streets that nobody knows here. */
function drawSign({ around }: Gazetteer, { z, x, y }: Tile): string {
  if ((x + y) % 2) return '';
  const middle = { x: (x + 0.5) / 2 ** z, y: (y + 0.5) / 2 ** z };
  const place = toPlace(middle);
  const pull = (town: Town) => town.population / (kilometresBetween(place, town) + 1) ** 2;
  const [nearest] = around(middle, 0.001).sort((one, other) => pull(other) - pull(one));
  if (!nearest) return '';
  // Its name stands nearby already.
  if (Math.hypot(nearest.x - middle.x, nearest.y - middle.y) * 2 ** z < 1.3) return '';
  const angle = (Math.atan2(nearest.y - middle.y, nearest.x - middle.x) * 180) / Math.PI;
  const text = `${nearest.name} ${toDistance(kilometresBetween(place, nearest))}`;
  const style = { size: 22, color: colors.sign, halo: colors.land };
  const half = lettering.widthOf(text, style.size) / 2;
  return `<g transform="translate(${size / 2 - half - 6} ${size / 2 - 8}) rotate(${angle.toFixed(0)})" stroke="${colors.sign}" stroke-width="3" stroke-linecap="round" stroke-linejoin="round"><path d="M-11 0H11M3 -8L11 0L3 8"/></g>${lettering.write(text, size / 2 + 16, size / 2, style)}`;
}

function drawAddresses(tile: Tile): string {
  if (tile.z < 15) return '';
  return addresses
    .map((address) => ({ street: address.street, ...toTile(address, tile) }))
    .filter(({ x, y }) => x > -200 && y > -40 && x < size + 200 && y < size + 60)
    .map(({ street, x, y }) => {
      const style = { size: 24, color: colors.text, halo: colors.land };
      return `<circle cx="${x.toFixed(1)}" cy="${y.toFixed(1)}" r="6" fill="${colors.text}"/>${lettering.write(street, x, y + 36, style)}`;
    })
    .join('');
}

/** What is true of a few streets without a map of them. */
export const drawStreetLevel = (gazetteer: Gazetteer, tile: Tile): string =>
  `<rect width="${size}" height="${size}" fill="${colors.land}"/>${drawGrid(tile)}${drawSign(gazetteer, tile)}${drawAddresses(tile)}`;
