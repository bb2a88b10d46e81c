/*
 * Types the payloads and answers of the calls that change or download a room's directories. Most
 * name their target by room and directory together, through DirectoryReference. Apart from the
 * download, the calls answer nothing, so a caller learns no new id or state from them.
 */
import type { RawCoordinates, RawText } from '../value';

type DirectoryReference = { roomId: string; directoryId: string };

/**
 * Refers to itself, so a tree can be nested to any depth. A leaf may leave out directories.
 */
type DefaultDirectory = { id: string; name: string; directories?: readonly DefaultDirectory[] };

export type DirectoryCalls = {
  /** Twenty zeros as parent: at the top. */
  addDirectory: { payload: { requestId: string; roomId: string; parentId: string; name: string }; answer: undefined };
  addDirectoryFiles: {
    payload: DirectoryReference & {
      files: readonly { filename: string; storagePath: string; text?: RawText; coords?: RawCoordinates }[];
    };
    answer: undefined;
  };
  addDirectoryFilesFromMessages: {
    payload: DirectoryReference & { messageIds: readonly string[] };
    answer: undefined;
  };
  downloadDirectoryContent: {
    payload: DirectoryReference;
    /** Opened by the phone's browser, which knows no token. */
    answer: { downloadUrl: string; filename: string };
  };
  /** Without a sibling to come after, the directory becomes the first. */
  moveDirectory: {
    payload: DirectoryReference & { newParentId: string; afterSiblingId?: string };
    answer: undefined;
  };
  removeDirectory: { payload: DirectoryReference; answer: undefined };
  /**
   * Each file is named by its directory and message, so one call can clear files from several
   * directories, but of a single room.
   */
  removeDirectoryFiles: {
    payload: { roomId: string; references: readonly { directoryId: string; messageId: string }[] };
    answer: undefined;
  };
  renameDirectory: { payload: DirectoryReference & { newDirectoryName: string }; answer: undefined };
  setDefaultDirectoryTree: {
    payload: { poolId: string; tree: readonly DefaultDirectory[] };
    answer: undefined;
  };
};
