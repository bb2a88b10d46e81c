import { givesNothing, givesResult } from './answers';

const removeDirectoryFiles = givesResult('removeDirectoryFiles');

type DirectoryFiles = { roomId: string; directoryId: string; messageIds: readonly string[] };

export const directoryApi = {
  addDirectory: givesNothing('addDirectory'),
  addDirectoryFiles: givesResult('addDirectoryFiles'),
  addDirectoryFilesFromMessages: givesResult('addDirectoryFilesFromMessages'),
  downloadDirectory: givesResult('downloadDirectoryContent'),
  moveDirectory: givesNothing('moveDirectory'),
  removeDirectory: givesNothing('removeDirectory'),
  removeDirectoryFiles: ({ roomId, directoryId, messageIds }: DirectoryFiles) =>
    removeDirectoryFiles({ roomId, references: messageIds.map((messageId) => ({ directoryId, messageId })) }),
  renameDirectory: givesNothing('renameDirectory'),
  setDefaultDirectoryTree: givesNothing('setDefaultDirectoryTree'),
};
