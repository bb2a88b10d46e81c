import type { RawProperties } from './property';
import type { RawTimestamp } from './value';

export type RawRoomVisibility = 'private' | 'pool' | 'administrator';

export type RawNotificationSource = 'all' | 'only_mentions';

export type RawRoomNotificationSource = RawNotificationSource | 'inherit';

export type RawMessageType = 'text' | 'image' | 'video' | 'audio' | 'document' | 'geolocation' | 'log';

export type RawLastMessage = {
  id: string;
  senderId: string;
  createdAt: RawTimestamp;
  type: RawMessageType;
  /** The words alone, mentions written out. */
  text: string;
};

export type RawSyncError = { lastMessage: string; lastFailedAt: RawTimestamp; firstFailedAt: RawTimestamp };

/** A link to a SharePoint library. */
export type RawMicrosoftStorage = { url: string; synchronizedAt?: RawTimestamp; error?: RawSyncError };

export type RawRoom = {
  poolId: string;
  type: 'default' | 'everyone' | 'external';
  visibility: RawRoomVisibility;
  /** The members' ids with the visibility: what people's queries ask for. */
  visibleFor: readonly string[];
  /** By user id. What there is to know of a member stands in their own view of the room. */
  members: Readonly<Record<string, Record<string, never>>>;
  creatorUserId: string;
  emoji?: string;
  isArchivedForAll: boolean;
  isClonedFromDemo?: boolean;
  lastMessage?: RawLastMessage;
  external?: { microsoftStorage?: RawMicrosoftStorage };
  /** The room's own record, shaped by the pool's room schema. */
  record: { schemaId: string; properties: RawProperties };
  createdAt: RawTimestamp;
  updatedAt: RawTimestamp;
  lastEventAt: RawTimestamp;
};

/** A member's view of a room. It exists as long as the membership. Its id joins the room's and the user's with "@". */
export type RawUserRoom = {
  userId: string;
  roomId: string;
  poolId: string;
  isArchived: boolean;
  isMarkedUnread: boolean;
  lastReadMessageId?: string;
  lastReadMessageCreatedAt?: RawTimestamp;
  readAt?: RawTimestamp;
  lastEventAt: RawTimestamp;
  allowedNotificationSource?: RawRoomNotificationSource;
};
