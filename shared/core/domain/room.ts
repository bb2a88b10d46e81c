import type { MessageType } from './message';
import type { ErrorInfo } from './pool';
import type { RoomRecord } from './record/types';

export const RoomType = { DEFAULT: 'default', EVERYONE: 'everyone' } as const;
export type RoomType = (typeof RoomType)[keyof typeof RoomType];

/** Photos and documents where they were made, or the records of one schema. */
export type RoomMapDisplayMode = 'media' | 'folder';
export const DEFAULT_ROOM_MAP_DISPLAY_MODE: RoomMapDisplayMode = 'media';

export type RoomVisibility = 'private' | 'pool' | 'administrator';

export type NotificationFilter = 'all' | 'only_mentions';

/** "inherit" follows the user's preference for the pool. */
export type RoomNotificationFilter = NotificationFilter | 'inherit';

export type LastMessage = {
  id: string;
  senderId: string;
  createdAt: Date;
  type: MessageType;
  /** The words alone, mentions written out. */
  text: string;
};

/** A conversation. */
export type Room = {
  id: string;
  poolId: string;
  type: RoomType;
  visibility: RoomVisibility;
  creatorUserId: string;
  emoji?: string;
  /** By user id. */
  members: Record<string, object>;
  isArchivedForAll: boolean;
  isClonedFromDemo?: boolean;
  lastMessage?: LastMessage;
  /** The SharePoint library that the room's files are copied to. */
  external?: { microsoftStorage: { url: string; synchronizedAt?: Date; error?: ErrorInfo } };
  record: RoomRecord;
  createdAt: Date;
  updatedAt: Date;
  lastEventAt: Date;
};

/** A user's own view of a room. */
export type UserRoom = {
  /** The room's. */
  id: string;
  isArchived: boolean;
  isMarkedUnread: boolean;
  readAt?: Date;
  lastEventAt: Date;
  lastReadMessageId?: string;
  /** The epoch while nothing was read. */
  lastReadMessageCreatedAt: Date;
  notificationFilter?: RoomNotificationFilter;
};

/** How far a member has read. */
export type RoomMember = {
  userId: string;
  roomId: string;
  readAt?: Date;
  lastReadMessageId?: string;
  lastReadMessageCreatedAt?: Date;
};
