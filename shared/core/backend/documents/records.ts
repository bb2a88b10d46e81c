import { documentId } from 'platform/documents';
import type { RoomVisibility } from '../../domain/room';
import { errorReporting } from '../../runtime/errorReporting';
import type { Identified } from '../normalisers/reading';
import type { RawModularFolder } from '../raw';
import { onlyFromCache, readQuery, where, withIds } from './database';
import { onSnapshotQuery } from './onSnapshot';

const FOLDERS = 'modularFolders-projection-2n';

type RecordsCallback = (modularFolders: Identified<RawModularFolder>[]) => void;

const named = (roomId: string, ids: readonly string[]) =>
  where(FOLDERS, { roomId }, { field: documentId, operator: 'in', value: ids });

/** Records come as they are stored: making entities of them takes their schemas. */
export const recordDocuments = {
  /** First what the device knows, if anything, then what the back end says, be it the same. */
  subscribeToRoomModularFolders: (
    roomId: string,
    callback: (records: { modularFolders: Identified<RawModularFolder>[]; source: 'cache' | 'network' }) => void,
  ) =>
    onSnapshotQuery(
      'subscribeToRoomModularFolders',
      where(FOLDERS, { roomId }),
      ({ docs, metadata }) =>
        callback({ modularFolders: withIds(docs), source: metadata.fromCache ? 'cache' : 'network' }),
      undefined,
      true,
    ),

  /** Those of the room that the device has. */
  async getKeptModularFolders(roomId: string): Promise<Identified<RawModularFolder>[]> {
    try {
      const { docs } = await readQuery(where(FOLDERS, { roomId }), 'cache');
      return withIds(docs);
    } catch (error) {
      errorReporting.reportError(error, `get kept records where roomId==${roomId}`);
      return [];
    }
  },

  /** At most ten, as the back end has them. Fails where only the device answers. */
  async fetchNewestModularFolders(roomId: string, ids: readonly string[]): Promise<Identified<RawModularFolder>[]> {
    const { docs, metadata } = await readQuery(named(roomId, ids));
    if (metadata.fromCache) throw onlyFromCache(FOLDERS);
    return withIds(docs);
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
      where(FOLDERS, { poolId }, { field: 'visibility', operator: 'in', value: visibilities }),
      ({ docs }) => callback(withIds(docs)),
    ),
};
