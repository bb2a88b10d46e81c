/*
 * Maps the name of each room call to its payload and answer. Only `createRoomFromRecord` and
 * `getRoomCards` give something back; the other calls answer `undefined`. Values of a room's
 * record travel as `RawPropertyInputs`, by column key, both when rooms are made and when the
 * record is edited.
 */
import type { RawRoomNotificationSource, RawRoomVisibility } from '../room';
import type { RawRoomCard } from '../roomCard';
import type { RawGeolocation, RawTimestamp } from '../value';
import type { RawPropertyInputs } from './value';

export type RawRoomFilters = {
  visibility: 'member' | 'all' | 'superadmin';
  readingStatus: 'all' | 'read' | 'unread';
  statusId?: string;
  /**
   * Required, unlike `statusId` and `responsibleId`: without a choice of labels the caller passes
   * an empty list.
   */
  labelIds: readonly string[];
  responsibleId?: string;
  showArchived: boolean;
  searchText?: string;
};

/** The card before or after which a page begins. */
type RoomCardCursor = { id: string; lastEventAt: RawTimestamp };

export type RoomCalls = {
  /**
   * The flag states the result wanted, so false takes the archiving back.
   */
  archiveRoomForAll: { payload: { roomId: string; isArchivedForAll: boolean }; answer: undefined };
  changeRoomNotificationSource: {
    payload: { roomId: string; allowedNotificationSource: RawRoomNotificationSource };
    answer: undefined;
  };
  changeRoomUsers: {
    /**
     * Either list may be left out, so one call can add, remove or do both.
     */
    payload: { roomId: string; addedUserIds?: readonly string[]; removedUserIds?: readonly string[] };
    answer: undefined;
  };
  createRoomFromRecord: {
    payload: { poolId: string; members: readonly string[]; emoji?: string; recordProperties: RawPropertyInputs };
    /** The new room's id. */
    answer: string;
  };
  deleteRoom: { payload: { roomId: string }; answer: undefined };
  editRoomRecord: { payload: { roomId: string; properties: RawPropertyInputs }; answer: undefined };
  /** Cards as the caller may see them, the latest event first. */
  getRoomCards: {
    payload: {
      poolId: string;
      filters: RawRoomFilters;
      /**
       * A cursor carries `lastEventAt` because the cards are ordered by it; the id names one card
       * where times are equal.
       */
      startAfter?: RoomCardCursor;
      endBefore?: RoomCardCursor;
      limit: number;
    };
    answer: readonly RawRoomCard[];
  };
  importRoomFromRecords: {
    payload: {
      requestId: string;
      poolId: string;
      rooms: readonly { record: RawPropertyInputs; members: readonly string[] }[];
    };
    /**
     * No ids come back, so the caller can't match its entries with the new rooms from this answer.
     */
    answer: undefined;
  };
  markRoomAsUnread: { payload: { roomId: string }; answer: undefined };
  pinRoom: { payload: { roomId: string; poolId: string }; answer: undefined };
  /** Archives the room for the caller alone. */
  setArchive: { payload: { roomId: string; isArchived: boolean }; answer: undefined };
  setRoomEmoji: { payload: { roomId: string; emoji: string }; answer: undefined };
  setRoomLocationFromMessage: { payload: { roomId: string; geolocation: RawGeolocation }; answer: undefined };
  /**
   * The payload carries the visibility wanted, so the caller states the result instead of flipping
   * the present one.
   */
  toggleRoomVisibility: { payload: { roomId: string; visibility: RawRoomVisibility }; answer: undefined };
  unpinRoom: { payload: { roomId: string; poolId: string }; answer: undefined };
};
