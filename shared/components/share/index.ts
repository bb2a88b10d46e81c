export { copyGeolocationToClipboard, getGoogleMapsUrlFromCoords, shareGoogleMapsGeolocation } from './places';
export { shareFile, shareMessage } from './sharing';
