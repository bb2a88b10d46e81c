/*
 * Starts the long-running sagas of the features. injectSharedRedux passes platformSagas to the
 * store once the reducers are in; that spawns commonSagas, which spawns the entries of
 * featureRoots in their order. Spawning doesn't wait, so both generators end as soon as their
 * children have started, while the children run on. A new feature needs its root in the list to be
 * started here.
 */
import { spawn } from 'typed-redux-saga';
import { directorySagas } from '../modules/directory';
import { draftSagas } from '../modules/draft';
import { dummySaga } from '../modules/dummy';
import { featureFlagSagas } from '../modules/featureFlag';
import { fileBucketSagas } from '../modules/fileBucket';
import { filterSagas } from '../modules/filter';
import { formSagas } from '../modules/form';
import { mapOverlaySagas } from '../modules/mapOverlay';
import { carouselSagas, mediaSagas } from '../modules/media';
import { memorySagas } from '../modules/memory';
import { messageSagas } from '../modules/message';
import { messageDataSagas } from '../modules/messageData';
import { miniMediaSagas } from '../modules/miniMedia';
import { modularFolderSagas } from '../modules/modularFolder';
import { modularFolderHistorySagas } from '../modules/modularFolderHistory';
import { datadogSagas } from '../modules/monitoring';
import { networkSaga } from '../modules/network';
import { notificationsSaga } from '../modules/notifications';
import { offlineMessageSagas } from '../modules/offlineMessage';
import { permissionRequestStrategySagas } from '../modules/permissionRequestStrategy';
import { poolSagas } from '../modules/pool';
import { poolAddonsSaga } from '../modules/poolAddons';
import { poolMemberSagas } from '../modules/poolMember';
import { reportTemplateSagas } from '../modules/reportTemplate';
import { roomSagas } from '../modules/room';
import { roomCardSaga } from '../modules/roomCard';
import { roomSchemaVisibilitySagas } from '../modules/roomSchemaVisibility';
import { schemaSagas } from '../modules/schema';
import { schemaTemplateSaga } from '../modules/schemaTemplate';
import { intercomSaga } from '../modules/supportChat';
import { uploadSagas } from '../modules/upload';
import { userSagas } from '../modules/user';
import { userContactInfoSaga } from '../modules/userContactInfos';
import { userPoolSagas } from '../modules/userPool';
import { offlineBundleSagas } from '../offline/offlineReduxBundle';
import { appSagas } from './app';

/** One root for each feature. Detached: what ends one leaves the others running. */
const featureRoots = [
  appSagas,
  roomSagas,
  userSagas,
  poolMemberSagas,
  reportTemplateSagas,
  poolSagas,
  poolAddonsSaga,
  messageSagas,
  offlineMessageSagas,
  uploadSagas,
  memorySagas,
  mapOverlaySagas,
  schemaSagas,
  modularFolderSagas,
  schemaTemplateSaga,
  filterSagas,
  userPoolSagas,
  roomSchemaVisibilitySagas,
  fileBucketSagas,
  draftSagas,
  directorySagas,
  miniMediaSagas,
  mediaSagas,
  featureFlagSagas,
  messageDataSagas,
  modularFolderHistorySagas,
  notificationsSaga,
  userContactInfoSaga,
  datadogSagas,
  networkSaga,
  intercomSaga,
  dummySaga,
  permissionRequestStrategySagas,
  offlineBundleSagas,
  carouselSagas,
  roomCardSaga,
  formSagas,
];

/**
 * With fork instead of spawn, an uncaught error in roomSagas would cancel its siblings and end
 * this saga too. Spawned, it ends roomSagas alone, and cancelling this saga wouldn't stop the
 * roots either.
 */
export function* commonSagas() {
  // A root runs up to its first blocking effect before the next one is spawned, so earlier entries
  // can already be listening when later ones begin.
  for (const root of featureRoots) yield* spawn(root);
}

/**
 * Holds no workflow of its own, and what happens in the common sagas doesn't come back to it.
 */
export function* platformSagas() {
  yield* spawn(commonSagas);
}
