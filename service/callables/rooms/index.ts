/*
 * Ties the names of the room calls to the shape of their payloads and to the functions that do the
 * work. Where a call needs a permission in a room's pool, the room is looked up first: whoever may
 * not know of it hears that it isn't found, and whoever knows it but lacks the permission is
 * forbidden. The import is the one call that is prepared and split into groups, so that others are
 * served in between.
 */
import type { RoomCalls, SharepointCalls } from 'shared/core/backend/raw/calls';
import { z } from 'zod';
import { forbidden, notFound } from '../../http/refusal';
import { columnsOf } from '../../makers';
import { deriveId } from '../area/createId';
import { countDefaultDirectories } from '../directories/tree';
import { documentId, emoji, latelyAddedRequestId, listOf, shortText } from '../payloads';
import { geolocation, propertyInputs } from '../recordProperties';
import { findPoolMember, isSuperadmin, requireGranted, requireRoom } from '../rights';
import { prepared, serve } from '../serve';
import { findRoomCards, roomCardSearch } from './cardSearch';
import {
  changeMembers,
  changeOwnView,
  changePin,
  changeRecord,
  changeRoom,
  requireOwnView,
  requirePoolMembers,
  requireRoomSchema,
} from './changes';
import { createRooms } from './creation';
import { deleteRoom } from './deletion';

const roomId = documentId;
/**
 * Somebody named twice counts once, at the place of the first mention: ann, ben, ann becomes ann,
 * ben.
 */
const members = listOf(documentId).transform((userIds) => [...new Set(userIds)]);

/** Each member of each room takes its time, too. */
const MOST_IMPORTED_MEMBERS = 20_000;
/**
 * Counted after duplicates within a room are dropped. A person in two rooms counts twice, as both
 * memberships have to be made.
 */
const importedRooms = listOf(z.object({ record: propertyInputs, members })).refine(
  (rooms) => rooms.reduce((count, room) => count + room.members.length, 0) <= MOST_IMPORTED_MEMBERS,
  'Too many members',
);

/**
 * A room takes as long as five members of one, and a member as long as five of the directories that it begins with. A
 * group takes some 30 ms, in which nobody else is served.
 */
const MOST_WORK_AT_ONCE = 60;

/**
 * With 25 directories, a room of two members costs 5 + 2 + 5 = 12. Five such rooms make exactly 60
 * and stay together; the sixth begins the next group.
 */
function inGroups<Room extends { members: readonly string[] }>(rooms: readonly Room[], directories: number): Room[][] {
  const groups: Room[][] = [[]];
  let work = 0;
  for (const room of rooms) {
    const workOfRoom = 5 + room.members.length + directories / 5;
    work += workOfRoom;
    // A room is never divided: one that costs more than the limit gets a group to itself. If it is
    // the very first, the group before it stays empty, and its run makes nothing.
    if (work > MOST_WORK_AT_ONCE) {
      groups.push([]);
      work = workOfRoom;
    }
    groups.at(-1)?.push(room);
  }
  return groups;
}

/** The calls on rooms, but for those that are about reading their messages. */
export const roomCallables = serve<Exclude<keyof RoomCalls, 'markRoomAsUnread'> | keyof SharepointCalls>({
  createRoomFromRecord: {
    payload: z.object({ poolId: documentId, members, emoji: emoji.optional(), recordProperties: propertyInputs }),
    run(context, { poolId, recordProperties: record, ...room }) {
      // Without an id in the room, createRooms makes a new one. One room goes in, so one id comes
      // out.
      const [id] = createRooms(context, poolId, [{ ...room, record }]);
      return id as string;
    },
  },

  importRoomFromRecords: prepared({
    payload: z.object({ requestId: latelyAddedRequestId, poolId: documentId, rooms: importedRooms }),
    // Checks everything before the first room is made: a single stranger in the last room refuses
    // the whole import. Each person is looked up once, in however many rooms they are. The number
    // of directories goes on to split, which needs it for the costs.
    async prepare(context, { poolId, rooms }) {
      requireGranted(context, poolId, 'Room.create');
      requirePoolMembers(context, poolId, [...new Set(rooms.flatMap((room) => room.members))]);
      return countDefaultDirectories(context, poolId);
    },
    split({ rooms, ...request }, directories) {
      // Numbered across the whole request, before it is split: the first room of the second group
      // goes on counting instead of starting at 0 again. The ids below depend on that.
      const numbered = rooms.map((room, number) => ({ ...room, number }));
      return inGroups(numbered, directories).map((group) => ({ ...request, rooms: group }));
    },
    run(context, { requestId, poolId, rooms }) {
      const { documents, user } = context;
      // Somebody who leaves the workspace in the middle of it keeps no room out.
      const isPresent = (userId: string) => findPoolMember(context, poolId, userId) !== undefined;
      // The id is derived from the caller, the request and the number of the room, so a repeated
      // request meets the rooms it has already made and skips them. The same requestId from
      // somebody else leads to other ids.
      const missing = rooms.flatMap(({ number, record, members }) => {
        // An import that broke off, or whose answer was lost, goes on where it was.
        const id = deriveId(JSON.stringify([user.userId, requestId, number]));
        return documents.collection('rooms').get(id) ? [] : { id, record, members: members.filter(isPresent) };
      });
      // This asks for Room.create again with each group, as the permission may have been lost
      // since the import began.
      createRooms(context, poolId, missing);
    },
  }),

  editRoomRecord: {
    payload: z.object({ roomId, properties: propertyInputs }),
    run(context, { roomId, properties }) {
      const room = requireRoom(context, roomId);
      requireGranted(context, room.poolId, 'Room.edit');
      changeRecord(context, roomId, room, properties);
    },
  },

  setRoomLocationFromMessage: {
    payload: z.object({ roomId, geolocation }),
    run(context, { roomId, geolocation: value }) {
      // The caller has to be a member: to see the room by its visibility or as superadmin doesn't
      // suffice here.
      requireOwnView(context, roomId);
      const room = requireRoom(context, roomId);
      const columns = columnsOf(requireRoomSchema(context, room.poolId).rootSection);
      // The first column for places takes the value, if the schema has several.
      const column = columns.find(({ definition }) => definition.type === 'geolocation');
      if (!column) throw notFound('Column');
      // Whoever is in the room may fill the gap. To change what somebody chose is to edit the room.
      if (room.record.properties[column.key]?.value) requireGranted(context, room.poolId, 'Room.edit');
      changeRecord(context, roomId, room, { [column.key]: { columnType: 'geolocation', value } });
    },
  },

  changeRoomUsers: {
    payload: z.object({ roomId, addedUserIds: members.optional(), removedUserIds: members.optional() }),
    run: (context, { roomId, addedUserIds = [], removedUserIds = [] }) =>
      changeMembers(context, roomId, addedUserIds, removedUserIds),
  },

  toggleRoomVisibility: {
    payload: z.object({ roomId, visibility: z.enum(['private', 'pool', 'administrator']) }),
    run(context, { roomId, visibility }) {
      const { poolId, members, type } = requireRoom(context, roomId);
      if (type === 'everyone') throw forbidden();
      // A superadmin may do this from outside. Everybody else has to be in the room and to hold
      // Members.view in its pool.
      if (!isSuperadmin(context)) {
        requireOwnView(context, roomId);
        requireGranted(context, poolId, 'Members.view');
      }
      // The list repeats the visibility after the ids of the members, so both have to change
      // together: a room of mason alone that opens to the pool gets ["mason", "pool"].
      changeRoom(context, roomId, { visibility, visibleFor: [...Object.keys(members), visibility] });
    },
  },

  setRoomEmoji: {
    payload: z.object({ roomId, emoji }),
    run(context, { roomId, emoji }) {
      requireGranted(context, requireRoom(context, roomId).poolId, 'Room.talk');
      changeRoom(context, roomId, { emoji });
    },
  },

  archiveRoomForAll: {
    payload: z.object({ roomId, isArchivedForAll: z.boolean() }),
    run(context, { roomId, isArchivedForAll }) {
      const { poolId } = requireRoom(context, roomId);
      // Archiving and bringing back are two permissions, so a role can have one without the other.
      requireGranted(context, poolId, isArchivedForAll ? 'Room.archive' : 'Room.unarchive');
      changeRoom(context, roomId, { isArchivedForAll });
    },
  },

  deleteRoom: {
    payload: z.object({ roomId }),
    run(context, { roomId }) {
      const room = requireRoom(context, roomId);
      requireGranted(context, room.poolId, 'Room.delete');
      // Holds for superadmins as well, who pass every check of a permission.
      if (room.type === 'everyone') throw forbidden();
      // The room goes along as it was read, because the deletion still needs its members.
      deleteRoom(context, roomId, room);
    },
  },

  setArchive: {
    payload: z.object({ roomId, isArchived: z.boolean() }),
    // Concerns the caller's own view, unlike archiveRoomForAll, and therefore needs membership but
    // no permission.
    run: (context, { roomId, isArchived }) => changeOwnView(context, roomId, { isArchived }),
  },

  changeRoomNotificationSource: {
    payload: z.object({ roomId, allowedNotificationSource: z.enum(['all', 'only_mentions', 'inherit']) }),
    run: (context, { roomId, allowedNotificationSource }) =>
      changeOwnView(context, roomId, { allowedNotificationSource }),
  },

  pinRoom: {
    payload: z.object({ roomId, poolId: documentId }),
    run: (context, { roomId }) => changePin(context, roomId, context.now),
  },

  unpinRoom: {
    payload: z.object({ roomId, poolId: documentId }),
    // A missing time is what takes the pin off.
    run: (context, { roomId }) => changePin(context, roomId, undefined),
  },

  getRoomCards: { payload: roomCardSearch, run: findRoomCards },

  /** The address is kept with the room. Nothing is copied: there is no SharePoint beside a local back end. */
  synchronizeRoomWithSharepoint: {
    payload: z.object({ roomId, sharepointUrl: shortText }),
    run(context, { roomId, sharepointUrl: url }) {
      requireGranted(context, requireRoom(context, roomId).poolId, 'Room.edit');
      // The slash at the end of the pattern matters: without it, a longer host name that merely
      // begins like this would pass. A wrong address is answered as a value, not thrown, and
      // leaves the room as it was.
      if (!/^https:\/\/[\w-]+\.sharepoint\.com\//i.test(url)) return { error: 'invalid url' };
      changeRoom(context, roomId, { external: { microsoftStorage: { url } } });
      return undefined;
    },
  },

  stopSynchronizeRoomWithSharepoint: {
    payload: z.object({ roomId }),
    run(context, { roomId }) {
      requireGranted(context, requireRoom(context, roomId).poolId, 'Room.edit');
      changeRoom(context, roomId, { external: undefined });
    },
  },
});
