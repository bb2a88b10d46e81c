import type { Dummy } from '../../domain/dummy';
import type { MiniMedia } from '../../domain/miniMedia';
import { API_VERBOSE } from '../../runtime/buildSwitches';
import { normalizeDummies, normalizeMiniMedias } from '../normalisers/media';
import type { Snapshot } from '../normalisers/reading';
import type { RawMiniMedia } from '../raw';
import { getFirestoreCollection, where, withIds } from './database';
import { DirectoryCollection } from './directories';
import { onSnapshotQuery } from './onSnapshot';

/** A message may have several summaries, of which the first one counts. */
function onePerMessage(documents: readonly Snapshot<RawMiniMedia>[]): Snapshot<RawMiniMedia>[] {
  const summaries = new Map<string, Snapshot<RawMiniMedia>>();
  for (const document of documents) {
    const data = document.data();
    if (data && !summaries.has(data.messageId)) summaries.set(data.messageId, { id: document.id, data: () => data });
  }
  return [...summaries.values()];
}

const directories = new DirectoryCollection();

export const mediaDocuments = {
  subscribeToMiniMedias: (roomId: string, callback: (miniMedias: MiniMedia[]) => void) =>
    onSnapshotQuery('subscribeToMiniMedias', where('miniMediasProjection-1n', { roomId }), ({ docs, size }) => {
      if (API_VERBOSE) console.log('subscribeToMiniMedias', size, roomId);
      callback(normalizeMiniMedias(onePerMessage(docs)));
    }),

  subscribeToRoomDirectories: directories.subscribeToRoomDirectories.bind(directories),

  subscribeToDummies: (callback: (dummies: Dummy[]) => void) =>
    onSnapshotQuery('dummy', getFirestoreCollection('dummy'), ({ docs }) => callback(normalizeDummies(withIds(docs)))),
};
