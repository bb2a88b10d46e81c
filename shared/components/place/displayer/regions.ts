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

/** The middle of the map, as exactly as a map can be pointed: it may be all that the place is called by. */
export const centreOf = ({ latitude, longitude }: Region): Coordinates => ({
  latitude: Number(latitude.toFixed(DECIMALS)),
  longitude: Number(longitude.toFixed(DECIMALS)),
});

/** The part of the map by which it may miss a place: it rests on whole pixels, also when its size has changed. */
const TOLERANCE = 0.005;

export const isCentredOn = (place: Coordinates, region: Region): boolean =>
  !areGeoCoordinatesDifferent(place, centreOf(region)) ||
  (Math.abs(region.latitude - place.latitude) <= region.latitudeDelta * TOLERANCE &&
    Math.abs(region.longitude - place.longitude) <= region.longitudeDelta * TOLERANCE);
