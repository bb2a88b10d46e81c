import { spawn } from 'typed-redux-saga';
import { appSagas } from '../modules/app/workflows';
import { dummySaga } from '../modules/dummy';
import { memorySagas } from '../modules/memory';
import { networkSaga } from '../modules/network';
import { offlineBundleSagas } from '../offline';

/** One root for each feature. Detached: what ends one leaves the others running. */
const featureRoots = [appSagas, memorySagas, networkSaga, dummySaga, offlineBundleSagas];

export function* commonSagas() {
  for (const root of featureRoots) yield* spawn(root);
}

export function* platformSagas() {
  yield* spawn(commonSagas);
}
