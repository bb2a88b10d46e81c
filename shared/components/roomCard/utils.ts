/*
 * Derives from a room's data which kind of picture it gets and whether it is private.
 */
import type { RoomVisibility } from 'shared/core/domain/room';
import type { RoomCard } from 'shared/core/modules/roomCard';

/** Picks the room's picture. */
export const RoomCardType = { EXTERNAL: 'external', DEFAULT: 'default', EVERYONE: 'everyone' } as const;
export type RoomCardType = (typeof RoomCardType)[keyof typeof RoomCardType];

export const getRoomCardType = ({ isEveryoneRoom }: Pick<RoomCard, 'isEveryoneRoom'>): RoomCardType =>
  isEveryoneRoom ? RoomCardType.EVERYONE : RoomCardType.DEFAULT;

/**
 * A room that isn't there yet counts as not private, because undefined never equals 'private'.
 */
export const isRoomPrivate = (room: { visibility: RoomVisibility } | undefined): boolean =>
  room?.visibility === 'private';
