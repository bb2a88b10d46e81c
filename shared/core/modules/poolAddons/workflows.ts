/*
 * Follows a pool's add-ons between subscribe and unsubscribe and puts what arrives into the store.
 * The pool's id is the key that tells subscriptions apart. The watcher is spawned, so an error in
 * it doesn't bring down the saga that started it.
 */
import { put, spawn } from 'typed-redux-saga';
import { takeCountedDeep } from '../../runtime/sagaHelpers';
import { follow } from '../user/follow';
import { PoolAddonsActions } from './actions';
import { PoolAddonsQueries } from './queries';
import type { PoolAddons } from './types';

function* subscribeToPoolAddonsSaga() {
  yield* takeCountedDeep(
    PoolAddonsActions.subscribe,
    PoolAddonsActions.unsubscribe,
    (_, { payload: { poolId } }) =>
      follow<{ poolAddons?: PoolAddons }>(
        (deliver) => PoolAddonsQueries.subscribe(poolId, (poolAddons) => deliver({ poolAddons })),
        function* (received) {
          yield* put(PoolAddonsActions.set(received));
        },
      ),
    // The subscription ends with the workflow that follows it.
    () => {},
    ({ payload }) => payload.poolId,
  );
}

export function* poolAddonsSaga() {
  yield* spawn(subscribeToPoolAddonsSaga);
}
