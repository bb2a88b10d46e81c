/*
 * Keeps the room slice in two reducers: one for what screens show (member lists, carousel, map,
 * geolocation) and one for the data (rooms, the user's own history per room, pages of ids).
 * Snapshots are merged into what is known, so unchanged rooms keep their identity and selectors
 * don't run again. The user's changes are applied at once, and the failure actions for record,
 * visibility and unread mark put the old value back. Cards keep updating a room after it was
 * closed. Signing out resets both reducers.
 */
import {
  combineReducers,
  createEntityAdapter,
  createReducer,
  current,
  type Draft,
  type EntityState,
} from '@reduxjs/toolkit';
import { applyRecordUpdate } from '../../domain/record/properties';
import type { ModularRecordProperties } from '../../domain/record/types';
import type { Room, RoomVisibility, UserRoom } from '../../domain/room';
import { CarouselStateActions } from '../app/actions';
import { mergeInPlace } from '../poolMember/mergeInPlace';
import { RoomCardStateActions } from '../roomCard/actions';
import type { RoomCards } from '../roomCard/types';
import { UserActions } from '../user/actions';
import {
  cleanAllRooms,
  closeRoomCarousel,
  firstRoomsLoaded,
  geolocationContextActions,
  geolocationContextHover,
  geolocationContextSelect,
  markRoomUnread,
  markRoomUnreadFailure,
  openRoomCarousel,
  RoomArchiveStateActions,
  RoomStateActions,
  seeMessage,
  setMapDisplayModeForRoom,
  setMinZoomReachedForRoom,
  setRoom,
  setRoomMembers,
  setVisibleMapMarkersForRoom,
  updateRoomRecord,
  updateRoomRecordFailure,
  updateRooms,
  updateRoomsLoading,
  updateRoomVisibility,
  updateRoomVisibilityFailure,
} from './actions';
import type { GeolocationContext, PoolRoomsPage, RoomDataState, RoomMapState, RoomUiState } from './types';

const initialUiState: RoomUiState = { roomMemberLists: {}, map: {}, geolocation: {} };

/**
 * Creates the room's map entry on first use, so the map actions may come in any order and each
 * sets only its own fields.
 */
const mapOf = (state: Draft<RoomUiState>, roomId: string): Draft<RoomMapState> => {
  state.map[roomId] ??= {};
  return state.map[roomId];
};

/** Whoever leaves one thing late doesn't take the mark off the next one. */
function mark(
  context: Draft<GeolocationContext>,
  name: 'hover' | 'select',
  isMarked: boolean,
  { id, actions }: { id?: string; actions?: GeolocationContext['actions'] },
): void {
  // Hover a, then b, then a late leave of a: the ids differ, so b stays marked. A leave without an
  // id clears whatever is marked. Marking also replaces the shared actions, while unmarking leaves
  // them alone.
  if (isMarked) Object.assign(context, { [name]: { id }, actions });
  else if (id === undefined || id === context[name]?.id) delete context[name];
}

const uiReducer = createReducer(initialUiState, (builder) => {
  builder
    .addCase(setRoomMembers, ({ roomMemberLists }, { payload: { roomId, members } }) => {
      // The result is assigned because a room's first list has no known one to merge into.
      roomMemberLists[roomId] = mergeInPlace(roomMemberLists[roomId], members) as (typeof roomMemberLists)[string];
    })
    .addCase(openRoomCarousel, (state, { payload: { type, messageId } }) => {
      state.roomCarousel = { type, show: true, messageId };
    })
    .addCase(geolocationContextActions, ({ geolocation }, { payload }) => {
      Object.assign(geolocation, { actions: payload.actions });
    })
    .addCase(geolocationContextHover, ({ geolocation }, { payload }) =>
      mark(geolocation, 'hover', payload.hovered, payload),
    )
    .addCase(geolocationContextSelect, ({ geolocation }, { payload }) =>
      mark(geolocation, 'select', payload.selected, payload),
    )
    .addCase(setMapDisplayModeForRoom, (state, { payload: { roomId, displayMode, schemaId } }) => {
      // Both fields are written each time, so a display mode that comes without a schemaId clears
      // the former one.
      Object.assign(mapOf(state, roomId), { displayMode, schemaId });
    })
    .addCase(setVisibleMapMarkersForRoom, (state, { payload: { roomId, visibleMarkerIds } }) => {
      mapOf(state, roomId).visibleMarkerIds = [...visibleMarkerIds];
    })
    .addCase(setMinZoomReachedForRoom, (state, { payload: { roomId, newState } }) => {
      mapOf(state, roomId).isMinZoom = newState;
    })
    .addCase(RoomStateActions.updateRoomMembers, ({ roomMemberLists }, { payload }) => {
      const { roomId, addedUserIds = [], removedUserIds = [] } = payload;
      const members = roomMemberLists[roomId];
      // A list that hasn't been loaded stays missing. Starting one here would pass off the few
      // added users as the whole room.
      if (!members) return;
      // Users already listed aren't added twice, and removal runs last. With ann and bob listed,
      // adding bob and gil while removing ann gives bob and gil.
      const newIds = addedUserIds.filter((userId) => !members.some((member) => member.userId === userId));
      roomMemberLists[roomId] = [...members, ...newIds.map((userId) => ({ userId, roomId }))].filter(
        ({ userId }) => !removedUserIds.includes(userId),
      );
    })
    .addCase(UserActions.userDisconnectedFromFirebase, () => initialUiState)
    .addMatcher(
      ({ type }) => type === closeRoomCarousel.type || type === CarouselStateActions.close.type,
      (state) => {
        // Replaces the whole object, so the type and message of the carousel that was open are
        // gone too.
        state.roomCarousel = { show: false };
      },
    );
});

export const roomAdapter = createEntityAdapter<Room>();
/**
 * An entry has the room's id as its own id, so one room id finds both the room and the user's
 * history in it.
 */
export const roomUserHistoryAdapter = createEntityAdapter<UserRoom>();

const initialDataState: RoomDataState = {
  roomEntities: roomAdapter.getInitialState(),
  roomUserHistoryEntities: roomUserHistoryAdapter.getInitialState(),
  pages: {},
};

/** Every snapshot brings all rooms of a pool anew. Those that haven't changed stay the objects that they were. */
function storeRooms(rooms: Draft<EntityState<Room, string>>, received: readonly Room[]): void {
  // Received rooms are laid over all known ones, so a snapshot of one pool never drops the rooms
  // of another: known a and b with a new b give a and the new b. Rooms are only taken out by
  // roomDeleted and the resets.
  const entities = { ...current(rooms.entities), ...Object.fromEntries(received.map((room) => [room.id, room])) };
  mergeInPlace(rooms.entities, entities);
  const ids = Object.keys(entities);
  // The merged set contains every known room, so an equal count means the same ids. The array is
  // then left as it is, and selectors that depend on it don't run again.
  if (ids.length > rooms.ids.length) rooms.ids = ids;
}

function getOrCreatePage({ pages }: Draft<RoomDataState>, filterId: string): Draft<PoolRoomsPage> {
  // Loading can be reported before any result, so the page starts empty and with hasMore set, as
  // nothing says yet that the list is complete.
  pages[filterId] ??= { isLoading: false, hasError: false, results: { ids: [], hasMore: true } };
  return pages[filterId];
}

function updateProperties(state: Draft<RoomDataState>, roomId: string, update: ModularRecordProperties): void {
  const room = state.roomEntities.entities[roomId];
  // Serves both an update and its rollback. If the room isn't loaded there is nothing to change,
  // and the action is ignored.
  if (room) applyRecordUpdate(room.record.properties, update);
}

/**
 * updateOne returns the state it was given. Without void an arrow reducer would pass that on, and
 * Immer throws when a reducer both changes its draft and returns something else. An unknown id
 * changes nothing.
 */
const updateRoom = ({ roomEntities }: Draft<RoomDataState>, id: string, changes: Partial<Room>) =>
  void roomAdapter.updateOne(roomEntities, { id, changes });

const updateUserRoom = ({ roomUserHistoryEntities }: Draft<RoomDataState>, id: string, changes: Partial<UserRoom>) =>
  void roomUserHistoryAdapter.updateOne(roomUserHistoryEntities, { id, changes });

/**
 * A room stays here after it was closed. From then on only its card tells what others, or other devices, make of it.
 * Most cards come again as they were, and leave it the very object it was.
 */
function followCards(state: Draft<RoomDataState>, { payload }: { payload: { roomCards: RoomCards } }): void {
  for (const roomCard of Object.values(payload.roomCards)) {
    const { roomId, emoji, isArchivedForAll } = roomCard;
    const room = state.roomEntities.entities[roomId];
    // Emoji is written even when the card has none, so that an emoji removed elsewhere disappears
    // here as well.
    if (room) Object.assign(room, { emoji, isArchivedForAll });
    const userRoom = state.roomUserHistoryEntities.entities[roomId];
    // A card of type pool isn't tied to the user's membership, so it leaves the user's history
    // untouched.
    if (!userRoom || roomCard.type === 'pool') continue;
    Object.assign(userRoom, {
      isArchived: roomCard.isArchivedForUser,
      notificationFilter: roomCard.notificationSource,
    });
  }
}

/** What comes may have left the back end before it heard how far the user has read here. */
function goOnReading(known: UserRoom | undefined, received: UserRoom): UserRoom {
  // If the user has read up to 10:05 here and 10:00 arrives, the message and time of 10:05 are
  // kept and all other fields come from what was received. With equal or later times the received
  // entry is taken as it is.
  if (!known || known.lastReadMessageCreatedAt <= received.lastReadMessageCreatedAt) return received;
  const { lastReadMessageId, lastReadMessageCreatedAt } = known;
  return { ...received, lastReadMessageId, lastReadMessageCreatedAt };
}

type VisibilityAction = { payload: { roomId: string; visibility: RoomVisibility } };
/**
 * The change and its failure both carry the visibility to set, so the same function applies the
 * new value and restores the old one.
 */
const updateVisibility = (state: Draft<RoomDataState>, { payload: { roomId, visibility } }: VisibilityAction) =>
  updateRoom(state, roomId, { visibility });

export const roomDataReducers = createReducer(initialDataState, (builder) => {
  builder
    .addCase(updateRooms, ({ roomEntities }, { payload }) => {
      storeRooms(roomEntities, payload);
    })
    .addCase(firstRoomsLoaded, (state, { payload: { data, filterId, pageResults } }) => {
      storeRooms(
        state.roomEntities,
        data.flatMap(({ room }) => room ?? []),
      );
      roomUserHistoryAdapter.setMany(
        state.roomUserHistoryEntities,
        data.flatMap(({ userHistory }) => userHistory ?? []),
      );
      const results = { ...pageResults, ids: [...pageResults.ids] };
      // Replaces the page as a whole, which also ends its loading state and clears an earlier
      // error.
      state.pages[filterId] = { isLoading: false, hasError: false, results };
    })
    .addCase(updateRoomsLoading, (state, { payload: { filterId, isLoading, hasError } }) => {
      // Only the two flags change, so a page that loads again keeps showing the results it has.
      Object.assign(getOrCreatePage(state, filterId), { isLoading, hasError });
    })
    .addCase(setRoom, ({ roomEntities, roomUserHistoryEntities }, { payload: { room, userHistory } }) => {
      storeRooms(roomEntities, [room]);
      const known = roomUserHistoryEntities.entities[room.id];
      // A room without a history is one the user isn't a member of. Its old entry has to go,
      // because selectIsCurrentUserRoomMember takes any entry for membership.
      if (userHistory) roomUserHistoryAdapter.setOne(roomUserHistoryEntities, goOnReading(known, userHistory));
      else roomUserHistoryAdapter.removeOne(roomUserHistoryEntities, room.id);
    })
    .addCase(updateRoomRecord, (state, { payload }) => updateProperties(state, payload.roomId, payload.update))
    .addCase(updateRoomRecordFailure, (state, { payload }) => updateProperties(state, payload.roomId, payload.rollback))
    .addCase(updateRoomVisibility, updateVisibility)
    .addCase(updateRoomVisibilityFailure, updateVisibility)
    .addCase(markRoomUnread, (state, { payload }) => updateUserRoom(state, payload.roomId, { isMarkedUnread: true }))
    .addCase(markRoomUnreadFailure, (state, { payload }) =>
      updateUserRoom(state, payload.roomId, { isMarkedUnread: payload.oldValue }),
    )
    // Whoever comes back in a moment goes on from here, whatever the back end has heard of by then.
    .addCase(seeMessage, (state, { payload: { roomId, messageId, createdAt } }) => {
      const userRoom = state.roomUserHistoryEntities.entities[roomId];
      // The mark only moves forward: seeing an older message again, or the same one, changes
      // nothing.
      if (!userRoom || userRoom.lastReadMessageCreatedAt >= createdAt) return;
      updateUserRoom(state, roomId, { lastReadMessageId: messageId, lastReadMessageCreatedAt: createdAt });
    })
    .addCase(RoomArchiveStateActions.setArchived, (state, { payload }) =>
      updateUserRoom(state, payload.roomId, { isArchived: true }),
    )
    .addCase(RoomArchiveStateActions.setUnarchived, (state, { payload }) =>
      updateUserRoom(state, payload.roomId, { isArchived: false }),
    )
    .addCase(RoomStateActions.setNotificationFilter, (state, { payload: { roomId, notificationFilter } }) =>
      updateUserRoom(state, roomId, { notificationFilter }),
    )
    .addCase(RoomStateActions.updateRoomMembers, ({ roomEntities }, { payload }) => {
      // The same action also updates the member list in the ui reducer, as members are kept in
      // both places. Here they are keys with an empty object as value, and a user who is both
      // added and removed ends up removed.
      const { roomId, addedUserIds = [], removedUserIds = [] } = payload;
      const room = roomEntities.entities[roomId];
      if (!room) return;
      for (const userId of addedUserIds) room.members[userId] = {};
      for (const userId of removedUserIds) delete room.members[userId];
    })
    .addCase(RoomStateActions.roomDeleted, ({ roomEntities }, { payload }) => {
      // Pages keep the id of the deleted room, which is why selectRoomsByPool skips ids without an
      // entity.
      roomAdapter.removeOne(roomEntities, payload.roomId);
    })
    .addCase(RoomStateActions.roomJoined, (state, { payload: { roomId }, meta: { joinedAt } }) => {
      // Gives the user an entry before the back end sends one. The time of joining comes with the
      // action, which keeps the reducer free of clocks, and a last read time of 0 means nothing
      // has been read, so the first message seen moves it on.
      roomUserHistoryAdapter.setOne(state.roomUserHistoryEntities, {
        id: roomId,
        isArchived: state.roomEntities.entities[roomId]?.isArchivedForAll ?? false,
        isMarkedUnread: false,
        lastEventAt: joinedAt,
        lastReadMessageCreatedAt: new Date(0),
      });
    })
    .addCase(RoomStateActions.roomLeft, ({ roomUserHistoryEntities }, { payload }) => {
      // Only the user's history goes. The room stays loaded, since it may still be readable
      // without being a member.
      roomUserHistoryAdapter.removeOne(roomUserHistoryEntities, payload.roomId);
    })
    .addCase(RoomStateActions.setRoomEmoji, (state, { payload: { roomId, emoji } }) =>
      updateRoom(state, roomId, { emoji }),
    )
    .addCase(RoomCardStateActions.setFromSubscription, followCards)
    .addCase(RoomCardStateActions.setPinnedRoomCards, followCards)
    .addCase(cleanAllRooms, () => initialDataState)
    .addCase(UserActions.userDisconnectedFromFirebase, () => initialDataState);
});

/**
 * Each action reaches both parts. cleanAllRooms resets only the data, so map settings and member
 * lists outlive it.
 */
export const roomReducers = combineReducers({ ui: uiReducer, data: roomDataReducers });
