import { documentId } from 'platform/documents';
import type { Room, RoomMember, UserRoom } from '../../domain/room';
import { type Identified, readSnapshots } from '../normalisers/reading';
import { toRecord } from '../normalisers/records';
import { normalizeFirestoreRoom, normalizeFirestoreUserRoom, normalizeRoomMember } from '../normalisers/rooms';
import type { RawRoom } from '../raw';
import { type CollectionSnapshot, readDocument, readQuery, where, withId, withIds } from './database';
import { onSnapshotDoc, onSnapshotQuery } from './onSnapshot';
import { debounceBuggySnapshots } from './webVariant';

const LONGEST_LAG_MS = 10_000;

export type RoomQueryFilters = { statusFilter?: string };

/** What rooms are marked with that the user may see: members' ids, and names for groups of people. */
function getVisibilityMarkers(userId: string, filters?: RoomQueryFilters): readonly string[] {
  switch (filters?.statusFilter) {
    case 'member':
      return [userId];
    case 'superadmin':
      return ['private', 'pool', 'administrator'];
    default:
      return [userId, 'pool', 'administrator'];
  }
}

const createRoomQuery = (userId: string, poolId: string, filters?: RoomQueryFilters, limit?: number) => ({
  ...where(
    'rooms',
    { poolId },
    { field: 'visibleFor', operator: 'array-contains-any', value: getVisibilityMarkers(userId, filters) },
  ),
  orders: [
    { field: 'lastEventAt', direction: 'descending' },
    { field: documentId, direction: 'descending' },
  ] as const,
  limit,
});

const createUserRoomQuery = (userId: string, poolId: string, limit?: number) => ({
  ...where('userRooms', { userId, poolId }, { field: 'isArchived', operator: 'in', value: [true, false] }),
  orders: [
    { field: 'lastEventAt', direction: 'descending' },
    { field: 'roomId', direction: 'descending' },
  ] as const,
  limit,
});

/** With the values of the room's own record as they are stored: the room schema is not asked. */
function toRoomWithStoredRecord(id: string, data: RawRoom): Room {
  const room = normalizeFirestoreRoom(id, data);
  return { ...room, record: { ...toRecord({ ...data.record, id }), type: room.type } };
}

export const roomDocuments = {
  subscribeToRooms: (
    userId: string,
    poolId: string,
    filters: RoomQueryFilters | undefined,
    limit: number | undefined,
    callback: (rooms: Identified<RawRoom>[]) => void,
  ) =>
    onSnapshotQuery(
      `subscribeToRooms userId=${userId} poolId=${poolId} filters=${JSON.stringify(filters)} limit=${limit}`,
      createRoomQuery(userId, poolId, filters, limit),
      debounceBuggySnapshots(({ docs }) => callback(withIds(docs))),
    ),

  subscribeToUserRooms: (
    userId: string,
    poolId: string,
    filters: RoomQueryFilters | undefined,
    limit: number | undefined,
    callback: (userRooms: UserRoom[]) => void,
  ) =>
    onSnapshotQuery(
      `subscribeToUserRooms userId=${userId} poolId=${poolId} filters=${filters} limit=${limit}`,
      createUserRoomQuery(userId, poolId, limit),
      debounceBuggySnapshots(({ docs }) =>
        callback(readSnapshots(docs, (_, data) => normalizeFirestoreUserRoom(data))),
      ),
    ),

  /**
   * The back end may tell of a new room before its documents have it, and a screen would take it for one that is gone.
   * Ends after a while in any case.
   */
  untilRoomShows: (roomId: string) =>
    new Promise<void>((resolve) => {
      const end = () => {
        clearTimeout(timer);
        stop();
        resolve();
      };
      const timer = setTimeout(end, LONGEST_LAG_MS);
      const stop = onSnapshotDoc(
        'untilRoomShows',
        { collection: 'rooms', id: roomId },
        ({ exists }) => exists && end(),
      );
    }),

  /**
   * A room that isn't there is an error, and so is one that the user may not read. One that goes away later is not: then it
   * calls back with null.
   */
  subscribeToRoom(
    roomId: string,
    callback: (room: Identified<RawRoom> | null) => void,
    onError?: (error: Error) => void,
  ) {
    let isKnown = false;
    return onSnapshotDoc(
      'subscribeToRoom',
      { collection: 'rooms', id: roomId },
      (document) => {
        const room = withId(document);
        // What is kept on the phone may be out of date, and without network nobody knows.
        const isConfirmed = !document.metadata.fromCache;
        if (room) callback(room);
        else if (isConfirmed && isKnown) callback(null);
        else if (isConfirmed) onError?.(new Error(`There is no room ${roomId} to read`));
        isKnown ||= isConfirmed;
      },
      onError,
      true,
    );
  },

  /** Calls back with nothing where the user is not in the room. */
  subscribeToUserRoom(
    { userId, roomId }: { userId: string; roomId: string },
    callback: (userRoom: UserRoom | undefined) => void,
    onError?: (error: Error) => void,
  ) {
    const query = where('userRooms', { userId, roomId });
    let isFound = false;
    const tell = ({ docs }: CollectionSnapshot<'userRooms'>) => {
      const data = docs[0]?.data();
      isFound ||= data !== undefined;
      callback(data && normalizeFirestoreUserRoom(data));
    };
    return onSnapshotQuery(
      'subscribeToUserRoom',
      query,
      (snapshot) => {
        tell(snapshot);
        if (isFound || snapshot.metadata.fromCache) return;
        // In a second tab the library overlooks what has just arrived for another query, such as the one for all members.
        readQuery(query, 'cache').then((kept) => !isFound && kept.size > 0 && tell(kept), console.error);
      },
      onError,
      true,
    );
  },

  /** Nothing where the user isn't in the room. */
  async fetchUserRoom(userId: string, roomId: string): Promise<UserRoom | undefined> {
    const { docs } = await readQuery(where('userRooms', { userId, roomId }));
    const data = docs[0]?.data();
    return data && normalizeFirestoreUserRoom(data);
  },

  subscribeToRoomMembers: (roomId: string, callback: (members: RoomMember[]) => void) =>
    onSnapshotQuery(
      'subscribeToRoomMembers',
      where('userRooms', { roomId }),
      debounceBuggySnapshots(({ docs }) => callback(readSnapshots(docs, (_, data) => normalizeRoomMember(data)))),
    ),

  /** Leaves out the rooms that are missing or can't be read. */
  async getRooms(roomIds: readonly string[]): Promise<Room[]> {
    const reads = await Promise.allSettled(roomIds.map((id) => readDocument({ collection: 'rooms', id })));
    const documents = reads.flatMap((read) => (read.status === 'fulfilled' ? [read.value] : []));
    return readSnapshots(documents, toRoomWithStoredRecord);
  },
};
