/*
 * Types the payload and answer of two geocoding calls; either can answer null.
 */
import type { RawCoordinates, RawGeolocation } from '../value';

export type PlaceCalls = {
  geocode: { payload: { address: string }; answer: RawGeolocation | null };
  reverseGeocode: { payload: { coords: RawCoordinates; language: string }; answer: RawGeolocation | null };
};
