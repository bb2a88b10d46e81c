/** Stands where there is none: the parent of a top folder, the reader of a card that is nobody's, the last message read by a newcomer. */
export const nullId = '00000000000000000000';

/** Of a person's membership of a pool, and of their settings there. */
export const poolMemberId = (poolId: string, userId: string) => `${poolId}@${userId}`;

/** Of a member's view of a room, and of their card of it. The card for everyone else has `nullId` as its user. */
export const roomMemberId = (roomId: string, userId: string) => `${roomId}@${userId}`;
