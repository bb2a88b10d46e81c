/*
 * Gives a list its id and decides which cards belong in it. The id is made from the query without
 * its search text, while `filter` turns the filters, search text included, into a test for single
 * cards. The rest makes cursors from documents, tells members' cards from pool cards and prepares
 * the cards that have a geolocation for the map.
 */
import { normalizeSoughtText, normalizeTextForSearch } from '../../domain/condition/searchText';
import type { Geolocation } from '../../domain/geolocation';
import { ZSchemaRemarkableColumns } from '../../domain/schema/columnTypes';
import { ReadingStatus, type RoomFilters, Visibility } from '../filter/types';
import { getExistingRoomRecordField } from '../room/utils';
import type { MemberRoomCard, RoomCard, RoomCardCursor, RoomCardQueryContext } from './types';

/** Names a list. Its search text is no part of it: a list stays open while somebody types. */
export function computeSubscriptionFilterId({ userId, poolId, filters, filterIdPrefix }: RoomCardQueryContext): string {
  const { visibility, statusId, labelIds, responsibleId, showArchived, readingStatus } = filters;
  // Labels are joined in the order given, so a, b and b, a name two different lists. A filter that
  // isn't set still has its place, written as `undefined`.
  const narrowing = [
    `visibility=${visibility}`,
    `statusId=${statusId}`,
    `labelIds=${labelIds.join(',')}`,
    `responsibleId=${responsibleId}`,
    `showArchived=${showArchived}`,
    `readingStatus=${readingStatus}`,
  ].join(', ');
  return `user-id=${userId}, sub-poolId=${poolId}, ${filterIdPrefix ? `${filterIdPrefix}–` : ''}${narrowing}`;
}

/**
 * Keeps just the two fields of a whole document. Without a document, as at the end of an empty
 * page, there is no cursor.
 */
export const createCursorFromFirestoreRoomCard = (document?: RoomCardCursor): RoomCardCursor | undefined =>
  document && { id: document.id, lastEventAt: document.lastEventAt };

export const isMemberCard = (roomCard?: RoomCard): roomCard is MemberRoomCard => roomCard?.type === 'member';

type Narrowing = { filters: RoomFilters; pinned: boolean; justReadRoomId?: string };

/** Tells the cards that a list shows. The room just read stays among the unread ones until the user has left it. */
export function filter({ filters, pinned, justReadRoomId }: Narrowing): (roomCard: RoomCard) => boolean {
  const { visibility, showArchived, statusId, labelIds, responsibleId, readingStatus } = filters;
  const searchText = normalizeSoughtText(filters.searchText);

  // The user's own rooms are covered whatever the visibility. Other rooms need `SUPERADMIN`, or
  // `ALL` and a card that isn't private.
  const isCovered = (roomCard: RoomCard) => {
    if (visibility === Visibility.SUPERADMIN || isMemberCard(roomCard)) return true;
    return visibility === Visibility.ALL && roomCard.visibility !== 'private';
  };
  const hasReadingStatus = (roomCard: RoomCard) => {
    // A pool card has no unread mark and so counts as read.
    const isUnread = isMemberCard(roomCard) && roomCard.unread;
    if (readingStatus === ReadingStatus.READ) return !isUnread;
    return readingStatus !== ReadingStatus.UNREAD || isUnread || roomCard.id === justReadRoomId;
  };
  // One common label is enough: a filter of a, b lets a card with b, c through. No labels or no
  // status means no limit, whereas `showArchived` and `pinned` pick one side: archived cards and
  // others never pass the same filter.
  return (roomCard) =>
    isCovered(roomCard) &&
    roomCard.archived === showArchived &&
    (!statusId || roomCard.statusId === statusId) &&
    (labelIds.length === 0 || roomCard.labelIds.some((labelId) => labelIds.includes(labelId))) &&
    (responsibleId === undefined || roomCard.responsibleId === responsibleId) &&
    hasReadingStatus(roomCard) &&
    roomCard.pinned === pinned &&
    // Last, as it costs most.
    (!searchText || normalizeTextForSearch(roomCard.title).includes(searchText));
}

export const geolocationOf = ({ properties }: RoomCard) =>
  getExistingRoomRecordField<Geolocation>(properties, ZSchemaRemarkableColumns.ROOM_GEOLOCATION);

export const hasGeolocation = (roomCard: RoomCard): boolean => geolocationOf(roomCard) !== undefined;

/** Leaves those that can be shown on a map. */
export const filterNonGeolocatedRoomCards = (roomCards: readonly RoomCard[]): RoomCard[] =>
  roomCards.filter(hasGeolocation);

/** What the map makes its markers from. */
export const formatGeolocatedRoomCards = (roomCards: readonly RoomCard[]) =>
  roomCards.map((roomCard) => ({ ref: roomCard, id: roomCard.roomId, geolocation: geolocationOf(roomCard) }));
