/*
 * Turns changes of the pool location into a pair of actions, so that whatever hangs on the current
 * pool is unsubscribed from the old one before it is subscribed to the new one.
 */
import type { ActionCreatorWithPayload } from '@reduxjs/toolkit';
import { put, takeEvery } from 'typed-redux-saga';
import { UserActions } from '../user/actions';
import { PoolStateActions } from './actions';

type PoolSubscription = Record<'subscribe' | 'unsubscribe', ActionCreatorWithPayload<{ poolId: string }>>;

/** Keeps the subscription on the pool that the user is in. To be used with `yield*` itself. */
export function* followCurrentPool({ subscribe, unsubscribe }: PoolSubscription) {
  // Remembered here because the reducer has already replaced the location in the store when the
  // worker runs.
  let currentPoolId: string | undefined;
  yield* takeEvery([PoolStateActions.setPoolLocation, UserActions.userDisconnectedFromFirebase], function* (action) {
    const previousPoolId = currentPoolId;
    // Disconnecting leaves it undefined, so the old pool is unsubscribed and nothing follows.
    currentPoolId = PoolStateActions.setPoolLocation.match(action) ? action.payload.poolId : undefined;
    if (previousPoolId) yield* put(unsubscribe({ poolId: previousPoolId }));
    if (currentPoolId) yield* put(subscribe({ poolId: currentPoolId }));
  });
}
