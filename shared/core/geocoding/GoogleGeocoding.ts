/*
 * Turns an address or coordinates into a place by asking the maps proxy. `from` refreshes the
 * shared options and sends the question, and `getAddressFromResponse` picks the first usable
 * result. `findAddress` lets errors through to its caller, whereas the two `getGeolocation`
 * methods log them and fall back to undefined or to the bare coordinates.
 */
import type { RawGeocodingResult, RawPlaceAnswers } from '../backend/raw/places';
import type { Geolocation } from '../domain/geolocation';
import { i18n } from '../localisation';
import type { Coordinates } from '../runtime/helpers';
import { askMapsProxy } from './mapsProxy';

type Answer = RawPlaceAnswers['geocode/json'];

const SKIPPED_NAMES: readonly string[] = ['Unnamed Road'];

const toAddress = ({ formatted_address, place_id }: RawGeocodingResult) => ({
  description: formatted_address,
  googlePlaceId: place_id,
});

/**
 * Shared by all requests. `from` sets and copies it without waiting in between, so requests can't
 * mix their options.
 */
let options: Readonly<Record<string, string>> = {};

/** The service for addresses of which this app asks one thing: where the phone's time zone is. */
export const GoogleGeocoding = {
  /** Before every request: the language may have changed. */
  ensureInitialized(): void {
    options = {
      language: i18n.language,
      location_type: 'ROOFTOP|RANGE_INTERPOLATED',
      result_type: 'street_address|park|point_of_interest',
    };
  },

  from(request: string | Coordinates): Promise<Answer> {
    GoogleGeocoding.ensureInitialized();
    // Coordinates go as one text, latitude first: "48.85,2.35".
    const question: Record<string, string> =
      typeof request === 'string' ? { address: request } : { latlng: `${request.latitude},${request.longitude}` };
    return askMapsProxy('geocode/json', { ...question, ...options });
  },

  // Looks only at the first address component. "Unnamed Road" followed by "Quai X" gives the
  // second result; a result without components is accepted; an empty list gives undefined.
  getAddressFromResponse: ({ results = [] }: Answer): RawGeocodingResult | undefined =>
    results.find(({ address_components: [first] = [] }) => !first || !SKIPPED_NAMES.includes(first.long_name)),

  /** Fails where the other ways to ask find nothing. */
  async findAddress(address: string): Promise<Geolocation | undefined> {
    const answer = await GoogleGeocoding.from(address);
    // A status such as ZERO_RESULTS arrives without an error and ends as undefined. Refusals have
    // already thrown in `askMapsProxy`.
    const result = answer.status === 'OK' ? GoogleGeocoding.getAddressFromResponse(answer) : undefined;
    if (!result) return undefined;
    const { lat: latitude, lng: longitude } = result.geometry.location;
    return { coords: { latitude, longitude }, address: toAddress(result) };
  },

  async getGeolocationFromAddress(address: string): Promise<Geolocation | undefined> {
    try {
      // Without `await`, a rejection would leave this method before the catch could see it.
      return await GoogleGeocoding.findAddress(address);
    } catch (error) {
      console.error('Error in getGeolocationFromAddress', error);
      return undefined;
    }
  },

  async getGeolocationFromCoordinates(coords: Coordinates): Promise<Geolocation> {
    try {
      const answer = await GoogleGeocoding.from(coords);
      const result = answer.status === 'OK' ? GoogleGeocoding.getAddressFromResponse(answer) : undefined;
      // The coordinates stay those that were asked about, not those of the address found.
      return result ? { coords, address: toAddress(result) } : { coords };
    } catch (error) {
      console.error('Error in getGeolocationFromCoordinates', error);
      return { coords };
    }
  },
};
