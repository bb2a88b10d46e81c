import type { RawTimestamp } from '../../backend/raw';
import type { ModularRecordProperties } from '../../domain/record/types';
import type { LastMessage, RoomNotificationFilter, RoomVisibility } from '../../domain/room';
import type { RoomFilters } from '../filter/types';

type RoomCardBase = {
  /** The room's, as there is one card for each room in the store. */
  id: string;
  roomId: string;
  poolId: string;
  title: string;
  emoji?: string;
  /** The chosen option of the room schema's status column. */
  statusId?: string;
  labelIds: readonly string[];
  responsibleId?: string;
  visibility: RoomVisibility;
  /** The room's own record, which always has a title. */
  properties: ModularRecordProperties;
  /** Lists begin with the latest. */
  lastEventAt: Date;
  lastMessageInfo?: LastMessage;
  roomCreatedAt: Date;
  roomCreatedBy: string;
  isEveryoneRoom: boolean;
  /** For the user or for everybody. */
  archived: boolean;
  isArchivedForAll: boolean;
};

/** One row of the room lists: a room that the user is not in. */
export type PoolRoomCard = RoomCardBase & { type: 'pool'; pinned: false };

/** One row of the room lists, with what its member has made of it. */
export type MemberRoomCard = RoomCardBase & {
  type: 'member';
  userId: string;
  isArchivedForUser: boolean;
  unread: boolean;
  notificationSource?: RoomNotificationFilter;
  pinned: boolean;
  pinnedAt?: Date;
};

export type RoomCard = PoolRoomCard | MemberRoomCard;

/** By room id. */
export type RoomCards = Readonly<Record<string, RoomCard>>;

/** A place in the order of the documents. It has the time just as a document or an answer gave it. */
export type RoomCardCursor = { readonly id: string; readonly lastEventAt: RawTimestamp | string };

/** What a list shows. The prefix keeps lists apart that have the same filters. */
export type RoomCardQueryContext = {
  readonly poolId: string;
  readonly userId: string;
  readonly filters: RoomFilters;
  readonly filterIdPrefix?: string;
};

export type RoomCardCursorContext = {
  /** The end of the live page. */
  lastFromSubscription?: RoomCardCursor;
  /** Where the next load starts. */
  lastAtAll?: RoomCardCursor;
  /** Where the loaded cards begin. */
  firstLoaded?: RoomCardCursor;
  alreadyMoreLoaded: boolean;
  hasMore: boolean;
  /** The last load has failed. */
  hasError: boolean;
};

/** One list: the cards of a live query, and after them those that were loaded once. */
export type RoomCardsPage = {
  query: RoomCardQueryContext;
  cursorContext: RoomCardCursorContext;
  idsFromSubscription: readonly string[];
  /** Never any that the live page has. */
  idsFromLoaded: readonly string[];
  isLoading: boolean;
  isLoadingMore: boolean;
};

export type RoomCardState = {
  /** Every card known, whichever list it came with. */
  roomCards: RoomCards;
  /** By filter id. */
  pages: Readonly<Record<string, RoomCardsPage>>;
  /** By pool id. */
  pinnedRoomCardIds: Readonly<Record<string, readonly string[]>>;
  arePinnedRoomCardsLoading: boolean;
};

/** The part of the store's state that this domain's selectors read. */
export type RoomCardSlice = { roomCard: RoomCardState };
