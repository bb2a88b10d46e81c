export { RoomSearchHeader } from './RoomSearchHeader';
export { useAppRoomFilters } from './useAppRoomFilters';
