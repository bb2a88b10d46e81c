export { HeaderFilterButton } from './HeaderFilterButton';
export { ResetRoomFiltersButton } from './ResetRoomFiltersButton';
export { RoomFiltersSheetComposition } from './RoomFiltersSheetComposition';
export { RoomSearchHeader } from './RoomSearchHeader';
export { RoomFiltersSheet } from './sheet';
export { useAppRoomFilters } from './useAppRoomFilters';
