import { call, cancel, fork, put, select, take, takeEvery } from 'typed-redux-saga';
import { isAtLeastPoolStandard } from '../../../domain/roles';
import { i18n } from '../../../localisation';
import { waitWhileRestoring } from '../../../runtime/persistence';
import { showInfo } from '../../alert/actions';
import { FILTERS_KEY } from '../../filter/state';
import { UserActions, UserStateActions } from '../../user/actions';
import { selectCurrentUserIsSuperadmin, selectCurrentUserPools } from '../../user/selectors';
import { PoolActions, startOnPool, updateLocations } from '../actions';
import { selectCurrentPoolLocation, selectOnePool, selectPoolLocation, selectPoolState } from '../selectors';
import { isSameLocation, type PoolLocation, PoolRoleType } from '../types';
import { loadPools } from './loading';

/** Else their conversations would give way to those of another workspace, or to a welcome, without a word. */
function* tellLossOfCurrentPool(remaining: readonly PoolLocation[]) {
  const poolId = (yield* select(selectCurrentPoolLocation))?.poolId;
  if (!poolId || remaining.some((location) => location.poolId === poolId)) return;
  const wasMember = (yield* select(selectPoolLocation(poolId))) !== undefined;
  const title = (yield* select(selectOnePool(poolId)))?.name;
  if (wasMember) yield* put(showInfo({ title, message: i18n.t('notMemberAnymore') }));
}

function* updateLocationsSaga() {
  const pools = yield* select(selectCurrentUserPools);
  if (!pools) return;
  // Where they were last, and how they had narrowed its rooms: before that they would see others for a moment.
  yield* call(waitWhileRestoring, 'memory', 'sharedMemory', FILTERS_KEY);
  const locations = Object.entries(pools)
    .sort(([, one], [, other]) => one.joinedAt.getTime() - other.joinedAt.getTime())
    .map(([poolId, { role }]): PoolLocation => {
      const roleType = isAtLeastPoolStandard(role) ? PoolRoleType.AT_LEAST_STANDARD : PoolRoleType.EXTERNAL;
      return { roleType, poolId };
    });
  yield* call(tellLossOfCurrentPool, locations);
  yield* put(updateLocations(locations));
  yield* call(
    loadPools,
    locations.map(({ poolId }) => poolId),
  );
}

/** Builds the locations from the memberships each time the user's document arrives. */
export function* watchCurrentUserPools() {
  const watcher = yield* takeEvery(UserStateActions.loggedUserReceived, updateLocationsSaga);
  yield* take(UserActions.userDisconnectedFromFirebase);
  yield* cancel(watcher);
}

function* moveToLocation(location: PoolLocation | undefined) {
  if (!location) return;
  if (!isSameLocation(location, yield* select(selectCurrentPoolLocation))) yield* put(PoolActions.switchPool(location));
  yield* fork(loadPools, [location.poolId]);
}

/** Chooses where the user is: where they wished to start, else where they are, else in the pool they joined first. */
export function* onLocationUpdatedSaga() {
  const { locations, startPoolId, currentLocation } = yield* select(selectPoolState);
  if (!locations) return;
  const isSuperadmin = yield* select(selectCurrentUserIsSuperadmin);
  const isAuthorised = (wished: PoolLocation) =>
    isSuperadmin || locations.some((location) => isSameLocation(location, wished));
  /** Another role makes it another location, but no other place. */
  const findInPool = (wishedId?: string) => locations.find(({ poolId }) => poolId === wishedId);

  if (startPoolId) {
    const location = findInPool(startPoolId) ?? {
      roleType: PoolRoleType.EXTERNAL,
      poolId: startPoolId,
    };
    yield* moveToLocation(isAuthorised(location) ? location : locations[0]);
    yield* put(startOnPool({}));
  } else if (!currentLocation || !isAuthorised(currentLocation)) {
    yield* moveToLocation(findInPool(currentLocation?.poolId) ?? locations[0]);
  }
}
