import type { Geolocation } from '../domain/geolocation';
import { getDeviceTimeZone } from '../runtime/device';
import { GoogleGeocoding } from './GoogleGeocoding';

/** "America/New_York" is in New York. "UTC" is nowhere. */
async function locateTimeZone(): Promise<Geolocation | undefined> {
  const [, city] = getDeviceTimeZone().split('/');
  return city ? GoogleGeocoding.findAddress(city.replaceAll('_', ' ')) : undefined;
}

let place: Promise<Geolocation | undefined> | undefined;

/**
 * Roughly where the phone is, as long as nobody knows better. Looked up once in a run, or again after a failure: the
 * first time may have been without network.
 */
export function getDeviceTimeZoneGeoLocation(): Promise<Geolocation | undefined> {
  place ??= locateTimeZone().catch((error) => {
    place = undefined;
    throw error;
  });
  return place;
}
