import { readOptionalDate } from '../../backend/normalisers/reading';
import { alignModularRecordPropertiesWithSchemaColumns } from '../../backend/normalisers/records';
import type { RawRoomCard } from '../../backend/raw';
import type { SchemaColumn } from '../../domain/schema/types';
import { parseDate } from '../../runtime/helpers';
import type { RoomCard } from './types';

/** Of the pool's room schema, by key. */
type Columns = Readonly<Record<string, SchemaColumn>>;

export function normalizeRoomCard(document: RawRoomCard, columns: Columns): RoomCard {
  const { roomId, lastMessageInfo } = document;
  const common = {
    id: roomId,
    roomId,
    poolId: document.poolId,
    title: document.title,
    emoji: document.emoji,
    visibility: document.visibility,
    isEveryoneRoom: document.isEveryoneRoom,
    statusId: document.statusId,
    labelIds: document.labelIds,
    responsibleId: document.responsibleId,
    properties: {
      title: { columnType: 'shortText' as const, value: '' },
      ...alignModularRecordPropertiesWithSchemaColumns(document.properties, columns),
    },
    lastMessageInfo: lastMessageInfo && { ...lastMessageInfo, createdAt: parseDate(lastMessageInfo.createdAt) },
    lastEventAt: parseDate(document.lastEventAt),
    roomCreatedAt: parseDate(document.roomCreatedAt),
    roomCreatedBy: document.roomCreatedBy,
    archived: document.archived,
    isArchivedForAll: document.isArchivedForAll,
  };
  if (document.type !== 'member') return { ...common, type: 'pool', pinned: false };
  return {
    ...common,
    type: 'member',
    userId: document.userId,
    isArchivedForUser: document.isArchivedForUser,
    unread: document.unread,
    notificationSource: document.notificationSource,
    pinned: document.pinned,
    pinnedAt: readOptionalDate(document.pinnedAt),
  };
}

/**
 * One card for each room, in the order of the documents. Where there are two documents of a room, the member's own wins.
 * If they disagree on whether the room is archived, then the user has archived it for themselves: it's in neither list.
 */
export function normalizeRoomCards(documents: readonly RawRoomCard[], columns: Columns): Record<string, RoomCard> {
  const roomCards: Record<string, RoomCard> = {};
  for (const document of documents) {
    const { roomId } = document;
    const known = roomCards[roomId];
    if (known && known.archived !== document.archived) delete roomCards[roomId];
    else if (!known || document.type === 'member') roomCards[roomId] = normalizeRoomCard(document, columns);
  }
  return roomCards;
}
