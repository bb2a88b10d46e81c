import type { Geolocation } from '../domain/geolocation';
import { getDeviceTimeZone } from '../runtime/device';
import { Geocoding } from './Geocoding';

/** "America/New_York" is in New York. "UTC" is nowhere. */
async function locateTimeZone(): Promise<Geolocation | undefined> {
  const [, city] = getDeviceTimeZone().split('/');
  return city ? Geocoding.getGeolocationFromAddress(city.replaceAll('_', ' ')) : undefined;
}

let place: Promise<Geolocation | undefined> | undefined;

/** Roughly where the phone is, as long as nobody knows better. Looked up once in a run. */
export function getDeviceTimeZoneGeoLocation(): Promise<Geolocation | undefined> {
  place ??= locateTimeZone();
  return place;
}
