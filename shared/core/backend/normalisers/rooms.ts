/*
 * Turns stored room documents and per-user room records into the domain's types. A room passes
 * through normalizeFirestoreRoom, which reads its type, last message and outside storage with
 * helpers and leaves the record to its caller. A RawUserRoom has two readers: one gives the user's
 * own state in the room, the other the same person as a member of it.
 */
import { FirestoreRoomType } from '../../domain/constants';
import { type Room, type RoomMember, RoomType, type UserRoom } from '../../domain/room';
import { parseDate } from '../../runtime/helpers';
import type { RawLastMessage, RawRoom, RawUserRoom } from '../raw';
import { normalizeMicrosoftStorage } from './pools';
import { readOptionalDate } from './reading';

/**
 * Whatever isn't EVERYONE, a missing type included, reads as DEFAULT, so an unknown stored type
 * can't reach the domain.
 */
export const normalizeRoomType = (type?: string): RoomType =>
  type === FirestoreRoomType.EVERYONE ? RoomType.EVERYONE : RoomType.DEFAULT;

const normalizeLastMessage = ({ id, senderId, createdAt, type, text }: RawLastMessage) => ({
  id,
  senderId,
  createdAt: parseDate(createdAt),
  type,
  text,
});

/** All but the room's own record, for which the pool's room schema is needed. */
export function normalizeFirestoreRoom(id: string, data: RawRoom): Omit<Room, 'record'> {
  const { lastMessage, external } = data;
  // A missing last message or storage stays missing instead of becoming an object of empty fields.
  // lastEventAt takes the first time that exists: its own, the last message's, then the room's
  // creation.
  return {
    id,
    poolId: data.poolId,
    type: normalizeRoomType(data.type),
    visibility: data.visibility,
    creatorUserId: data.creatorUserId,
    emoji: data.emoji,
    members: data.members,
    isArchivedForAll: Boolean(data.isArchivedForAll),
    isClonedFromDemo: data.isClonedFromDemo,
    lastMessage: lastMessage && normalizeLastMessage(lastMessage),
    external: external?.microsoftStorage && {
      microsoftStorage: normalizeMicrosoftStorage(external.microsoftStorage),
    },
    createdAt: parseDate(data.createdAt),
    updatedAt: parseDate(data.updatedAt),
    lastEventAt: parseDate(data.lastEventAt ?? lastMessage?.createdAt ?? data.createdAt),
  };
}

export const normalizeFirestoreUserRoom = (data: RawUserRoom): UserRoom => ({
  id: data.roomId,
  isArchived: data.isArchived,
  isMarkedUnread: data.isMarkedUnread,
  readAt: readOptionalDate(data.readAt),
  lastEventAt: parseDate(data.lastEventAt),
  lastReadMessageId: data.lastReadMessageId,
  lastReadMessageCreatedAt: parseDate(data.lastReadMessageCreatedAt),
  notificationFilter: data.allowedNotificationSource,
});

/**
 * Takes lastReadMessageCreatedAt through readOptionalDate, where normalizeFirestoreUserRoom uses
 * parseDate, so a change to one reader doesn't carry over to the other.
 */
export const normalizeRoomMember = (data: RawUserRoom): RoomMember => ({
  userId: data.userId,
  roomId: data.roomId,
  readAt: readOptionalDate(data.readAt),
  lastReadMessageId: data.lastReadMessageId,
  lastReadMessageCreatedAt: readOptionalDate(data.lastReadMessageCreatedAt),
});
