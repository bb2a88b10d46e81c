export { areGeoCoordinatesDifferent } from './coordinates';
export { Geocoding, getAddressWithOptionalData } from './Geocoding';
export { GoogleGeocoding } from './GoogleGeocoding';
export { LocationIQGeocoding } from './LocationIQGeocoding';
export { askMapsProxy } from './mapsProxy';
export { getDeviceTimeZoneGeoLocation } from './timeZone';
