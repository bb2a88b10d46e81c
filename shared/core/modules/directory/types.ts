import type { Directory } from '../../domain/directory';

export type DirectoryState = {
  /** Of every room that was followed. */
  directories: readonly Directory[];
  /** Rooms of which they have come, which may be none. */
  loadedRoomIds: readonly string[];
  /** Where each message is filed. May name directories that are gone. */
  messageIdToDirectoryIds: Readonly<Record<string, readonly string[]>>;
};

/** The part of the store's state that this domain's selectors read. */
export type DirectorySlice = { directory: DirectoryState };
