/*
 * Moves the user to a pool and keeps that pool's document up to date in the store. switchPoolSaga
 * sets the location, asks for the subscription and gives it up at the next switch;
 * subscribeToPoolSaga answers that request and passes what arrives on to receivePools.
 */
import type { Action } from 'redux-saga';
import { put, take } from 'typed-redux-saga';
import { Firestore } from '../../../backend/documents';
import type { Pool } from '../../../domain/pool';
import { UserActions } from '../../user/actions';
import { followUntil } from '../../user/follow';
import { PoolActions, PoolStateActions, subscribeToPool, unsubscribeFromPool } from '../actions';

/** Lasts until the next switch, so that a switch to the same pool also opens its subscription anew. */
export function* switchPoolSaga({ payload: location }: ReturnType<typeof PoolActions.switchPool>) {
  const { poolId } = location;
  yield* put(PoolStateActions.setPoolLocation(location));
  yield* put(subscribeToPool({ poolId }));
  yield* take(PoolActions.switchPool);
  // Names the pool that was left: going from pool a to pool b ends the subscription to a and
  // leaves that to b alone.
  yield* put(unsubscribeFromPool({ poolId }));
}

export function* subscribeToPoolSaga({ payload: { poolId } }: ReturnType<typeof subscribeToPool>) {
  yield* followUntil<Pool>(
    (action: Action) =>
      UserActions.userDisconnectedFromFirebase.match(action) ||
      (unsubscribeFromPool.match(action) && action.payload.poolId === poolId),
    (deliver) => Firestore.subscribeToPool(poolId, deliver),
    function* (pool) {
      yield* put(PoolActions.receivePools({ pools: [pool] }));
    },
  );
}
