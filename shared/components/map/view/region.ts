/*
 * Turns the markers of a map into the region it opens on. A given centre wins over the markers,
 * the markers win over the fixed region of France, and that region is left for a map that has
 * neither.
 */
import type { Region } from 'platform/mapView';
import { FRANCE_COORDINATES } from 'shared/core/domain/constants';
import type { Coordinates } from 'shared/core/runtime/helpers';
import type { MapMarker } from './types';

export const FRANCE_REGION: Region = { ...FRANCE_COORDINATES, latitudeDelta: 10, longitudeDelta: 10 };

/** As close as a map goes. */
const POINT_DELTA = 0.000001;
/** Some room around the outermost markers. */
const MARGIN = 1.3;

/** The middle of some values, and how far they reach. */
function findSpan(values: readonly number[]) {
  // Reversed infinities let the first value replace both. Without values the centre would be NaN,
  // so callers must not pass an empty list.
  let [smallest, largest] = [Number.POSITIVE_INFINITY, Number.NEGATIVE_INFINITY];
  for (const value of values) {
    smallest = Math.min(smallest, value);
    largest = Math.max(largest, value);
  }
  // Latitudes 44 and 48 give centre 46 and delta 4 * 1.3 = 5.2.
  return { center: (largest + smallest) / 2, delta: (largest - smallest) * MARGIN };
}

export function estimateInitialRegion(markers: readonly MapMarker[], initialCenter?: Coordinates): Region {
  if (initialCenter) {
    const { latitude, longitude } = initialCenter;
    return { latitude, longitude, latitudeDelta: POINT_DELTA, longitudeDelta: POINT_DELTA };
  }
  if (markers.length === 0) return FRANCE_REGION;
  const places = markers.map(({ element }) => element.geolocation.coords);
  const latitude = findSpan(places.map((place) => place.latitude));
  const longitude = findSpan(places.map((place) => place.longitude));
  return {
    latitude: latitude.center,
    longitude: longitude.center,
    latitudeDelta: latitude.delta,
    longitudeDelta: longitude.delta,
  };
}
