import type { ModularFolder } from '../../domain/record/types';
import type { OfflineSlice } from '../../offline/offlineState';

/** Where a list of record ids came from. */
export const ModularFolderVisibilityType = { User: 'user', Room: 'room', Pool: 'pool' } as const;
export type ModularFolderVisibilityType =
  (typeof ModularFolderVisibilityType)[keyof typeof ModularFolderVisibilityType];

export type ModularFolderVisibility =
  /** Records of the rooms that the signed-in user is in. */
  | { readonly type: typeof ModularFolderVisibilityType.User }
  | { readonly type: typeof ModularFolderVisibilityType.Room; readonly roomId: string }
  /** Records of the rooms that the whole pool may see, or its administrators. */
  | { readonly type: typeof ModularFolderVisibilityType.Pool; readonly poolId: string };

/** How many of the messages' files a record could take. */
export const SuccessRate = { TOTAL: 'total', PARTIAL: 'partial', NONE: 'none' } as const;
export type SuccessRate = (typeof SuccessRate)[keyof typeof SuccessRate];

/** Whose word the last list of a room's records was: "none" while nobody asks for them. */
export type RoomLoadStatus = 'none' | 'cache' | 'network';

/** Whether the device has had the room's whole list, or just the few records that somebody read of. */
export type KeptList = 'whole' | 'partial';

/** By id. */
export type ModularFolders = Readonly<Record<string, ModularFolder>>;

/** Which of a record's photos and videos to show, and where to begin. */
export type ModularFolderCarouselContent = {
  readonly roomId: string;
  readonly folderId: string;
  /** Key of the attachment column; all of them when left out. */
  readonly column?: string;
  readonly initialIndex: number;
};

export type ModularFolderCarousel = ({ readonly show: true } & ModularFolderCarouselContent) | { readonly show: false };

export type ModularFolderState = {
  /** By room id: the ids of the room's records. */
  foldersByRoomId: Readonly<Record<string, Readonly<Record<string, true>>>>;
  /** As the back end sent them. */
  modularFolders: ModularFolders;
  /** By room id. */
  roomLoadStatus: Readonly<Record<string, RoomLoadStatus>>;
  /** By room id. */
  keptLists: Readonly<Record<string, KeptList | undefined>>;
  /** The ids in the last list of each origin, by room or pool where there are several. */
  folderByVisibility: {
    readonly userVisible: readonly string[];
    readonly roomVisible: Readonly<Record<string, readonly string[]>>;
    readonly poolVisible: Readonly<Record<string, readonly string[]>>;
  };
  /** Absent until one was opened. */
  carousel?: ModularFolderCarousel;
};

/** The part of the store's state that this domain's selectors read. */
export type ModularFolderSlice = { modularFolders: ModularFolderState } & OfflineSlice;
