/*
 * Looks up a pool by name or by id and makes it the current one. Both ways share enterPool, and a
 * pool that isn't found gives an alert while the current pool stays. Only the way by id goes on to
 * the ManagePool screen.
 */
import { alerts } from 'platform/alerts';
import { call, put } from 'typed-redux-saga';
import { Firestore } from '../../../backend/documents';
import type { Pool } from '../../../domain/pool';
import { i18n } from '../../../localisation';
import { navigationService } from '../../../runtime/navigationService';
import { PoolActions, type setPoolById, type setPoolByName } from '../actions';
import { PoolRoleType } from '../types';

const showFailure = (title: string) => alerts.show({ title, buttons: [{ text: i18n.t('ok') }] });

function* enterPool(pool: Pool) {
  // Comes before the switch, so that what reacts to the new location, such as the language, finds
  // the pool in the store.
  yield* put(PoolActions.receivePools({ pools: [pool] }));
  yield* put(PoolActions.switchPool({ roleType: PoolRoleType.AT_LEAST_STANDARD, poolId: pool.id }));
}

export function* setPoolByNameSaga({ payload: { poolName } }: ReturnType<typeof setPoolByName>) {
  const pool = yield* call(Firestore.getPoolByName, poolName);
  if (pool) yield* enterPool(pool);
  else showFailure(`cannot find pool with name ${poolName}`);
}

export function* setPoolByIdSaga({ payload: { poolId } }: ReturnType<typeof setPoolById>) {
  const pool = yield* call(Firestore.getPool, poolId);
  if (pool) {
    yield* enterPool(pool);
    navigationService.navigate('ManagePool');
  } else {
    showFailure(`cannot find pool with id ${poolId}`);
  }
}
