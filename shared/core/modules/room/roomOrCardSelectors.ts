/*
 * Answers questions about a room from two slices, that of open rooms and that of cards. Two
 * selectors pair up what the slices hold, and the others take such a pair and choose. They are
 * memoized by roomId, so asking again with the same id gives the same selector and its cache.
 */
import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import { ZSchemaRemarkableColumns } from '../../domain/schema/columnTypes';
import { selectRoomCard } from '../roomCard/selectors';
import type { RoomCardSlice } from '../roomCard/types';
import { isMemberCard } from '../roomCard/utils';
import { selectRoom, selectRoomUserHistory } from './selectors';
import type { RoomSlice } from './types';
import { getExistingRoomRecordField } from './utils';

/**
 * A screen may show a room that is open, or one of which there is only a row in a list. Both answer here, the room
 * first.
 */
type State = RoomSlice & RoomCardSlice;

/**
 * The pair stays the same array until the room or the card changes.
 */
export const selectRoomOrRoomCard = weakMapMemoize((roomId?: string) =>
  createSelector([selectRoom(roomId), selectRoomCard(roomId)], (room, roomCard) => [room, roomCard] as const),
);
export const selectUserRoomOrRoomCard = weakMapMemoize((roomId?: string) =>
  createSelector(
    [selectRoomUserHistory(roomId), selectRoomCard(roomId)],
    (userRoom, roomCard) => [userRoom, roomCard] as const,
  ),
);

/**
 * A user room without a filter means inherit; the card is not asked then.
 */
export const selectRoomNotificationFilter = weakMapMemoize((roomId?: string) => (state: State) => {
  const [userRoom, roomCard] = selectUserRoomOrRoomCard(roomId)(state);
  if (userRoom) return userRoom.notificationFilter ?? 'inherit';
  return isMemberCard(roomCard) ? roomCard.notificationSource : 'inherit';
});
export const selectIsUserMemberOfRoom = weakMapMemoize((roomId?: string) => (state: State) => {
  const [userRoom, roomCard] = selectUserRoomOrRoomCard(roomId)(state);
  return userRoom !== undefined || isMemberCard(roomCard);
});
/**
 * A false from the user room is final, even if the card says true. The card counts only when that
 * value is missing.
 */
export const selectIsRoomArchivedForUser = weakMapMemoize((roomId?: string) => (state: State) => {
  const [userRoom, roomCard] = selectUserRoomOrRoomCard(roomId)(state);
  return userRoom?.isArchived ?? (isMemberCard(roomCard) ? roomCard.isArchivedForUser : false);
});

export const selectIsEveryoneRoom = weakMapMemoize((roomId?: string) => (state: State) => {
  const [room, roomCard] = selectRoomOrRoomCard(roomId)(state);
  return room?.type === 'everyone' || roomCard?.isEveryoneRoom === true;
});
/**
 * An open room does not borrow the title of its card, even when its record has none.
 */
export const selectRoomTitle = weakMapMemoize((roomId?: string) => (state: State) => {
  const [room, roomCard] = selectRoomOrRoomCard(roomId)(state);
  if (!room) return roomCard?.title;
  return getExistingRoomRecordField(room.record.properties, ZSchemaRemarkableColumns.ROOM_TITLE, '');
});
export const selectIsRoomArchivedForAll = weakMapMemoize((roomId?: string) => (state: State) => {
  const [room, roomCard] = selectRoomOrRoomCard(roomId)(state);
  return room?.isArchivedForAll ?? roomCard?.isArchivedForAll;
});
export const selectRoomPoolId = weakMapMemoize((roomId?: string) => (state: State) => {
  const [room, roomCard] = selectRoomOrRoomCard(roomId)(state);
  return room?.poolId ?? roomCard?.poolId;
});
/**
 * Unlike the title, a missing emoji of the room is filled in from the card.
 */
export const selectRoomEmoji = weakMapMemoize((roomId?: string) => (state: State) => {
  const [room, roomCard] = selectRoomOrRoomCard(roomId)(state);
  return room?.emoji ?? roomCard?.emoji;
});
