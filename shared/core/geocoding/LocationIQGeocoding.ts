import { Api } from '../backend/api';
import type { Geolocation } from '../domain/geolocation';
import type { Coordinates } from '../runtime/helpers';

/** Addresses as the back end knows them. */
export const LocationIQGeocoding = {
  /** Without an address, or without network, a place is still a place. */
  async getGeolocationFromCoordinates(coords: Coordinates, language: string): Promise<Geolocation> {
    try {
      return (await Api.reverseGeocode({ coords, language })) ?? { coords };
    } catch (error) {
      console.error('Error in getGeolocationFromCoordinates', error);
      return { coords };
    }
  },

  async getGeolocationFromAddress(address: string): Promise<Geolocation | undefined> {
    try {
      return (await Api.geocode({ address })) ?? undefined;
    } catch (error) {
      console.error('Error in getGeolocationFromAddress', error);
      return undefined;
    }
  },
};
