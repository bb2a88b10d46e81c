export { BaseMediaMarker } from './BaseMediaMarker';
export { markerOffset as mediaMarkerOffset, markerSize as mediaMarkerSize } from './constants';
