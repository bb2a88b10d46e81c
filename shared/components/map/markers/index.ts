export { BaseMarker, SimpleMarkerContent } from './baseMarker';
export { BaseMediaMarker } from './baseMediaMarker';
export { CenterMediaMarker } from './centerMediaMarker';
export { getMarkerTintColor } from './getMarkerTintColor';
export { Marker } from './Marker';
export { SimpleMediaMarker } from './SimpleMediaMarker';
export type { MarkerFlags } from './types';
