export { useLocationEditor } from './editor';
export { openItinerary, type PlaceContext } from './openItinerary';
export { PlaceSelection, type PlaceSelectionProps } from './selection';
export { type CurrentGPSLocation, hasCurrentGPSLocation, useCurrentGPSLocation } from './useCurrentGPSLocation';
