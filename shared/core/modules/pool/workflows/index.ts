/*
 * Ties the pool actions to the sagas that answer them. takeEvery doesn't block, so poolSagas sets
 * up its watchers in one go, and an action that comes again starts another run beside the earlier
 * one. Some actions reach two watchers: a connected user starts both the memberships and the
 * unread pools, and a new location updates both analytics and language.
 */
import { put, takeEvery } from 'typed-redux-saga';
import { UserActions } from '../../user/actions';
import {
  PoolActions,
  PoolStateActions,
  setPoolById,
  setPoolByName,
  startOnPool,
  subscribeToPool,
  updateLocations,
  uploadLogo,
} from '../actions';
import { changePoolAnalyticsSaga, updatePoolLanguageSaga } from './context';
import { createPoolFromPoolSaga } from './creation';
import { onLocationUpdatedSaga, watchCurrentUserPools } from './locations';
import { uploadLogoSaga } from './logo';
import { setPoolByIdSaga, setPoolByNameSaga } from './lookup';
import { subscribeToPoolSaga, switchPoolSaga } from './switching';
import { subscribeToUserUnreadPoolsSaga } from './unreadPools';

function* receivePoolsSaga({ payload: { pools } }: ReturnType<typeof PoolActions.receivePools>) {
  // setPools also wakes updatePoolLanguageSaga, so a language changed in the current pool's
  // document takes effect without a switch.
  yield* put(PoolStateActions.setPools(pools));
}

export function* poolSagas() {
  yield* takeEvery(UserActions.userConnectedToFirebase, watchCurrentUserPools);
  yield* takeEvery(PoolStateActions.setPoolLocation, changePoolAnalyticsSaga);
  yield* takeEvery([PoolStateActions.setPoolLocation, PoolStateActions.setPools], updatePoolLanguageSaga);
  yield* takeEvery(PoolActions.receivePools, receivePoolsSaga);
  yield* takeEvery(setPoolByName, setPoolByNameSaga);
  yield* takeEvery(setPoolById, setPoolByIdSaga);
  yield* takeEvery(subscribeToPool, subscribeToPoolSaga);
  yield* takeEvery([updateLocations, startOnPool], onLocationUpdatedSaga);
  yield* takeEvery(uploadLogo, uploadLogoSaga);
  yield* takeEvery(UserActions.userConnectedToFirebase, subscribeToUserUnreadPoolsSaga);
  yield* takeEvery(PoolActions.switchPool, switchPoolSaga);
  yield* takeEvery(PoolActions.createPoolFromPool, createPoolFromPoolSaga);
}
