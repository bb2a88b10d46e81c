export { askToDeleteLocation } from './askToDeleteLocation';
export { FooterPlaceLocation } from './FooterPlaceLocation';
export { PlaceSelection, type PlaceSelectionProps } from './PlaceSelection';
