/*
 * Runs the back-end side of forms: following a pool's linked forms, unlinking its account and
 * loading what it could link. Results reach the store as actions. formSagas starts the listeners;
 * each subscription or unlinking gets a run of its own, while a new load replaces the one before.
 */
import type { Action } from '@reduxjs/toolkit';
import { call, cancel, fork, put, take, takeEvery, takeLatest } from 'typed-redux-saga';
import { Api } from '../../backend/api';
import { Firestore } from '../../backend/documents';
import type { KizeoForm } from '../../domain/pool';
import { UserActions } from '../user/actions';
import { followUntil } from '../user/follow';
import { disconnectKizeoForms, subscribeToForms, subscribeToFormsSnapshot, unsubscribeFromForms } from './actions';
import {
  kizeoConfigurationsLoaded,
  kizeoFormsLoaded,
  kizeoFormsLoadingFailure,
  loadKizeoForms,
  stopLoadingKizeoForms,
} from './candidateForms';

/** The back end asks the outside app about each of them. */
const CONFIGURATIONS_PER_CALL = 100;

function* followFormsSaga({ payload: { poolId } }: ReturnType<typeof subscribeToForms>) {
  // An unsubscription for another pool leaves this one running.
  const isEnd = (action: Action) =>
    UserActions.userDisconnectedFromFirebase.match(action) ||
    (unsubscribeFromForms.match(action) && action.payload.poolId === poolId);
  yield* followUntil<KizeoForm[]>(
    isEnd,
    (deliver) => Firestore.subscribeToKizeoForms(poolId, deliver),
    (forms) => put(subscribeToFormsSnapshot({ poolId, forms })),
  );
}

function* disconnectSaga({ payload: { poolId } }: ReturnType<typeof disconnectKizeoForms>) {
  // Following ends before the call, so it is over even if the back end refuses.
  yield* put(unsubscribeFromForms({ poolId }));
  try {
    yield* call(Api.disconnectKizeoForms, { poolId });
  } catch (error) {
    console.error('disconnectKizeoForms ::', error);
  }
}

function* loadConfigurationsSaga(poolId: string, formIds: readonly string[]) {
  for (let start = 0; start < formIds.length; start += CONFIGURATIONS_PER_CALL) {
    const { errorMessage, configurations } = yield* call(Api.loadKizeoFormConfigurations, {
      poolId,
      formIds: formIds.slice(start, start + CONFIGURATIONS_PER_CALL),
    });
    // A refused batch is skipped and the loop goes on: of 250 ids, a refusal of the first 100
    // still leaves 150 to be answered.
    if (!errorMessage) yield* put(kizeoConfigurationsLoaded(configurations));
  }
}

function* loadSaga(poolId: string) {
  try {
    const { errorMessage, forms } = yield* call(Api.loadKizeoForms, { poolId });
    // Turns a refusal into the same failure as a thrown error.
    if (errorMessage) throw new Error(errorMessage);
    yield* put(kizeoFormsLoaded(forms));
    yield* loadConfigurationsSaga(
      poolId,
      forms.map(({ kizeo }) => kizeo.formId),
    );
  } catch (error) {
    // Also reached when a configuration call throws; the forms already loaded then stay in the
    // list.
    yield* put(kizeoFormsLoadingFailure(error));
  }
}

function* kizeoFormSagas() {
  yield* takeLatest(loadKizeoForms, function* ({ payload: { poolId } }) {
    // Forked rather than called, so that a stop is noticed during the load. Cancelling a load that
    // has finished does nothing.
    const load = yield* fork(loadSaga, poolId);
    yield* take(stopLoadingKizeoForms);
    yield* cancel(load);
  });
}

export function* formSagas() {
  yield* fork(kizeoFormSagas);
  yield* takeEvery(subscribeToForms, followFormsSaga);
  yield* takeEvery(disconnectKizeoForms, disconnectSaga);
}
