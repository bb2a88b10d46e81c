import type { RawRoleId } from 'shared/core/backend/raw';
import { type FieldsOf, nullId, poolMemberId, roomMemberId, type TypedDocuments } from '../documents/typedDocuments';

/** Gives the person exactly these roles in the pool. Settings that they made there earlier hold again. */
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
}

/** Gives the person a view of the room of their own, on which nothing is read yet. */
export function addToRoom(
  { collection }: TypedDocuments,
  roomId: string,
  { poolId, lastEventAt }: FieldsOf<'rooms'>,
  userId: string,
): void {
  collection('userRooms').set(roomMemberId(roomId, userId), {
    userId,
    roomId,
    poolId,
    isArchived: false,
    isMarkedUnread: false,
    lastReadMessageId: nullId,
    lastEventAt,
    allowedNotificationSource: 'inherit',
  });
}
