export { PlaceSearchBar, SEARCH_BAR_HEIGHT } from './PlaceSearchBar';
