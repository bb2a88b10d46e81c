import type { Region } from 'platform/mapView/contract';
import { areGeoCoordinatesDifferent } from 'shared/core/geocoding';
import type { Coordinates } from 'shared/core/runtime/helpers';

/** Degrees of latitude and of longitude: a few streets, or a country around a city that was only guessed. */
const CLOSE_SPAN = 0.0025;
const WIDE_SPAN = 10;

const around = (
  { latitude, longitude }: Coordinates,
  latitudeDelta: number,
  longitudeDelta = latitudeDelta,
): Region => ({
  latitude,
  longitude,
  latitudeDelta,
  longitudeDelta,
});

export const closeRegion = (coords: Coordinates): Region => around(coords, CLOSE_SPAN);
export const wideRegion = (coords: Coordinates): Region => around(coords, WIDE_SPAN);

/** A map that shows less than a few streets keeps its zoom. */
export const closerRegion = (coords: Coordinates, shown: Region = closeRegion(coords)): Region =>
  around(coords, Math.min(shown.latitudeDelta, CLOSE_SPAN), Math.min(shown.longitudeDelta, CLOSE_SPAN));

const DECIMALS = 6;
const round = (degrees: number) => Number(degrees.toFixed(DECIMALS));

/** Whoever crosses the date line comes to the other side of the world, not past its end. */
const wrap = (longitude: number) => ((((longitude + 180) % 360) + 360) % 360) - 180;

/** The middle of the map, as exactly as a map can be pointed: it may be all that the place is called by. */
export const centreOf = ({ latitude, longitude }: Region): Coordinates => ({
  latitude: round(latitude),
  longitude: round(wrap(longitude)),
});

/** Near the poles a flat map ends, and rests as close to them as it can. */
const LAST_LATITUDE = 84.9;
const reach = (latitude: number) => Math.min(LAST_LATITUDE, Math.max(-LAST_LATITUDE, latitude));

/** The part of the map by which it may miss a place: it rests on whole pixels, also when its size has changed. */
const TOLERANCE = 0.005;

export const isCentredOn = (place: Coordinates, region: Region): boolean =>
  !areGeoCoordinatesDifferent(place, centreOf(region)) ||
  (Math.abs(reach(region.latitude) - reach(place.latitude)) <= region.latitudeDelta * TOLERANCE &&
    Math.abs(wrap(region.longitude - place.longitude)) <= region.longitudeDelta * TOLERANCE);
