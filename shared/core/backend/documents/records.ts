import { documentId } from 'platform/documents';
import type { RoomVisibility } from '../../domain/room';
import { errorReporting } from '../../runtime/errorReporting';
import type { Identified } from '../normalisers/reading';
import type { RawModularFolder } from '../raw';
import { readQuery, where, withIds } from './database';
import { onSnapshotQuery } from './onSnapshot';

type RecordsCallback = (modularFolders: Identified<RawModularFolder>[]) => void;

const named = (roomId: string, ids: readonly string[]) =>
  where('modularFolders-projection-2n', { roomId }, { field: documentId, operator: 'in', value: ids });

/** Records come as they are stored: making entities of them takes their schemas. */
export const recordDocuments = {
  /** First what the device knows, if anything, then what the back end says, be it the same. */
  subscribeToRoomModularFolders: (
    roomId: string,
    callback: (records: { modularFolders: Identified<RawModularFolder>[]; source: 'cache' | 'network' }) => void,
  ) =>
    onSnapshotQuery(
      'subscribeToRoomModularFolders',
      where('modularFolders-projection-2n', { roomId }),
      ({ docs, metadata }) =>
        callback({ modularFolders: withIds(docs), source: metadata.fromCache ? 'cache' : 'network' }),
      undefined,
      true,
    ),

  /** Those of the room that the device has. */
  async getKeptModularFolders(roomId: string): Promise<Identified<RawModularFolder>[]> {
    try {
      const { docs } = await readQuery(where('modularFolders-projection-2n', { roomId }), 'cache');
      return withIds(docs);
    } catch (error) {
      errorReporting.reportError(error, `get kept records where roomId==${roomId}`);
      return [];
    }
  },

  /** Which of these, at most ten, the back end doesn't have. Fails where only the device answers. */
  async findMissingModularFolders(roomId: string, ids: readonly string[]): Promise<string[]> {
    const { docs, metadata } = await readQuery(named(roomId, ids));
    if (metadata.fromCache) throw new Error('Only the back end knows which records are missing');
    const found = new Set(docs.map(({ id }) => id));
    return ids.filter((id) => !found.has(id));
  },

  /** At most ten. */
  subscribeToNamedModularFolders: (roomId: string, ids: readonly string[], callback: RecordsCallback) =>
    onSnapshotQuery('subscribeToNamedModularFolders', { ...named(roomId, ids), isPatient: true }, ({ docs }) =>
      callback(withIds(docs)),
    ),

  subscribeToUserVisibleModularFolders: (poolId: string, userId: string, callback: RecordsCallback) =>
    onSnapshotQuery(
      'subscribeToUserVisibleModularFolders',
      where(
        'modularFolders-projection-2n',
        { poolId },
        { field: 'userIds', operator: 'array-contains', value: userId },
      ),
      ({ docs }) => callback(withIds(docs)),
    ),

  /** The records of all rooms of these visibilities. */
  subscribeToPoolVisibleModularFolders: (
    poolId: string,
    visibilities: readonly RoomVisibility[],
    callback: RecordsCallback,
  ) =>
    onSnapshotQuery(
      'subscribeToPoolVisibleModularFolders',
      where('modularFolders-projection-2n', { poolId }, { field: 'visibility', operator: 'in', value: visibilities }),
      ({ docs }) => callback(withIds(docs)),
    ),
};
