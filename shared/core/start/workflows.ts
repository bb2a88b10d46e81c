import { spawn } from 'typed-redux-saga';
import { dummySaga } from '../modules/dummy';
import { featureFlagSagas } from '../modules/featureFlag';
import { memorySagas } from '../modules/memory';
import { datadogSagas } from '../modules/monitoring';
import { networkSaga } from '../modules/network';
import { notificationsSaga } from '../modules/notifications';
import { permissionRequestStrategySagas } from '../modules/permissionRequestStrategy';
import { poolSagas } from '../modules/pool';
import { poolMemberSagas } from '../modules/poolMember';
import { intercomSaga } from '../modules/supportChat';
import { userSagas } from '../modules/user';
import { userContactInfoSaga } from '../modules/userContactInfos';
import { offlineBundleSagas } from '../offline/offlineReduxBundle';
import { appSagas } from './app';

/** One root for each feature. Detached: what ends one leaves the others running. */
const featureRoots = [
  appSagas,
  userSagas,
  poolMemberSagas,
  poolSagas,
  memorySagas,
  featureFlagSagas,
  notificationsSaga,
  userContactInfoSaga,
  datadogSagas,
  networkSaga,
  intercomSaga,
  dummySaga,
  permissionRequestStrategySagas,
  offlineBundleSagas,
];

export function* commonSagas() {
  for (const root of featureRoots) yield* spawn(root);
}

export function* platformSagas() {
  yield* spawn(commonSagas);
}
