/*
 * Derives the cards of a room from its stored document and from its members' userRooms documents.
 * One card stands for the pool as a whole and one for each member; after a member's card is
 * written, that member's unread rooms are counted anew from the cards. The room must exist, and
 * both sources must be up to date before the call, because nothing here watches them. A repeated
 * call overwrites the cards but keeps what a member has pinned.
 */
import type { RawProperty, Stored } from 'shared/core/backend/raw/index';
import { nullId, roomMemberId } from '../../access/documentIds';
import type { FieldsOf, TypedDocuments } from '../../access/typedDocuments';

type Room = FieldsOf<'rooms'>;
type UserRoom = FieldsOf<'userRooms'>;

/** Writes what home lists show of a room, from the room itself and its members' views of it. */
export function showRoom({ collection }: TypedDocuments, roomId: string) {
  const room = collection('rooms').get(roomId)?.fields;
  if (!room) throw new Error(`There is no room ${roomId}`);
  const { poolId, isArchivedForAll, visibility } = room;
  const { properties } = room.record;
  // The part that is the same on all cards. A missing title becomes an empty text, and a status or
  // responsible person that is not chosen becomes undefined.
  const shown = {
    roomId,
    poolId,
    title: String(properties.title?.value ?? ''),
    emoji: room.emoji,
    visibility,
    isEveryoneRoom: room.type === 'everyone',
    statusId: chosen(properties.status)[0],
    labelIds: chosen(properties.labels),
    responsibleId: chosen(properties.responsible)[0],
    properties,
    lastMessageInfo: room.lastMessage,
    lastEventAt: room.lastEventAt,
    roomCreatedAt: room.createdAt,
    roomCreatedBy: room.creatorUserId,
    isArchivedForAll,
  };
  const cards = collection('roomCard-1n');
  // The null id takes the place of a user, so this card has a fixed id of its own and stays out of
  // the members' unread counts.
  const poolCardId = roomMemberId(roomId, nullId);
  cards.set(poolCardId, {
    ...shown,
    id: poolCardId,
    type: 'pool',
    userId: nullId,
    isPoolCardForPrivateRoom: visibility === 'private',
    archived: isArchivedForAll,
    pinned: false,
    unread: false,
  });
  for (const { fields: userRoom } of collection('userRooms').find({ equal: { roomId } })) {
    const { userId, isArchived } = userRoom;
    const id = roomMemberId(roomId, userId);
    // Read before the card is replaced, since pinning is kept on the card and not in userRooms.
    const card = cards.get(id)?.fields;
    cards.set(id, {
      ...shown,
      id,
      type: 'member',
      userId,
      isPoolCardForPrivateRoom: false,
      isArchivedForUser: isArchived,
      archived: isArchived || isArchivedForAll,
      pinned: false,
      ...(card?.type === 'member' && { pinned: card.pinned, pinnedAt: card.pinnedAt }),
      unread: isUnread(room, userRoom),
      notificationSource: userRoom.allowedNotificationSource ?? 'inherit',
    });
    // Must follow the set above: the count is a query over stored cards and would otherwise see
    // this room's former state.
    countUnreadRooms({ collection }, userId, poolId, room.updatedAt);
  }
}

function countUnreadRooms({ collection }: TypedDocuments, userId: string, poolId: string, updatedAt: Date) {
  const unread = collection('roomCard-1n').find({ equal: { userId, poolId, unread: true } }).length;
  const known = collection('userUnreadPools').get(userId)?.fields.unreadPools;
  // Spreading the known counts first keeps those of the user's other pools.
  collection('userUnreadPools').set(userId, { userId, unreadPools: { ...known, [poolId]: unread }, updatedAt });
}

function isUnread({ lastMessage }: Room, { userId, isMarkedUnread, lastReadMessageCreatedAt }: UserRoom): boolean {
  // A mark set by hand wins, even if the user wrote the last message.
  if (isMarkedUnread) return true;
  if (!lastMessage || lastMessage.senderId === userId) return false;
  // Somebody who has never read the room has it unread. Equal times count as read.
  return !lastReadMessageCreatedAt || lastReadMessageCreatedAt < lastMessage.createdAt;
}

const chosen = (property: Stored<RawProperty> | undefined) => (property?.value ?? []) as readonly string[];
