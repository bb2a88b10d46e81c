/*
 * Gives the geocoding calls, which hand on their results unchanged.
 */
import { givesResult } from './answers';

export const placeApi = {
  geocode: givesResult('geocode'),
  reverseGeocode: givesResult('reverseGeocode'),
};
