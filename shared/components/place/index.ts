export { MapDisplayerCenteredOnCurrentLocation, type MapDisplayerHandle } from './displayer';
export { useLocationEditor } from './editor';
export { openItinerary, type PlaceContext } from './openItinerary';
export { PlaceSearchBar } from './searchBar';
export { PlaceSelection, type PlaceSelectionProps } from './selection';
export { type CurrentGPSLocation, hasCurrentGPSLocation, useCurrentGPSLocation } from './useCurrentGPSLocation';
