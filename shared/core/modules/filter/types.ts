/** Which rooms a list covers. */
export const Visibility = {
  /** Those that the user is in. */
  MEMBER: 'member',
  /** Also those of the pool that are not private. For administrators. */
  ALL: 'all',
  /** Every room of the pool. For superadmins. */
  SUPERADMIN: 'superadmin',
} as const;
export type Visibility = (typeof Visibility)[keyof typeof Visibility];

export const ReadingStatus = { ALL: 'all', READ: 'read', UNREAD: 'unread' } as const;
export type ReadingStatus = (typeof ReadingStatus)[keyof typeof ReadingStatus];

/** What the room lists of a pool are narrowed to. */
export type RoomFilters = {
  readonly visibility: Visibility;
  readonly readingStatus: ReadingStatus;
  /** An option of the room schema's status column. */
  readonly statusId?: string;
  /** Options of its labels column. A room has to have one of them. */
  readonly labelIds: readonly string[];
  readonly responsibleId?: string;
  /** Archived rooms instead of the others. */
  readonly showArchived: boolean;
  /** Looked for in the titles. */
  readonly searchText?: string;
};

/** By pool id. A pool without an entry has the default filters. */
export type FilterState = Readonly<Record<string, RoomFilters>>;

/** The part of the store's state that this domain's selectors read. */
export type FilterSlice = { filter: FilterState };
