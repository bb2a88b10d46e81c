import type { Coordinates } from '../runtime/helpers';

/** Some ten centimetres: maps never come to rest exactly where they were sent. */
const DECIMALS = 6;

const write = ({ latitude, longitude }: Coordinates) => [latitude, longitude].map((value) => value.toFixed(DECIMALS));

export function areGeoCoordinatesDifferent(one?: Coordinates, other?: Coordinates): boolean {
  if (!one?.latitude || !other?.latitude) return Boolean(one?.latitude) !== Boolean(other?.latitude);
  return write(one).join() !== write(other).join();
}
