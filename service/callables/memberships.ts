/*
 * Keeps the several copies of who belongs to a pool or a room in step. Roles in a pool go into the
 * user's document and the membership together. Joining and leaving a room first settle the
 * person's own entries, then hand the full new list of members to one function that writes it to
 * the room and its records and refreshes the cards.
 */
import type { RawPoolRole, RawRoleId } from 'shared/core/backend/raw/index';
import {
  type FieldsOf,
  idOf,
  nullId,
  poolMemberId,
  roomMemberId,
  type TypedDocuments,
  typedDocuments,
} from '../access';
import { showRoom } from '../sample/makers/roomCards';
import { notFound } from './refusal';
import type { CallContext } from './types';

type Context = Pick<CallContext, 'documents' | 'now'>;

/**
 * The strongest role wins: std with room gives standard, while ext with room, or an empty list,
 * gives external.
 */
function roleOf(roleIds: readonly RawRoleId[]): RawPoolRole {
  if (roleIds.includes('own')) return 'owner';
  if (roleIds.includes('adm')) return 'administrator';
  return roleIds.includes('std') ? 'standard' : 'external';
}

/**
 * Gives a person exactly these roles in the pool, and with them a membership if they had none. The app looks them up in
 * two places: what is allowed in one, who somebody is in the other.
 */
export function setPoolRoles({ documents, now }: Context, poolId: string, userId: string, roles: readonly RawRoleId[]) {
  const { collection } = typedDocuments(documents);
  const user = collection('users').get(userId)?.fields;
  if (!user) throw notFound('User');
  // A change of role keeps the day somebody joined; only a new member starts now.
  const joinedAt = user.inPools?.[poolId]?.joinedAt ?? now;
  collection('users').update(userId, {
    inPools: { ...user.inPools, [poolId]: { role: roleOf(roles), joinedAt } },
  });

  const id = poolMemberId(poolId, userId);
  collection('poolMemberPreview-1n').set(id, { id, poolId, userId, isCurrentMember: true, roles, updatedAt: now });
  // Written only once, so that a later change of role doesn't reset the notifications somebody
  // chose.
  if (!collection('userPoolsProjection').get(id)) {
    collection('userPoolsProjection').set(id, { userId, poolId, allowedNotificationSource: 'all' });
  }
}

export function joinRoom({ documents: store, now }: Context, roomId: string, userId: string): void {
  const documents = typedDocuments(store);
  const room = documents.collection('rooms').get(roomId)?.fields;
  if (!room) throw notFound('Room');
  // Going on would replace the entry below and lose what the member has read.
  if (userId in room.members) return;
  documents.collection('userRooms').set(roomMemberId(roomId, userId), {
    userId,
    roomId,
    poolId: room.poolId,
    isArchived: false,
    isMarkedUnread: false,
    lastReadMessageId: nullId,
    lastEventAt: room.lastEventAt,
    allowedNotificationSource: 'inherit',
  });
  setRoomMembers(documents, roomId, room, [...Object.keys(room.members), userId], now);
}

export function leaveRoom({ documents: store, now }: Context, roomId: string, userId: string): void {
  const documents = typedDocuments(store);
  const room = documents.collection('rooms').get(roomId)?.fields;
  // Unlike joining, leaving a room that is gone is no error: there is nothing left to leave.
  if (!room) return;
  documents.collection('userRooms').delete(roomMemberId(roomId, userId));
  documents.collection('roomCard-1n').delete(roomMemberId(roomId, userId));
  const others = Object.keys(room.members).filter((memberId) => memberId !== userId);
  setRoomMembers(documents, roomId, room, others, now);
}

/** Also among the readers of the room and of its records. */
function setRoomMembers(
  documents: TypedDocuments,
  roomId: string,
  { visibility }: FieldsOf<'rooms'>,
  userIds: readonly string[],
  updatedAt: Date,
): void {
  // With members owner and mason in a private room, visibleFor becomes owner, mason, private.
  documents.collection('rooms').update(roomId, {
    members: Object.fromEntries(userIds.map((userId) => [userId, {}])),
    visibleFor: [...userIds, visibility],
    updatedAt,
  });
  const records = documents.collection('modularFolders-projection-2n');
  // Records hold the members alone, without the visibility.
  for (const record of records.find({ equal: { roomId } })) records.update(idOf(record), { userIds });
  // Comes last, as it is given only the id and not the new members.
  showRoom(documents, roomId);
}
