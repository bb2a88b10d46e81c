export { areGeoCoordinatesDifferent } from './coordinates';
export { Geocoding, getAddressWithOptionalData } from './Geocoding';
export { GoogleGeocoding } from './GoogleGeocoding';
export { LocationIQGeocoding } from './LocationIQGeocoding';
export { fetchPlace, fetchPlaceSuggestions, type PlaceSuggestion } from './places';
export { getDeviceTimeZoneGeoLocation } from './timeZone';
