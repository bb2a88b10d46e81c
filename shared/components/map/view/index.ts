export { getMarkerBounds } from './bounds';
export { MapOrNoMarkers } from './MapOrNoMarkers';
export { MapNotice } from './NoMarkers';
export type * from './types';
