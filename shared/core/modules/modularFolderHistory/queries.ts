import { onSnapshotQuery, where } from '../../backend/documents';
import type { RawHistoryEntry } from '../../backend/raw';

export const firestoreSubscribeToMoldularFolderHistory = (
  modularFolderId: string,
  callback: (entries: readonly RawHistoryEntry[]) => void,
) =>
  onSnapshotQuery(
    'subscribeToMoldularFolderHistory',
    where('modularFolderHistory-1n', { modularFolderId }),
    ({ docs, metadata }) => {
      // Without network, a history that the device hasn't kept looks like one without entries.
      if (docs.length > 0 || !metadata.fromCache) callback(docs.flatMap((document) => document.data() ?? []));
    },
    undefined,
    true,
  );
