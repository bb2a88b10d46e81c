/*
 * Keeps the stored room filters in line with the user's pools and role, the schema and the pool's
 * users. One saga reconciles them whenever the pool, the schema or the signed-in user arrives; the
 * other widens the visibility for superadmins. Both wait until the filters are restored, and write
 * through actions instead of touching the state. They start on some of the same actions, so the
 * order of their writes matters.
 */
import { shallowEqual } from 'react-redux';
import { call, put, select, spawn, takeLatest } from 'typed-redux-saga';
import { ZSchemaUtils } from '../../domain/schema';
import { waitForRestored } from '../../runtime/persistence';
import { waitFor, waitForSetStatePropagation } from '../../runtime/sagaHelpers';
import { PoolStateActions } from '../pool/actions';
import { selectCurrentPoolLocation } from '../pool/selectors';
import { OfflineSchemaStateActions } from '../schema/offlineBundle';
import { selectRoomSchema, selectRoomSchemaLabelsColumn, selectRoomSchemaStatusColumn } from '../schema/selectors';
import { waitForCurrentUserPools } from '../user';
import { UserStateActions } from '../user/actions';
import {
  selectCurrentUserAtLeastAdminOrSuperadmin,
  selectCurrentUserIsSuperadmin,
  selectCurrentUserPools,
} from '../user/selectors';
import type { UserSlice } from '../user/types';
import { FilterStateActions } from './actions';
import { selectFilterState } from './selectors';
import { FILTERS_KEY } from './state';
import { type RoomFilters, Visibility } from './types';

/**
 * Lowers a visibility to what the role allows. "superadmin" stays for a superadmin, becomes "all"
 * for an administrator of the pool and "member" for anybody else.
 */
function* findAllowedVisibility(poolId: string, { visibility }: RoomFilters) {
  if (visibility === Visibility.MEMBER) return visibility;
  if (visibility === Visibility.SUPERADMIN && (yield* select(selectCurrentUserIsSuperadmin))) return visibility;
  const isAdministrator = yield* select(selectCurrentUserAtLeastAdminOrSuperadmin(poolId));
  return isAdministrator ? Visibility.ALL : Visibility.MEMBER;
}

/** In the order in which the column offers them. */
function* findExistingLabels(poolId: string, { labelIds }: RoomFilters) {
  // Without a labels column no label is left.
  const column = yield* select(selectRoomSchemaLabelsColumn(poolId));
  const existing = column ? ZSchemaUtils.orderOptions(column).map(([id]) => id) : [];
  const found = existing.filter((id) => labelIds.includes(id));
  // Handing back the array that is already stored lets the reducer see no change. A new one with
  // the same ids would count as a change.
  return shallowEqual(found, labelIds) ? labelIds : found;
}

function* findExistingStatus(poolId: string, { statusId }: RoomFilters) {
  const column = yield* select(selectRoomSchemaStatusColumn(poolId));
  // Options are keyed by id, so a status whose option or whole column has gone is dropped.
  return statusId && column && statusId in column.options ? statusId : undefined;
}

/** Takes out of the stored filters what the pool, its schema or the user's role no longer have. */
function* reconciliateFilters() {
  yield* waitForRestored(FILTERS_KEY);
  yield* waitForCurrentUserPools();
  const currentPoolId = (yield* select(selectCurrentPoolLocation))?.poolId;
  // Without the schema every status and label would look as if it were gone. When it arrives, its
  // action starts this again.
  if (!currentPoolId || !(yield* select(selectRoomSchema(currentPoolId)))) return;
  // Until they have arrived nobody seems to be in the pool, and each start would forget the responsible.
  const users = yield* waitFor(({ user }: UserSlice) => user.poolUsers[currentPoolId]);

  const memberships = (yield* select(selectCurrentUserPools)) ?? {};
  const isSuperadmin = yield* select(selectCurrentUserIsSuperadmin);
  for (const [poolId, filters] of Object.entries(yield* select(selectFilterState))) {
    // Superadmins may have filters for pools that they are not members of, so those stay.
    if (!(poolId in memberships) && !isSuperadmin) {
      yield* put(FilterStateActions.resetFilters({ poolId }));
    } else if (poolId === currentPoolId) {
      // Other pools of the user are left as they are: only the current one is known to have its
      // schema and users here.
      const { responsibleId } = filters;
      // A value that no longer exists is passed as undefined and not left out, because the reducer
      // assigns it over the stored one and so clears it.
      yield* put(
        FilterStateActions.setRoomReconciliatedFilters({
          poolId,
          visibility: yield* findAllowedVisibility(poolId, filters),
          statusId: yield* findExistingStatus(poolId, filters),
          labelIds: yield* findExistingLabels(poolId, filters),
          responsibleId: responsibleId && responsibleId in users ? responsibleId : undefined,
        }),
      );
    }
  }
}

function* reconciliateFiltersSaga() {
  const triggers = [
    PoolStateActions.setPoolLocation,
    OfflineSchemaStateActions.set,
    UserStateActions.loggedUserReceived,
  ];
  // A newer action cancels a run that still waits, for instance for the users of a pool that has
  // been left meanwhile.
  yield* takeLatest(triggers, reconciliateFilters);
}

/** Superadmins come to look into rooms that they are not in. */
function* setFiltersForSupportSaga() {
  yield* takeLatest([PoolStateActions.setPoolLocation, UserStateActions.loggedUserReceived], function* () {
    yield* waitForRestored(FILTERS_KEY);
    // Or the reconciliation, which has begun with the same action, could write the visibility before over it.
    yield* call(waitForSetStatePropagation);
    // Read after the waits, so that the pool is the one that is current now.
    const location = yield* select(selectCurrentPoolLocation);
    if (!location || !(yield* select(selectCurrentUserIsSuperadmin))) return;
    const { poolId } = location;
    yield* put(FilterStateActions.setRoomFilterVisibility({ poolId, visibility: Visibility.ALL }));
  });
}

/**
 * Spawned sagas are detached: an error that ends one of them doesn't stop the other.
 */
export function* filterSagas() {
  yield* spawn(reconciliateFiltersSaga);
  yield* spawn(setFiltersForSupportSaga);
}
