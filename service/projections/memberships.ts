import type { RawRoleId } from 'shared/core/backend/raw';
import { type FieldsOf, nullId, poolMemberId, roomMemberId, type TypedDocuments } from '../documents/typedDocuments';

/** Gives the person exactly these roles in the pool, and a line in its planning. Earlier settings hold again. */
export function addToPool(
  { collection }: TypedDocuments,
  poolId: string,
  userId: string,
  roles: readonly RawRoleId[],
  updatedAt: Date,
): void {
  const id = poolMemberId(poolId, userId);
  collection('poolMemberPreview-1n').set(id, { id, poolId, userId, isCurrentMember: true, roles, updatedAt });
  if (!collection('userPoolsProjection').get(id)) {
    collection('userPoolsProjection').set(id, { userId, poolId, allowedNotificationSource: 'all' });
  }
  if (!collection('planning-read-resource-1n').get(id)) {
    const name = collection('users').get(userId)?.fields.username ?? '';
    const isColleague = !roles.includes('ext');
    const resource = { id, poolId, userId, name, enabled: isColleague, archived: false, updatedAt };
    collection('planning-read-resource-1n').set(id, { type: 'user', ...resource });
  }
}

/**
 * Gives the person a view of the room of their own, on which nothing is read yet. They begin at the newest message: what
 * they joined for doesn't stand below the history of a whole site.
 */
export function addToRoom(
  { collection }: TypedDocuments,
  roomId: string,
  { poolId, lastEventAt, lastMessage }: FieldsOf<'rooms'>,
  userId: string,
): void {
  collection('userRooms').set(roomMemberId(roomId, userId), {
    userId,
    roomId,
    poolId,
    isArchived: false,
    isMarkedUnread: false,
    lastReadMessageId: lastMessage?.id ?? nullId,
    lastEventAt,
    allowedNotificationSource: 'inherit',
  });
}
