import { documentId, type Filter, type Place } from 'platform/documents';
import { onSnapshotDoc, onSnapshotQuery, readDocument, readQuery, where } from '../../backend/documents';
import type { RawRoomCard } from '../../backend/raw';
import { nullId, parseDate } from '../../runtime/helpers';
import { type ReadingStatus, type RoomFilters, Visibility } from '../filter/types';
import type { RoomCardCursor } from './types';

/** How many cards a list begins with, and how many more each load brings. */
export const MAX_ROOM_CARDS_PER_PAGE = 50;

type RoomCardsCallback = (documents: readonly RawRoomCard[]) => void;

const COLLECTION = 'roomCard-1n';
const eitherWay = [true, false];

const is = (field: string, value: unknown): Filter => ({ field, operator: '==', value });
const isAnyOf = (field: string, value: readonly unknown[]): Filter => ({ field, operator: 'in', value });

function toVisibilityFilters(userId: string, visibility: Visibility): Filter[] {
  switch (visibility) {
    case Visibility.SUPERADMIN:
      return [is('userId', nullId), isAnyOf('isPoolCardForPrivateRoom', eitherWay)];
    case Visibility.ALL:
      return [isAnyOf('userId', [userId, nullId]), is('isPoolCardForPrivateRoom', false)];
    default:
      return [is('userId', userId), is('isPoolCardForPrivateRoom', false)];
  }
}

function toReadingFilter(readingStatus: ReadingStatus): Filter {
  const values = { all: eitherWay, read: [false], unread: [true] };
  return isAnyOf('unread', values[readingStatus]);
}

function toArchiveFilters({ showArchived, visibility }: RoomFilters): Filter[] {
  if (showArchived) return [is('archived', true), isAnyOf('isArchivedForAll', eitherWay)];
  // What a member has archived comes along, so that the room's other card isn't taken for a room to be shown.
  const archived = visibility === Visibility.ALL ? eitherWay : [false];
  return [isAnyOf('archived', archived), is('isArchivedForAll', false)];
}

/** A query stands for as many combinations as its lists of alternatives make. The database takes no more than these. */
const MAXIMUM_COMBINATIONS = 30;

function limitCombinations(filters: readonly Filter[]): readonly Filter[] {
  const countAlternatives = (filter: Filter) =>
    'value' in filter && Array.isArray(filter.value) ? filter.value.length : 1;
  const combinations = filters.reduce((product, filter) => product * countAlternatives(filter), 1);
  if (combinations <= MAXIMUM_COMBINATIONS) return filters;
  // What lets both values pass only asks for the field, which every card has. The labels, the list itself looks at too.
  const dispensable =
    filters.find((filter) => 'value' in filter && filter.value === eitherWay) ??
    filters.find((filter) => 'field' in filter && filter.field === 'labelIds');
  return limitCombinations(filters.filter((filter) => filter !== dispensable));
}

type PageRequest = { startAfter?: RoomCardCursor; endBefore?: RoomCardCursor; limit: number };

const toPlace = ({ id, lastEventAt }: RoomCardCursor): Place => [
  typeof lastEventAt === 'string' ? parseDate(lastEventAt) : lastEventAt,
  id,
];

/** Latest first. Rooms with the same time are told apart by the ids of their documents. */
const createRoomCardsQuery = (
  poolId: string,
  userId: string,
  filters: RoomFilters,
  { startAfter, endBefore, limit }: PageRequest,
) => ({
  ...where(
    COLLECTION,
    { poolId, pinned: false },
    ...limitCombinations([
      ...toVisibilityFilters(userId, filters.visibility),
      toReadingFilter(filters.readingStatus),
      ...toArchiveFilters(filters),
      ...(filters.labelIds.length > 0
        ? [{ field: 'labelIds', operator: 'array-contains-any', value: filters.labelIds } as const]
        : []),
    ]),
    ...(filters.responsibleId ? [is('responsibleId', filters.responsibleId)] : []),
    ...(filters.statusId ? [is('statusId', filters.statusId)] : []),
  ),
  orders: [
    { field: 'lastEventAt', direction: 'descending' },
    { field: documentId, direction: 'descending' },
  ] as const,
  startAfter: startAfter && toPlace(startAfter),
  endBefore: endBefore && toPlace(endBefore),
  limit,
});

export async function firestoreLoadRoomCards(
  poolId: string,
  userId: string,
  filters: RoomFilters,
  startAfter: RoomCardCursor | undefined,
  endBefore: RoomCardCursor | undefined,
  limit: number,
): Promise<readonly RawRoomCard[]> {
  const query = createRoomCardsQuery(poolId, userId, filters, { startAfter, endBefore, limit });
  const { docs, metadata } = await readQuery(query);
  // Any card may be missing there, and the list would go on after the gap.
  if (metadata.fromCache) throw new Error('Only the cache has answered');
  return docs.flatMap((document) => document.data() ?? []);
}

export const firestoreSubscribeToRoomCards = (
  poolId: string,
  userId: string,
  filters: RoomFilters,
  limit: number,
  callback: RoomCardsCallback,
) =>
  onSnapshotQuery(
    'subscribeToRoomCards',
    // People find the filters as they have left them.
    { ...createRoomCardsQuery(poolId, userId, filters, { limit }), isForFirstScreen: true },
    ({ docs }) => callback(docs.flatMap((document) => document.data() ?? [])),
  );

export const firestoreSubscribeToPinnedRoomCards = (poolId: string, userId: string, callback: RoomCardsCallback) =>
  onSnapshotQuery(
    'subscribeToPinnedRoomCards',
    {
      ...where(COLLECTION, { pinned: true, poolId, userId }),
      orders: [{ field: documentId, direction: 'descending' }],
      isForFirstScreen: true,
    },
    ({ docs }) => callback(docs.flatMap((document) => document.data() ?? [])),
  );

const toMemberCard = (userId: string, roomId: string) =>
  ({ collection: COLLECTION, id: `${roomId}@${userId}` }) as const;

/** Without network it fails: the cache may not know yet what has just changed. */
export async function firestoreReadRoomMemberCard(userId: string, roomId: string): Promise<RawRoomCard | undefined> {
  const document = await readDocument(toMemberCard(userId, roomId));
  if (document.metadata.fromCache) throw new Error('Only the cache has answered');
  return document.data();
}

/** Calls back with null where the user is not in the room. */
export const firestoreSubscribeToRoomMemberCard = (
  userId: string,
  roomId: string,
  callback: (document: RawRoomCard | null) => void,
) =>
  onSnapshotDoc('subscribeToRoomMemberCard', toMemberCard(userId, roomId), (document) => {
    // Without network, a page has kept few cards.
    if (document.exists || !document.metadata.fromCache) callback(document.data() ?? null);
  });
