import type { RawProperties } from './property';
import type { RawLastMessage, RawRoomNotificationSource, RawRoomVisibility } from './room';
import type { RawTimestamp } from './value';

/**
 * One row of the home list. Lists filter on either value of every flag, which only finds documents that hold the flag:
 * cards of both kinds hold them all.
 */
type RawRoomCardBase = {
  /** The document's own id, so that a page can start after it. */
  id: string;
  roomId: string;
  poolId: string;
  title: string;
  emoji?: string;
  visibility: RawRoomVisibility;
  isEveryoneRoom: boolean;
  /** The option chosen in the room's "status" column. */
  statusId?: string;
  labelIds: readonly string[];
  responsibleId?: string;
  properties: RawProperties;
  lastMessageInfo?: RawLastMessage;
  lastEventAt: RawTimestamp;
  roomCreatedAt: RawTimestamp;
  roomCreatedBy: string;
  archived: boolean;
  isArchivedForAll: boolean;
};

/** What people see of a room that they are not in. Each room has one, whose id joins the room's and `userId` with "@". */
export type RawPoolRoomCard = RawRoomCardBase & {
  type: 'pool';
  /** Nobody's: twenty zeros. */
  userId: string;
  isPoolCardForPrivateRoom: boolean;
  pinned: false;
  unread: false;
};

/** A member's row. Its id joins the room's and the user's with "@". */
export type RawMemberRoomCard = RawRoomCardBase & {
  type: 'member';
  userId: string;
  isPoolCardForPrivateRoom: false;
  isArchivedForUser: boolean;
  pinned: boolean;
  pinnedAt?: RawTimestamp;
  unread: boolean;
  notificationSource: RawRoomNotificationSource;
};

export type RawRoomCard = RawPoolRoomCard | RawMemberRoomCard;
