export { getMarkerBounds } from './bounds';
export { MapOrNoMarkers } from './MapOrNoMarkers';
export { MapView, type MapViewProps } from './MapView';
export { getClusterId, getMarkerCoordinates, isMarkerCluster } from './points';
export type * from './types';
export { MAP_PROBABLE_MAX_ZOOM_LIMIT, MAX_MAP_ZOOM, MIN_MAP_ZOOM } from './zoom';
