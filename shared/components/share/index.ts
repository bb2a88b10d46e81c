export {
  copyGeolocationToClipboard,
  getGoogleLegacyMapsUrlFromCoords,
  getGoogleMapsUrlFromCoords,
  shareGoogleMapsGeolocation,
} from './places';
export { shareFile, shareMessage } from './sharing';
