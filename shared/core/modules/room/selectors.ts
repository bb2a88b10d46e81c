/*
 * Reads rooms, members, maps and geolocation out of the room slice, which is split into `data`
 * (entities, the user's own history per room, pages of ids) and `ui` (member lists, map state,
 * carousel). Selectors that take an id are mostly factories memoized by their arguments, so the
 * same id gives back the same selector and its cached result. Derived selectors build on
 * selectRoom, selectRoomUserHistory and the page lookups. A room that isn't loaded reads as
 * undefined, false or empty, so those values don't prove that nothing exists.
 */
import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import { shallowEqual } from 'react-redux';
import { getRecordField } from '../../domain/record/properties';
import { getUserPoolRole } from '../../domain/roles';
import { DEFAULT_ROOM_MAP_DISPLAY_MODE, type Room, type RoomMember, RoomType } from '../../domain/room';
import { ZSchemaRemarkableColumns } from '../../domain/schema/columnTypes';
import { compareStrings, getEmptyArray } from '../../runtime/helpers';
import { maybeId } from '../../runtime/sagaHelpers';
import { selectLoader, selectLoading } from '../loader/selectors';
import type { LoaderSlice } from '../loader/types';
import { loaderHasError } from '../loader/utils';
import { selectOnePool } from '../pool/selectors';
import type { PoolSlice } from '../pool/types';
import { selectNameUser, selectUsers } from '../user/selectors';
import { PERSIST_ROOM_LOADING_ID } from './actions';
import { computeRoomSubscriptionFilterId } from './subscriptionFilterId';
import type { PoolRoomsQuery, RoomSlice } from './types';
import { getExistingRoomRecordField, getSubscribeToRoomLoaderId, hasRoomExternalMembers } from './utils';

const { ROOM_TITLE, ROOM_RESPONSIBLE } = ZSchemaRemarkableColumns;

export const selectRoomCarousel = ({ room }: RoomSlice) => room.ui.roomCarousel;
export const selectAllRooms = ({ room }: RoomSlice) => room.data.roomEntities.entities;
export const selectAllRoomIds = ({ room }: RoomSlice) => room.data.roomEntities.ids;
export const selectRoom = maybeId(
  (roomId) =>
    (state: RoomSlice): Room | undefined =>
      selectAllRooms(state)[roomId],
);
/** The room isn't there, or isn't the user's to read. For as long as nobody knows, it is on its way. */
export const selectIsRoomOutOfReach = weakMapMemoize(
  (roomId: string) => (state: LoaderSlice) => loaderHasError(selectLoader(getSubscribeToRoomLoaderId(roomId))(state)),
);
export const selectRoomUserHistory = maybeId(
  (roomId) =>
    ({ room }: RoomSlice) =>
      room.data.roomUserHistoryEntities.entities[roomId],
);
/**
 * Membership is read from the user's own history entry, not from the `members` of the room. The
 * reducer removes that entry when a room arrives without a history or the user leaves.
 */
export const selectIsCurrentUserRoomMember = weakMapMemoize(
  (roomId?: string) => (state: RoomSlice) => selectRoomUserHistory(roomId)(state) !== undefined,
);
export const selectRoomPoolId = weakMapMemoize(
  (roomId?: string) => (state: RoomSlice) => selectRoom(roomId)(state)?.poolId,
);
export const selectPoolByRoomId = weakMapMemoize(
  (roomId?: string) => (state: RoomSlice & PoolSlice) => selectOnePool(selectRoomPoolId(roomId)(state))(state),
);
export const selectRoomTitle = weakMapMemoize(
  (roomId?: string) => (state: RoomSlice) =>
    getRecordField(selectRoom(roomId)(state)?.record, ROOM_TITLE, ['shortText', 'automatedAutoIncrement'], undefined),
);
/**
 * False also stands for a room that isn't loaded.
 */
export const selectIsRoomPrivate = weakMapMemoize(
  (roomId?: string) => (state: RoomSlice) => selectRoom(roomId)(state)?.visibility === 'private',
);
/**
 * Scans all loaded rooms, but only again when the ids or the entities change. Gives undefined
 * until the pool's room of this type has been loaded.
 */
export const selectEveryoneRoomId = weakMapMemoize((poolId?: string) =>
  createSelector(
    [selectAllRoomIds, selectAllRooms],
    (ids, rooms) =>
      ids.find((id) => rooms[id]?.poolId === poolId && rooms[id]?.type === RoomType.EVERYONE) as string | undefined,
  ),
);
/** Whether a room is being created. */
export const selectIsCreatingRoom = selectLoading(PERSIST_ROOM_LOADING_ID);

export const selectRoomPages = ({ room }: RoomSlice) => room.data.pages;
const selectRoomPage = weakMapMemoize((filterId: string) => (state: RoomSlice) => selectRoomPages(state)[filterId]);
/**
 * The query is turned into its filter id before the memoized lookup. Query objects built anew on
 * each call would never hit a cache that compares objects by reference, while equal id strings do.
 */
export const selectRoomLoadedData = (query: PoolRoomsQuery) => selectRoomPage(computeRoomSubscriptionFilterId(query));

const selectNoRooms = (): readonly Room[] => getEmptyArray();

/** Only changes with the rooms of the pool. */
export const selectRoomsByPool = weakMapMemoize((poolId?: string): ((state: RoomSlice) => readonly Room[]) => {
  if (!poolId) return selectNoRooms;
  // This is the page of the query that names nothing but the pool. Rooms loaded under other
  // filters are in the entities, but not in this result unless this page lists them too.
  const selectPage = selectRoomLoadedData({ poolId });
  // Ids whose room is gone are skipped: a page of a, b and c without an entity for b gives a and
  // c. The entities change with any room of any pool, which builds a new array each time; the
  // shallow comparison then hands back the former array if it holds the same rooms.
  return createSelector(
    [(state: RoomSlice) => selectPage(state)?.results.ids, selectAllRooms],
    (ids, rooms): readonly Room[] => ids?.flatMap((id) => rooms[id] ?? []) ?? getEmptyArray(),
    { memoizeOptions: { resultEqualityCheck: shallowEqual } },
  );
});
const titleOf = ({ record }: Room) => getExistingRoomRecordField(record.properties, ROOM_TITLE, '');
/**
 * Sorts a copy, because sort works in place and would reorder the cached array that
 * selectRoomsByPool hands to everyone else. Rooms without a title compare as an empty string.
 */
export const selectAllRoomsOfPoolAlphaSorted = weakMapMemoize((poolId?: string) =>
  createSelector([selectRoomsByPool(poolId)], (rooms) =>
    [...rooms].sort((one, other) => compareStrings(titleOf(one), titleOf(other))),
  ),
);

/**
 * This list is kept apart from the `members` of the room and arrives on its own, so an empty
 * result may just mean that it hasn't come yet.
 */
export const selectRoomMembers = weakMapMemoize(
  (roomId: string) =>
    ({ room }: RoomSlice): readonly RoomMember[] =>
      room.ui.roomMemberLists[roomId] ?? getEmptyArray(),
);
export { selectRoomMembers as selectRoomMembersAndReadStatus };
export const selectRoomMember = weakMapMemoize(
  (roomId: string, userId: string) => (state: RoomSlice) =>
    selectRoomMembers(roomId)(state).find((member) => member.userId === userId),
);
/**
 * Takes the keys of the room's own `members`, so it works without the member list. The array stays
 * the same until `members` changes.
 */
export const selectRoomMemberIds = weakMapMemoize((roomId?: string) =>
  createSelector([(state: RoomSlice) => selectRoom(roomId)(state)?.members], (members = {}) => Object.keys(members)),
);
export const selectRoomMembersCount = weakMapMemoize(
  (roomId?: string) => (state: RoomSlice) => selectRoomMemberIds(roomId)(state).length,
);
export const selectRoomMembersDetails = weakMapMemoize((roomId: string) =>
  createSelector(
    [selectRoom(roomId), selectRoomMembers(roomId), selectUsers, selectNameUser],
    (room, members, users, nameUser) => {
      if (!room) return getEmptyArray();
      // Only the first responsible user counts: with ann and bob in the field, just ann gets
      // isResponsible. With nobody in it the id is undefined and no member matches.
      const [responsibleId] =
        getExistingRoomRecordField<readonly string[]>(room.record.properties, ROOM_RESPONSIBLE) ?? [];
      return members.map(({ userId }) => ({
        id: userId,
        name: nameUser(userId),
        role: getUserPoolRole(users[userId], room.poolId),
        isResponsible: userId === responsibleId,
      }));
    },
  ),
);
/** Whether somebody in the room is no colleague. */
export const selectRoomIsExternal = weakMapMemoize((roomId?: string) =>
  createSelector([selectRoom(roomId), selectUsers], hasRoomExternalMembers),
);

const selectMapState = maybeId(
  (roomId) =>
    ({ room }: RoomSlice) =>
      room.ui.map[roomId],
);
/**
 * Both fields are selected one by one, so moving the map, which changes markers and zoom in the
 * same entry, doesn't produce a new object here.
 */
export const selectMapDisplayMode = weakMapMemoize((roomId?: string) =>
  createSelector(
    [
      (state: RoomSlice) => selectMapState(roomId)(state)?.displayMode,
      (state: RoomSlice) => selectMapState(roomId)(state)?.schemaId,
    ],
    (displayMode = DEFAULT_ROOM_MAP_DISPLAY_MODE, schemaId) => ({ displayMode, schemaId }),
  ),
);
export const selectMapVisibleMarkerIds = weakMapMemoize(
  (roomId?: string) =>
    (state: RoomSlice): readonly string[] =>
      selectMapState(roomId)(state)?.visibleMarkerIds ?? getEmptyArray(),
);
export const selectMapMinZoomReached = weakMapMemoize(
  (roomId?: string) => (state: RoomSlice) => selectMapState(roomId)(state)?.isMinZoom ?? false,
);

export const selectGeolocationContext = ({ room }: RoomSlice) => room.ui.geolocation;
export const selectGeolocationHover = (state: RoomSlice) => selectGeolocationContext(state).hover;
/**
 * Gives a boolean per id: when the hover moves from a to b, the results for a and b change and the
 * one for c stays false.
 */
export const selectGeolocationIsHovered = weakMapMemoize(
  (id: string) => (state: RoomSlice) => selectGeolocationHover(state)?.id === id,
);
export const selectGeolocationIsSelected = weakMapMemoize(
  (id: string) => (state: RoomSlice) => selectGeolocationContext(state).select?.id === id,
);
