export { RoomAvatar } from './RoomAvatar';
export type { RoomCardHandlers } from './RoomCard';
export { RoomCardConnector } from './RoomCardConnector';
export { ROOM_CARD_HEIGHT } from './RoomCardDisplay';
export { type RoomActionSource, useArchive } from './useArchive';
export { type RoomCardsOptions, useRoomCards } from './useRoomCards';
export { useRoomColor } from './useRoomColor';
export { useRoomDescription } from './useRoomDescription';
export { getRoomCardType, isRoomPrivate, RoomCardType } from './utils';
