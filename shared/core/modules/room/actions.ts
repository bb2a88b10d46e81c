/*
 * Defines the actions of rooms, from subscriptions, members and read marks to files, the map and
 * archiving. Several creators add to the payload what its receivers can't find out later: a
 * loader, the value before the change, or the time of joining. The creators for a room's record
 * and visibility read the store for that, so they depend on the moment they are called. Failures
 * of such changes have a payload with a value for the room to return to.
 */
import { createAction } from '@reduxjs/toolkit';
import type { Geolocation } from '../../domain/geolocation';
import type { ModularRecordProperties } from '../../domain/record/types';
import type {
  Room,
  RoomMapDisplayMode,
  RoomMember,
  RoomNotificationFilter,
  RoomVisibility,
  UserRoom,
} from '../../domain/room';
import type { ModernFile } from '../../files/modernFile';
import type { MediaSenderContext } from '../../runtime/helpers';
import { getStore } from '../../runtime/store';
import { LoaderStatus } from '../loader/types';
import { createLoaderMeta } from '../loader/utils';
import type { MapCommand, PoolRoomsPage, PoolRoomsQuery, RoomSlice } from './types';

/** Loader of a room that is being created. */
export const PERSIST_ROOM_LOADING_ID = 'persist-temporary-room';
/**
 * A fixed id, so all imports share one loader.
 */
export const importRoomsLoaderId = 'importRooms';

type RoomId = { roomId: string };
/**
 * Both lists may be left out, so one change can add users, remove users or do both.
 */
export type MemberChange = RoomId & { addedUserIds?: readonly string[]; removedUserIds?: readonly string[] };
type ReadChange = RoomId & { currentValue: boolean };
/**
 * Carries the value from before the change, for the room's card to return to.
 */
type ReadFailure = RoomId & { oldValue: boolean };
type VisibilityChange = RoomId & { visibility: RoomVisibility };

/**
 * Workflows see a request when the reducers have changed the room already. What they give back when the request fails
 * is therefore read here, and travels along.
 */
const readRoom = (roomId: string): Room | undefined =>
  getStore<Partial<RoomSlice> | undefined>().getState()?.room?.data.roomEntities.entities[roomId];

export const subscribeToPoolRooms = createAction<PoolRoomsQuery>('@room/SUBSCRIBE_TO_POOL_ROOMS');
/**
 * Takes a query like the one that subscribed, not just a pool id, since one pool can be listed by
 * several queries.
 */
export const unsubscribeFromPoolRooms = createAction<PoolRoomsQuery>('@room/UNSUBSCRIBE_FROM_POOL_ROOMS');
/**
 * `filterId` tells which list of rooms the flags are about. The type's text differs from the
 * constant's name, and reducers match on the text.
 */
export const updateRoomsLoading = createAction<{ filterId: string; isLoading: boolean; hasError: boolean }>(
  '@room/UPDATE_FIRST_ROOMS_LOADING',
);
/**
 * In an entry of `data` the room and the user's history are both optional, so a reader has to
 * check for each.
 */
export const firstRoomsLoaded = createAction<{
  data: readonly { room?: Room; userHistory?: UserRoom }[];
  filterId: string;
  pageResults: PoolRoomsPage['results'];
}>('@room/FIRST_ROOMS_LOADED');

export const subscribeToRoom = createAction<RoomId>('@room/SUBSCRIBE_TO_ROOM');
export const unsubscribeFromRoom = createAction<RoomId>('@room/UNSUBSCRIBE_FROM_ROOM');
/** Without a history the user isn't in the room. */
export const setRoom = createAction<{ room: Room; userHistory?: UserRoom }>('@room/SET_ROOM');
/** The conversation is on screen. */
export const focusRoom = createAction<RoomId>('@room/FOCUS_ROOM');
/** The user has had the message before their eyes, and with it all that came before it. */
export const seeMessage = createAction<RoomId & { messageId: string; createdAt: Date }>('@room/SEE_MESSAGE');

export const subscribeToRoomUsers = createAction<RoomId>('@room/SUBSCRIBE_TO_ROOM_USERS');
export const unsubscribeFromRoomUsers = createAction<RoomId>('@room/UNSUBSCRIBE_FROM_ROOM_USERS');
/**
 * Gives the members as a list, whereas `RoomStateActions.updateRoomMembers` gives additions and
 * removals by user id.
 */
export const setRoomMembers = createAction<RoomId & { members: readonly RoomMember[] }>('@room/SET_ROOM_USERS');

/**
 * One object is shared by the actions that use it, so it must not be changed. `as const` keeps its
 * type at the literal `true`, which `typeof thunk` below relies on.
 */
const thunk = { thunk: true } as const;
export const changeRoomUsersRequest = createAction('@room/CHANGE_ROOM_USERS_REQUEST', (payload: MemberChange) => ({
  payload,
  meta: thunk,
}));
/**
 * The error itself is the payload, and `error: true` marks it as such. The meta is an argument, so
 * that the sender can pass on the one from the request.
 */
export const changeRoomUsersFailure = createAction(
  '@room/CHANGE_ROOM_USERS_FAILURE',
  (error: unknown, meta: typeof thunk) => ({ payload: error, meta, error: true }),
);

/**
 * Has no room id, just the properties of the record and the members.
 */
type ImportedRoom = { record: { properties: ModularRecordProperties }; memberIds: readonly string[] };
export const importRooms = createAction(
  '@room/IMPORT_ROOMS',
  (payload: { poolId: string; rooms: readonly ImportedRoom[] }) => ({
    payload,
    meta: createLoaderMeta({ id: importRoomsLoaderId, status: LoaderStatus.LOADING }),
  }),
);

/**
 * `previous` is read while the action is being created, before a reducer has seen it. An action
 * that is created early and dispatched later would therefore carry an outdated value. It is
 * undefined when the room isn't in the state.
 */
export const updateRoomRecord = createAction(
  '@room/UPDATE_ROOM_RECORD_REQUEST',
  (payload: RoomId & { update: ModularRecordProperties }) => ({
    payload,
    meta: { previous: readRoom(payload.roomId)?.record.properties },
  }),
);
/**
 * Here the payload is the room with its `rollback`, and the error stands beside it, unlike in
 * `changeRoomUsersFailure`. `rollback` is required although `previous` can be undefined, so the
 * sender has to settle that case first.
 */
export const updateRoomRecordFailure = createAction(
  '@room/UPDATE_ROOM_FAILURE',
  (error: unknown, payload: RoomId & { rollback: ModularRecordProperties }) => ({ payload, error }),
);

/** `currentValue` is what the room's card said before. */
export const markRoomUnread = createAction<ReadChange>('@room/MARK_ROOM_UNREAD');
export const markRoomUnreadFailure = createAction<ReadFailure>('@room/MARK_ROOM_UNREAD_FAILURE');
export const markRoomRead = createAction<ReadChange>('@room/MARK_ROOM_READ');
export const markRoomReadFailure = createAction<ReadFailure>('@room/MARK_ROOM_READ_FAILURE');

/**
 * Reads the visibility before the change in the same way as `updateRoomRecord` does the
 * properties, and with the same condition: create it right when it is dispatched.
 */
export const updateRoomVisibility = createAction(
  '@room/UPDATE_ROOM_VISIBILITY_REQUEST',
  (payload: VisibilityChange) => ({ payload, meta: { previous: readRoom(payload.roomId)?.visibility } }),
);
/**
 * Has the shape of the request, so `visibility` must be given here, while `previous` in the
 * request's meta may be undefined.
 */
export const updateRoomVisibilityFailure = createAction<VisibilityChange>('@room/UPDATE_ROOM_VISIBILITY_FAILURE');

/** `microsoftStorage` is the address of a SharePoint library. */
export const connectRoomToExternal = createAction<RoomId & { loaderId: string; microsoftStorage?: string }>(
  '@room/connectToExternal',
);
/**
 * The type `unknown` makes a reader narrow `microsoftStorage` before using it as an address.
 */
export const disconnectRoomToExternal = createAction<RoomId & { microsoftStorage?: unknown }>(
  '@room/disconnectToExternal',
);

export const removeMessageRequest = createAction('@room/REMOVE_MESSAGE_REQUEST', (payload: { messageId: string }) => ({
  payload,
  meta: thunk,
}));
/**
 * Names the message and flags the failure, but doesn't carry the error.
 */
export const removeMessageFailure = createAction('@room/REMOVE_MESSAGE_FAILURE', (payload: { messageId: string }) => ({
  payload,
  error: true,
}));
export const superadminDeleteMessageRequest = createAction<{ messageId: string }>(
  '@room/SUPERADMIN_DELETE_MESSAGE_REQUEST',
);

/** Each file has the id under which its message will be known until the back end has it. */
type FileToSend = ModernFile & { optimisticId: string };
export const uploadFilesRequest = createAction(
  '@room/UPLOAD_FILES_REQUEST',
  (payload: { context: MediaSenderContext; files: readonly FileToSend[] }) => ({ payload, meta: thunk }),
);
/**
 * Carries the error without the files or their optimistic ids, so a reducer can't tell from it
 * which messages were meant.
 */
export const uploadFilesFailure = createAction('@room/UPLOAD_FILES_FAILURE', (error: unknown) => ({
  payload: error,
  error: true,
}));

export const openRoomCarousel = createAction<{ type: 'room'; messageId: string }>('@room/OPEN_CAROUSEL');
export const closeRoomCarousel = createAction('@room/CLOSE_CAROUSEL');

type MapCommands = { actions?: readonly MapCommand[] };
/**
 * `Required` makes the list of commands mandatory here, whereas hovering and selecting may come
 * without any.
 */
export const geolocationContextActions = createAction<Required<MapCommands>>('@room/GEOLOCATION_CONTEXT_ACTIONS');
/**
 * `id` is optional, so `hovered` can change without naming an element.
 */
export const geolocationContextHover = createAction<MapCommands & { id?: string; hovered: boolean }>(
  '@room/GEOLOCATION_CONTEXT_HOVER',
);
export const geolocationContextSelect = createAction<MapCommands & { id?: string; selected: boolean }>(
  '@room/GEOLOCATION_CONTEXT_SELECT',
);
export const setMapDisplayModeForRoom = createAction<RoomId & { displayMode: RoomMapDisplayMode; schemaId?: string }>(
  '@room/SET_MAP_DISPLAY_MODE_FOR_ROOM',
);
export const setVisibleMapMarkersForRoom = createAction<RoomId & { visibleMarkerIds: readonly string[] }>(
  '@room/SET_VISIBLE_MAP_MARKERS_FOR_ROOM',
);
export const setMinZoomReachedForRoom = createAction<RoomId & { newState: boolean }>(
  '@room/SET_MIN_ZOOM_REACHED_FOR_ROOM',
);

export const updateRooms = createAction<readonly Room[]>('@room/UPDATE_ROOMS');
/**
 * Has no payload and so isn't limited to one pool or list.
 */
export const cleanAllRooms = createAction('@room/CLEAN_ALL_ROOMS');

type NotificationChange = RoomId & { notificationFilter: RoomNotificationFilter };
type EmojiChange = RoomId & { emoji: string };

/**
 * Requests about a single room, named by `roomId`. `changeArchived` covers both directions with
 * its flag: `isArchived: false` takes the room out of the archive.
 */
export const RoomActions = {
  changeNotificationFilter: createAction<NotificationChange>('@room/CHANGE_NOTIFICATION_FILTER'),
  addCreatedRoomLocation: createAction<RoomId & { geolocation: Geolocation }>('@room/ADD_CREATED_ROOM_LOCATION'),
  changeRoomEmoji: createAction<EmojiChange>('@room/CHANGE_ROOM_EMOJI'),
  /** For the user alone, or for everybody. */
  changeArchived: createAction<RoomId & { isArchived: boolean; isForAll?: boolean }>('@room/CHANGE_ARCHIVED'),
  pin: createAction<RoomId>('@room/PIN'),
  unpin: createAction<RoomId>('@room/UNPIN'),
};

/**
 * Changes for the state to take over. `roomJoined` reads the clock in its creator, because a
 * reducer has to be pure and give the same result when it is run again. In `setRoomEmoji` the
 * emoji is optional, while `roomId` stays required in spite of the `Partial`.
 */
export const RoomStateActions = {
  updateRoomMembers: createAction<MemberChange>('@room/state/UPDATE_ROOM_MEMBERS'),
  setNotificationFilter: createAction<NotificationChange>('@room/state/SET_ROOM_NOTIFICATION_FILTER'),
  roomDeleted: createAction<RoomId>('@room/ROOM_DELETED'),
  roomJoined: createAction('@room/ROOM_JOINED', (payload: RoomId) => ({ payload, meta: { joinedAt: new Date() } })),
  roomLeft: createAction<RoomId>('@room/ROOM_LEFT'),
  setRoomEmoji: createAction<Partial<EmojiChange> & RoomId>('@room/SET_ROOM_EMOJI'),
};

/**
 * Two actions with nothing but the room's id, where the request `RoomActions.changeArchived` has a
 * flag and may concern everybody.
 */
export const RoomArchiveStateActions = {
  setArchived: createAction<RoomId>('@room/state/SET_ARCHIVED'),
  setUnarchived: createAction<RoomId>('@room/state/SET_UNARCHIVED'),
};
