export { HeaderFilterButton } from './HeaderFilterButton';
export { ResetRoomFiltersButton } from './ResetRoomFiltersButton';
export { RoomFiltersButton } from './RoomFiltersButton';
export type { ChosenRoomFilters } from './RoomFiltersContext';
export { RoomFiltersSheetComposition } from './RoomFiltersSheetComposition';
export { RoomSearchHeader } from './RoomSearchHeader';
export { RoomFiltersSheet } from './sheet';
export { useAppRoomFilters } from './useAppRoomFilters';
