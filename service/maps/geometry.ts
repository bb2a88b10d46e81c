export type Place = { latitude: number; longitude: number };
/** On a flat map of the world, a square from 0 to 1. */
export type WorldPoint = { x: number; y: number };

/** The poles would be infinitely far away: here the square ends. */
const lastLatitude = 85.0511;

export function toWorld({ latitude, longitude }: Place): WorldPoint {
  const shown = Math.min(lastLatitude, Math.max(-lastLatitude, latitude));
  const sine = Math.sin((shown * Math.PI) / 180);
  return { x: longitude / 360 + 0.5, y: 0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI) };
}
export const toPlace = ({ x, y }: WorldPoint): Place => ({
  latitude: (Math.atan(Math.sinh(Math.PI * (1 - 2 * y))) * 180) / Math.PI,
  longitude: (x - 0.5) * 360,
});

const earthRadius = 6371;

export function kilometresBetween(one: Place, other: Place): number {
  const radians = Math.PI / 180;
  const [a, b] = [one.latitude * radians, other.latitude * radians];
  const h =
    Math.sin((b - a) / 2) ** 2 +
    Math.cos(a) * Math.cos(b) * Math.sin(((other.longitude - one.longitude) * radians) / 2) ** 2;
  return 2 * earthRadius * Math.asin(Math.sqrt(h));
}
