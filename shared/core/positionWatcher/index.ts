export { GeolocationService, geolocationService } from './geolocationService';
