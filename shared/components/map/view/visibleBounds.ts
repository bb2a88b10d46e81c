import type { Bounds } from './bounds';
import type { MapMarker } from './types';

export { expandBoundsByOffsetPixel } from './bounds';

/** The clustering finds what is visible: nothing is left to filter here. */
export const isMarkerWithinBounds = (_marker: MapMarker, _bounds: Bounds) => true;
export const filterMarkerWithinBounds = <Marker extends MapMarker>(markers: readonly Marker[], _bounds: Bounds) =>
  markers;
