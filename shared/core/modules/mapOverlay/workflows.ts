/*
 * Keeps the overlays of the current pool up to date and carries out uploads and deletions.
 * Entering a pool leads to a subscription, whose deliveries pass through the optimistic bundle on
 * their way to the reducer. An upload calls the back end and then reports to the person and to the
 * loader.
 */
import type { Action } from '@reduxjs/toolkit';
import { call, put, spawn, takeEvery } from 'typed-redux-saga';
import { Api } from '../../backend/api';
import { Firestore } from '../../backend/documents';
import type { MapOverlay } from '../../domain/pool';
import { i18n } from '../../localisation';
import { takeCountedDeep } from '../../runtime/sagaHelpers';
import { showError, showSuccess } from '../alert/actions';
import { PoolStateActions } from '../pool/actions';
import { followCurrentPool } from '../pool/followCurrentPool';
import { followUntil } from '../user/follow';
import { MapOverlayActions, MapOverlayStateActions } from './actions';
import { MapOverlayDelaySnapshot, MapOverlayOptimisticSaga } from './optimisticBundle';

function* subscribeToMapOverlaysSaga() {
  yield* takeCountedDeep(
    MapOverlayActions.subscribe,
    MapOverlayActions.unsubscribe,
    function* (_, { payload: { poolId } }) {
      // Whoever enters the pool that they are in empties the slice: it's read again.
      const isEnteredAgain = (action: Action) =>
        PoolStateActions.setPoolLocation.match(action) && action.payload.poolId === poolId;
      // Each round holds one subscription. When this pool is entered again, the round ends and the
      // next one subscribes afresh, which brings a new delivery to fill the emptied slice.
      for (;;) {
        yield* followUntil<MapOverlay[]>(
          isEnteredAgain,
          (deliver) => Firestore.subscribeToMapOverlays(poolId, deliver),
          (data) => MapOverlayDelaySnapshot(MapOverlayStateActions.set, { data }),
        );
      }
    },
    // The subscription ends with the workflow that follows it.
    () => {},
    ({ payload }) => payload.poolId,
  );
  // Comes after the watcher above, since a saga misses actions that are dispatched before it
  // listens.
  yield* followCurrentPool(MapOverlayActions);
}

/** The overlay itself arrives through the subscription. */
function* addMapOverlaySaga({ payload, meta }: ReturnType<typeof MapOverlayActions.addMapOverlay>) {
  try {
    yield* call(Api.addMapOverlay, payload);
  } catch (error) {
    console.error('Cannot add a map overlay', error);
    yield* put(showError({ title: i18n.t('importMapOverlay.addFailure') }));
    // Handing back the command's meta ends the loader entry that the command opened, and the error
    // is stored in it. The `return` keeps the success messages from following.
    yield* put(MapOverlayActions.addMapOverlayFailure(error, meta));
    return;
  }
  yield* put(showSuccess({ title: i18n.t('importMapOverlay.addSuccess') }));
  yield* put(MapOverlayActions.addMapOverlaySuccess(meta));
}

/**
 * Spawned sagas are detached, so an error that ends one of them doesn't stop the other or the
 * upload watcher. Uploads may overlap, as `takeEvery` starts one workflow per action.
 */
export function* mapOverlaySagas() {
  yield* spawn(subscribeToMapOverlaysSaga);
  yield* spawn(MapOverlayOptimisticSaga);
  yield* takeEvery(MapOverlayActions.addMapOverlay, addMapOverlaySaga);
}
