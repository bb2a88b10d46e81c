/*
 * Gives the calls on directories and the files in them. Adding a directory goes through
 * `orderOnce`, so a repeat after a lost answer keeps its request id. Downloading and removing
 * files adapt the answer or the payload.
 */
import type { Payload } from '../callApi';
import { prepareDownloadUrl } from '../downloadUrls';
import { givesNothing, givesNothingToOrder, givesResult } from './answers';
import { orderOnce } from './orderOnce';

const downloadDirectoryContent = givesResult('downloadDirectoryContent');
const removeDirectoryFiles = givesResult('removeDirectoryFiles');

type DirectoryFiles = { roomId: string; directoryId: string; messageIds: readonly string[] };

export const directoryApi = {
  addDirectory: orderOnce(givesNothingToOrder('addDirectory')),
  addDirectoryFiles: givesResult('addDirectoryFiles'),
  addDirectoryFilesFromMessages: givesResult('addDirectoryFilesFromMessages'),
  /** At an address that this device can reach. */
  async downloadDirectory(payload: Payload<'downloadDirectoryContent'>) {
    // Only these two fields are handed on, the URL after `prepareDownloadUrl`.
    const { downloadUrl, filename } = await downloadDirectoryContent(payload);
    return { downloadUrl: prepareDownloadUrl(downloadUrl), filename };
  },
  moveDirectory: givesNothing('moveDirectory'),
  removeDirectory: givesNothing('removeDirectory'),
  // Callers name the directory once, but each reference has to repeat it. An empty list gives no
  // references.
  removeDirectoryFiles: ({ roomId, directoryId, messageIds }: DirectoryFiles) =>
    removeDirectoryFiles({ roomId, references: messageIds.map((messageId) => ({ directoryId, messageId })) }),
  renameDirectory: givesNothing('renameDirectory'),
  setDefaultDirectoryTree: givesNothing('setDefaultDirectoryTree'),
};
