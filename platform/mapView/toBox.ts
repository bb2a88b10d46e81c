import type { Coordinates, Region } from './contract';

export type Box = [west: number, south: number, east: number, north: number];

/** Where a flat map of the world ends. */
export const lastLatitude = 85;

const radians = Math.PI / 180;
const toHeight = (latitude: number) =>
  Math.asinh(Math.tan(Math.max(-lastLatitude, Math.min(lastLatitude, latitude)) * radians));
const toLatitude = (height: number) => Math.atan(Math.sinh(height)) / radians;

/**
 * The edges of a region. Towards the poles a flat map grows, so that the middle between two latitudes isn't halfway: as
 * much is added on the other side, and the region's own middle is that of the map.
 */
export function toBox({ latitude, longitude, latitudeDelta, longitudeDelta }: Region): Box {
  const middle = toHeight(latitude);
  const reach = Math.max(
    toHeight(latitude + latitudeDelta / 2) - middle,
    middle - toHeight(latitude - latitudeDelta / 2),
  );
  return [
    longitude - longitudeDelta / 2,
    toLatitude(middle - reach),
    longitude + longitudeDelta / 2,
    toLatitude(middle + reach),
  ];
}

/** As wide as the streets around a place. */
const streets = 0.0025;

/** The edges around several places. A single one shows with what is around it. */
export function toBoxAround(places: readonly Coordinates[]): Box {
  const box: Box = [180, 90, -180, -90];
  for (const { latitude, longitude } of places) {
    box[0] = Math.min(box[0], longitude);
    box[1] = Math.min(box[1], latitude);
    box[2] = Math.max(box[2], longitude);
    box[3] = Math.max(box[3], latitude);
  }
  const [longitude, latitude, east, north] = box;
  const isOnePlace = longitude === east && latitude === north;
  return isOnePlace ? toBox({ latitude, longitude, latitudeDelta: streets, longitudeDelta: streets }) : box;
}
