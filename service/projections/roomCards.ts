import type { RawProperty, Stored } from 'shared/core/backend/raw';
import type { FieldsOf, TypedDocuments } from '../documents/typedDocuments';
import { nullId, roomMemberId } from '../documents/typedDocuments';
import { isLargeRoom } from './memberTurns';

type Room = FieldsOf<'rooms'>;
type UserRoom = FieldsOf<'userRooms'>;

/** Writes what home lists show of a room, from the room itself and its members' views of it. */
export function showRoom(documents: TypedDocuments, roomId: string) {
  showRoomToOthers(documents, roomId);
  const room = requireRoom(documents, roomId);
  for (const { fields: userRoom } of documents.collection('userRooms').find({ equal: { roomId } })) {
    showToMember(documents, room, userRoom);
  }
}

/** In a large room only the one who has changed it sees that at once. */
export function showChangedRoom(documents: TypedDocuments, roomId: string, changedBy: string) {
  if (!isLargeRoom(requireRoom(documents, roomId))) {
    showRoom(documents, roomId);
    return;
  }
  showRoomToOthers(documents, roomId);
  showRoomToMember(documents, roomId, changedBy);
  documents.collection('outdatedRooms').set(roomId, { roomId });
}

/** Writes the one card for all who aren't in the room. */
function showRoomToOthers(documents: TypedDocuments, roomId: string) {
  const room = requireRoom(documents, roomId);
  const { isArchivedForAll, visibility } = room;
  const id = roomMemberId(roomId, nullId);
  documents.collection('roomCard-1n').set(id, {
    ...describeRoom(roomId, room),
    id,
    type: 'pool',
    userId: nullId,
    isPoolCardForPrivateRoom: visibility === 'private',
    archived: isArchivedForAll,
    pinned: false,
    unread: false,
  });
}

/** For changes that nobody but this member sees. */
export const showRoomToMember = (documents: TypedDocuments, roomId: string, userId: string) =>
  showRoomToMembers(documents, roomId, [userId]);

export function showRoomToMembers(documents: TypedDocuments, roomId: string, userIds: Iterable<string>) {
  const room = requireRoom(documents, roomId);
  for (const userId of userIds) {
    const userRoom = documents.collection('userRooms').get(roomMemberId(roomId, userId))?.fields;
    if (userRoom) showToMember(documents, room, userRoom);
  }
}

/** Takes the room off the list of somebody who was in it. */
export function hideRoomFromMember(documents: TypedDocuments, roomId: string, userId: string, at: Date) {
  const id = roomMemberId(roomId, userId);
  const { collection } = documents;
  const card = collection('roomCard-1n').get(id)?.fields;
  if (!card) return;
  collection('roomCard-1n').delete(id);
  countUnreadRoom(documents, userId, card.poolId, -toCount(card), at);
}

function requireRoom({ collection }: TypedDocuments, roomId: string): Room {
  const room = collection('rooms').get(roomId)?.fields;
  if (!room) throw new Error(`There is no room ${roomId}`);
  return room;
}

/** What both kinds of cards say. */
function describeRoom(roomId: string, room: Room) {
  const { properties } = room.record;
  return {
    roomId,
    poolId: room.poolId,
    title: String(properties.title?.value ?? ''),
    emoji: room.emoji,
    visibility: room.visibility,
    isEveryoneRoom: room.type === 'everyone',
    statusId: chosen(properties.status)[0],
    labelIds: chosen(properties.labels),
    responsibleId: chosen(properties.responsible)[0],
    properties,
    lastMessageInfo: room.lastMessage,
    lastEventAt: room.lastEventAt,
    roomCreatedAt: room.createdAt,
    roomCreatedBy: room.creatorUserId,
    isArchivedForAll: room.isArchivedForAll,
  };
}

function showToMember(documents: TypedDocuments, room: Room, userRoom: UserRoom) {
  const { collection } = documents;
  const { roomId, userId, isArchived } = userRoom;
  const id = roomMemberId(roomId, userId);
  const card = collection('roomCard-1n').get(id)?.fields;
  const unread = isUnread(documents, room, userRoom, card?.unread);
  const archived = isArchived || room.isArchivedForAll;
  collection('roomCard-1n').set(id, {
    ...describeRoom(roomId, room),
    id,
    type: 'member',
    userId,
    isPoolCardForPrivateRoom: false,
    isArchivedForUser: isArchived,
    archived,
    pinned: false,
    ...(card?.type === 'member' && { pinned: card.pinned, pinnedAt: card.pinnedAt }),
    unread,
    notificationSource: userRoom.allowedNotificationSource ?? 'inherit',
  });
  countUnreadRoom(documents, userId, room.poolId, toCount({ unread, archived }) - toCount(card), room.updatedAt);
}

/** What somebody has put away is nothing that they still have to read. */
const toCount = (card?: { unread: boolean; archived: boolean }) => Number(card?.unread === true && !card.archived);

/** Goes by the change: people have thousands of cards, and each message changes one of many people. */
function countUnreadRoom({ collection }: TypedDocuments, userId: string, poolId: string, change: number, at: Date) {
  const known = collection('userUnreadPools').get(userId)?.fields.unreadPools;
  const count = known?.[poolId];
  if (change === 0 && count !== undefined) return;
  collection('userUnreadPools').set(userId, {
    userId,
    unreadPools: { ...known, [poolId]: (count ?? 0) + change },
    updatedAt: at,
  });
}

function isUnread(documents: TypedDocuments, { lastMessage }: Room, view: UserRoom, wasUnread = false): boolean {
  const { userId, roomId, isMarkedUnread, lastReadMessageCreatedAt = new Date(0) } = view;
  if (isMarkedUnread) return true;
  if (!lastMessage || lastReadMessageCreatedAt >= lastMessage.createdAt) return false;
  if (lastMessage.senderId !== userId) return true;
  // Whoever forwards something to a room, or wrote it without network, hasn't read by that what others said there.
  return wasUnread && hasNewsFromOthers(documents, roomId, userId, lastReadMessageCreatedAt);
}

function hasNewsFromOthers({ collection }: TypedDocuments, roomId: string, userId: string, since: Date): boolean {
  const filters = [
    { kind: 'field', field: ['createdAt'], operator: '>', value: since },
    { kind: 'field', field: ['senderId'], operator: '!=', value: userId },
    { kind: 'field', field: ['type'], operator: '!=', value: 'log' },
  ] as const;
  const [first] = collection('messages-projection-2n').find({
    equal: { roomId },
    where: { kind: 'all', filters },
    // In the order of the index, the search ends at the first.
    orderBy: [{ field: ['createdAt'], descending: false }],
    limit: 1,
  });
  return first !== undefined;
}

const chosen = (property: Stored<RawProperty> | undefined) => (property?.value ?? []) as readonly string[];
