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

/** Some screens full of photos. */
const FIRST_COUNT = 60;

const newestOf = (roomId: string, type: RawMiniMedia['type']) =>
  ({
    ...where('miniMediasProjection-1n', { roomId, type }),
    orders: [{ field: 'createdAt', direction: 'descending' }],
    limit: FIRST_COUNT,
  }) as const;

const directories = new DirectoryCollection();

export const mediaDocuments = {
  /** The newest of both kinds come first: a phone needs seconds for the thousands of a large building site. */
  subscribeToMiniMedias(roomId: string, callback: (miniMedias: MiniMedia[]) => void) {
    const deliver = (docs: readonly Snapshot<RawMiniMedia>[]) => {
      if (API_VERBOSE) console.log('subscribeToMiniMedias', docs.length, roomId);
      callback(normalizeMiniMedias(onePerMessage(docs)));
    };
    const newest = new Map<string, { docs: readonly Snapshot<RawMiniMedia>[]; isConfirmed: boolean }>();
    let unsubscribeFromAll: (() => void) | undefined;
    const followAll = () => {
      unsubscribeFromAll ??= onSnapshotQuery(
        'subscribeToMiniMedias',
        where('miniMediasProjection-1n', { roomId }),
        (all) => {
          unsubscribeFromNewest();
          deliver(all.docs);
        },
      );
    };
    const subscriptions = (['image', 'document'] as const).map((type) =>
      onSnapshotQuery(
        `subscribeToMiniMedias newest ${type}`,
        newestOf(roomId, type),
        ({ docs, metadata }) => {
          newest.set(type, { docs, isConfirmed: !metadata.fromCache });
          if (newest.size < 2) return;
          const answers = [...newest.values()];
          const found = answers.flatMap((answer) => answer.docs);
          // Without network, a room that was never opened here looks as if nobody had sent anything.
          if (found.length === 0 && !answers.every(({ isConfirmed }) => isConfirmed)) return;
          deliver(found);
          followAll();
        },
        // The hosted database gives the newest only where it has an index for them.
        followAll,
        true,
      ),
    );
    const unsubscribeFromNewest = () => {
      for (const unsubscribe of subscriptions) unsubscribe();
    };
    return () => {
      unsubscribeFromNewest();
      unsubscribeFromAll?.();
    };
  },

  subscribeToRoomDirectories: directories.subscribeToRoomDirectories.bind(directories),

  subscribeToDummies: (callback: (dummies: Dummy[]) => void) =>
    onSnapshotQuery('dummy', getFirestoreCollection('dummy'), ({ docs }) => callback(normalizeDummies(withIds(docs)))),
};
