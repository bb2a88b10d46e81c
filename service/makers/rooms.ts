/*
 * Makes rooms and marks them as read, keeping the documents that depend on a room in step with it.
 * A pool must already have its schema for rooms, whose columns shape the room's own record. The
 * room is stored first, then the list of schemas it offers, then each member is added, and its
 * cards are shown last. Reading updates the members' own documents and shows the cards again.
 */
import type { RawRoomVisibility } from 'shared/core/backend/raw';
import { idOf, roomMemberId } from '../documents/typedDocuments';
import { addToRoom } from '../projections/memberships';
import { showRoom } from '../projections/roomCards';
import { propertiesOf, type Values } from './properties';
import { columnsOf } from './schemaElements';
import type { Made, Workshop } from './workshop';

type RoomInput = Partial<Pick<Made<'rooms'>, 'id' | 'emoji' | 'type' | 'isArchivedForAll' | 'createdAt'>> & {
  poolId: string;
  /** The first one created the room. */
  memberIds: readonly [string, ...string[]];
  visibility?: RawRoomVisibility;
  title?: string;
  /** More values of the room's own record, by column key. */
  values?: Values;
  /** The schemas that it offers: all of its pool when left out. */
  schemaIds?: readonly string[];
};

type ReadInput = {
  roomId: string;
  userIds: readonly string[];
  message?: { readonly id: string; readonly createdAt: Date };
};

export function roomMakers({ documents, createId, now }: Workshop) {
  const userRooms = documents.collection('userRooms');
  return {
    /** A room with its members' views and cards of it. */
    makeRoom({
      id = createId('room'),
      poolId,
      memberIds,
      visibility = 'private',
      type = 'default',
      emoji = '🏗️',
      title = `Room ${id}`,
      values,
      isArchivedForAll = false,
      schemaIds,
      createdAt = now(),
    }: RoomInput): Made<'rooms'> {
      const schemas = documents.collection('schemas-projection-48').find({ equal: { poolId } });
      const roomSchema = schemas.find(({ fields }) => fields.collection === 'room');
      if (!roomSchema) throw new Error(`Pool ${poolId} has no schema for its rooms: make the pool first`);
      const [creatorUserId] = memberIds;
      // The given values are spread last, so a title among them wins over the title parameter.
      // Without any, the room is in progress and its creator is responsible.
      const record = { title, status: ['IN_PROGRESS'], responsible: [creatorUserId], ...values };
      const columns = columnsOf(roomSchema.fields.rootSection);

      // Members and visibility share one list: two members of a private room give user-1, user-2,
      // private. The three times start out equal, so a new room has no activity later than its
      // creation.
      const { fields } = documents.collection('rooms').set(id, {
        poolId,
        type,
        visibility,
        visibleFor: [...memberIds, visibility],
        members: Object.fromEntries(memberIds.map((userId) => [userId, {}])),
        creatorUserId,
        emoji,
        isArchivedForAll,
        record: { schemaId: idOf(roomSchema), properties: propertiesOf(columns, record, creatorUserId, createdAt) },
        createdAt,
        updatedAt: createdAt,
        lastEventAt: createdAt,
      });
      // Stored under the room's own id. An empty list of schemas is kept as it is; only leaving it
      // out offers the whole pool, without the schema for rooms itself.
      documents.collection('roomSchemaVisibilities-projection-41').set(id, {
        whitelist: schemaIds ?? schemas.filter((schema) => schema !== roomSchema).map(idOf),
        updatedAt: createdAt,
      });
      for (const userId of memberIds) addToRoom(documents, id, fields, userId);
      // Gets nothing but the room's id, so the room and its members have to be stored by now.
      showRoom(documents, id);
      return { id, ...fields };
    },

    /** As when these members have read the whole conversation, or up to the message given. */
    readRoom({ roomId, userIds, message }: ReadInput) {
      // A message that is given wins over the room's last one, which allows a state where newer
      // messages are still unread.
      const last = message ?? documents.collection('rooms').get(roomId)?.fields.lastMessage;
      // A room without messages has nothing to read, so no document changes.
      if (!last) return;
      for (const userId of userIds) {
        // The time of reading is that of the message, not the workshop's now, so reading does not
        // move the clock for what is made next.
        userRooms.update(roomMemberId(roomId, userId), {
          lastReadMessageId: last.id,
          lastReadMessageCreatedAt: last.createdAt,
          readAt: last.createdAt,
        });
      }
      showRoom(documents, roomId);
    },
  };
}
