import { onSnapshotDoc } from '../../backend/documents';
import type { PoolAddons } from './types';

export const PoolAddonsQueries = {
  /** Calls back with nothing for a pool that has never had any. */
  subscribe: (poolId: string, onNext: (poolAddons?: PoolAddons) => void) =>
    onSnapshotDoc(
      'PoolAddonsQueries.subscribe',
      { collection: 'pool-addons-1n', id: poolId, isForFirstScreen: true },
      (document) => {
        const data = document.data();
        onNext(data && { planning: data.planning === true });
      },
    ),
};
