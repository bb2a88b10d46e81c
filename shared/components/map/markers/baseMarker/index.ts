export { BaseMarker } from './BaseMarker';
export * from './constants';
export { SimpleMarkerContent } from './SimpleMarkerContent';
