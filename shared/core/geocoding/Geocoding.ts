import type { Geolocation } from '../domain/geolocation';
import { i18n } from '../localisation';
import type { Coordinates } from '../runtime/helpers';
import { GoogleGeocoding } from './GoogleGeocoding';
import { LocationIQGeocoding } from './LocationIQGeocoding';

/** Between addresses and coordinates. Never fails: it's the map that counts, and it does without an address. */
export const Geocoding = {
  getGeolocationFromAddress: GoogleGeocoding.getGeolocationFromAddress,
  getGeolocationFromCoordinates: LocationIQGeocoding.getGeolocationFromCoordinates,
};

type PickedPlace = { description: string; place_id: string };

/** Of these coordinates, or of the place that somebody has picked by its address. */
export async function getAddressWithOptionalData(
  coords: Coordinates,
  picked?: PickedPlace,
): Promise<Geolocation['address']> {
  if (picked) return { description: picked.description, googlePlaceId: picked.place_id };
  return (await Geocoding.getGeolocationFromCoordinates(coords, i18n.language)).address;
}
