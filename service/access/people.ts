import type { RawPoolRole } from 'shared/core/backend/raw';
import { type FieldsOf, idOf, poolMemberId, typedDocuments } from '../documents/typedDocuments';
import type { Change, DocumentStore, StoredDocument } from '../documents/types';

type Room = { readonly poolId: string; readonly visibleFor: ReadonlySet<string> };

/** One signed-in person, with what every rule needs to know. */
export interface Person {
  readonly userId: string;
  /** May do everything everywhere. */
  readonly isSuperadmin: boolean;
  readonly poolIds: readonly string[];
  /** Belongs to the pool, as a guest at least. */
  isIn(poolId: string): boolean;
  /** Belongs to the pool's own staff. */
  isColleagueIn(poolId: string): boolean;
  isAdministratorOf(poolId: string): boolean;
  /** By name or by role. */
  isAmong(viewers: Room): boolean;
  readsRoom(roomId: string): boolean;
  readsRecord(recordId: string): boolean;
  /** Shares a room with that user. */
  isInRoomWith(userId: string): boolean;
  /** Belongs to a pool that the user has left: what they wrote there keeps their name. */
  hasLost(userId: string): boolean;
  /** Reads a room that the user has left, or visits. */
  readsVisitor(userId: string): boolean;
}

const rank: Readonly<Record<RawPoolRole, number>> = { external: 1, standard: 2, administrator: 3, owner: 4 };

/**
 * Who belongs where. A listener asks for thousands of documents at once, so what was read stays in memory until a
 * commit changes it.
 */
export function createPeople(store: DocumentStore) {
  const documents = typedDocuments(store);
  const people = new Map<string, Person>();
  /** Whom each person shares a room with. */
  const roommates = new Map<string, ReadonlySet<string>>();
  const rooms = new Map<string, Room>();
  const roomIdOfRecord = new Map<string, string>();
  /** Rooms that somebody has left or only visits, by user id. */
  const visits = new Map<string, readonly string[]>();

  function roomOf(id: string): Room | undefined {
    const known = rooms.get(id);
    if (known) return known;
    const stored = documents.collection('rooms').get(id)?.fields;
    if (!stored) return undefined;
    const room = { poolId: stored.poolId, visibleFor: new Set(stored.visibleFor) };
    rooms.set(id, room);
    return room;
  }

  function roomIdsVisitedBy(userId: string): readonly string[] {
    const known = visits.get(userId);
    if (known) return known;
    const visitors = documents.collection('visitors').find({ equal: { userId } });
    const roomIds = visitors.map(({ fields }) => fields.roomId);
    visits.set(userId, roomIds);
    return roomIds;
  }

  const findRoommates = (userId: string) =>
    new Set(
      documents
        .collection('rooms')
        .find({ where: { kind: 'field', field: ['visibleFor'], operator: 'array-contains', value: userId } })
        .flatMap(({ fields }) => fields.visibleFor),
    );

  function createPerson(userId: string): Person {
    const user = documents.collection('users').get(userId)?.fields;
    const isSuperadmin = user?.superRole === 'administrator';
    const ranks = ranksOf(user);
    const rankIn = (poolId: string) => ranks.get(poolId) ?? 0;

    const person: Person = {
      userId,
      isSuperadmin,
      poolIds: [...ranks.keys()],
      isIn: (poolId) => rankIn(poolId) >= rank.external,
      isColleagueIn: (poolId) => rankIn(poolId) >= rank.standard,
      isAdministratorOf: (poolId) => rankIn(poolId) >= rank.administrator,
      isAmong: ({ poolId, visibleFor }) =>
        person.isIn(poolId) &&
        (visibleFor.has(userId) ||
          (visibleFor.has('pool') && person.isColleagueIn(poolId)) ||
          (visibleFor.has('administrator') && person.isAdministratorOf(poolId))),
      readsRoom(roomId) {
        const room = roomOf(roomId);
        return room !== undefined && person.isAmong(room);
      },
      readsRecord(recordId) {
        const roomId =
          roomIdOfRecord.get(recordId) ??
          documents.collection('modularFolders-projection-2n').get(recordId)?.fields.roomId;
        if (!roomId) return false;
        roomIdOfRecord.set(recordId, roomId);
        return person.readsRoom(roomId);
      },
      isInRoomWith(otherId) {
        const known = roommates.get(userId) ?? findRoommates(userId);
        roommates.set(userId, known);
        return known.has(otherId);
      },
      hasLost: (otherId) =>
        [...ranks.keys()].some((poolId) => {
          const member = documents.collection('poolMemberPreview-1n').get(poolMemberId(poolId, otherId));
          return member?.fields.isCurrentMember === false;
        }),
      readsVisitor: (otherId) => roomIdsVisitedBy(otherId).some(person.readsRoom),
    };
    return person;
  }

  function personOf(userId: string): Person {
    const person = people.get(userId) ?? createPerson(userId);
    people.set(userId, person);
    return person;
  }

  // Whoever listens to the documents was given these people first, so this runs before they are asked again.
  store.onCommit((changes) => {
    for (const change of changes) {
      if (change.path.startsWith('users/')) people.delete(idOf(change));
      else if (change.path.startsWith('visitors/')) visits.clear();
      else if (change.path.startsWith('modularFolders-projection-2n/') && !change.after) {
        roomIdOfRecord.delete(idOf(change));
      } else if (change.path.startsWith('rooms/') && viewersChanged(change).length > 0) {
        rooms.delete(idOf(change));
        for (const userId of viewersOf(change)) roommates.delete(userId);
      }
    }
  });

  return {
    personOf,

    whoseAccessChanged(change: Change): readonly string[] {
      if (change.path.startsWith('users/')) return membershipsChanged(change) ? [idOf(change)] : [];
      const room = change.after ?? change.before;
      if (!room?.path.startsWith('rooms/')) return [];
      const changed = viewersChanged(change);
      if (changed.length === 0) return changed;
      const affected = new Set(changed.filter((viewer) => !isGroup(viewer)));
      const { poolId } = room.fields as FieldsOf<'rooms'>;
      // Nobody reads a room for being private.
      if (changed.some((viewer) => isGroup(viewer) && viewer !== 'private')) {
        const equal = { poolId, isCurrentMember: true };
        for (const { fields } of documents.collection('poolMemberPreview-1n').find({ equal })) {
          if (personOf(fields.userId).isColleagueIn(poolId)) affected.add(fields.userId);
        }
      }
      // A guest reads of other guests only while they share a room.
      for (const viewer of viewersOf(change)) {
        if (!isGroup(viewer) && !personOf(viewer).isColleagueIn(poolId)) affected.add(viewer);
      }
      return [...affected];
    },
  };
}

/** In a room's list of viewers, these stand for people by their role in the pool; all others are user ids. */
const isGroup = (viewer: string) => viewer === 'pool' || viewer === 'administrator' || viewer === 'private';

const viewersIn = (room: StoredDocument | undefined) =>
  (room?.fields as FieldsOf<'rooms'> | undefined)?.visibleFor ?? [];

const viewersOf = ({ before, after }: Change) => new Set([...viewersIn(before), ...viewersIn(after)]);

/** Who sees the room on one side of the change only. Every message changes its room, but hardly ever this. */
function viewersChanged(change: Change): string[] {
  const [old, current] = [viewersIn(change.before), viewersIn(change.after)];
  if (old.length === current.length && old.every((viewer, at) => viewer === current[at])) return [];
  // A room may have thousands of members, each of whom would be looked for among all the others.
  const [before, after] = [new Set(old), new Set(current)];
  return [...old.filter((viewer) => !after.has(viewer)), ...current.filter((viewer) => !before.has(viewer))];
}

function ranksOf(user: FieldsOf<'users'> | undefined): Map<string, number> {
  return new Map(Object.entries(user?.inPools ?? {}).map(([poolId, { role }]) => [poolId, rank[role ?? 'standard']]));
}

function membershipsChanged({ before, after }: Change): boolean {
  const [old, current] = [before, after].map((document) => document?.fields as FieldsOf<'users'> | undefined);
  const [oldRanks, ranks] = [ranksOf(old), ranksOf(current)];
  return (
    old?.superRole !== current?.superRole ||
    oldRanks.size !== ranks.size ||
    [...ranks].some(([poolId, value]) => oldRanks.get(poolId) !== value)
  );
}
