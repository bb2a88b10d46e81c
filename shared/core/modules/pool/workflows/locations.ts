import { call, delay, put, race, select, take } from 'typed-redux-saga';
import { Firestore } from '../../../backend/documents';
import type { Pool } from '../../../domain/pool';
import { isAtLeastPoolStandard } from '../../../domain/roles';
import type { CurrentUser } from '../../../domain/user';
import { UserActions, UserStateActions } from '../../user/actions';
import { selectCurrentUserIsSuperadmin, selectCurrentUserPools } from '../../user/selectors';
import { PoolActions, startOnPool, updateLocations } from '../actions';
import { selectCurrentPoolLocation, selectPoolState, selectPools } from '../selectors';
import { type PoolLocation, PoolRoleType } from '../types';

const MAXIMUM_REPEATS = 3;
const REPEAT_PAUSE_MS = 1000;

/** Of all runs together, so that none reads what another one is already reading. */
const poolIdsUnderWay = new Set<string>();

/** A membership may be there a moment before its pool. */
async function readPools(poolIds: readonly string[]): Promise<Pool[]> {
  let pools = await Firestore.getPools(poolIds);
  for (let repeats = 0; repeats < MAXIMUM_REPEATS && pools.length < poolIds.length; repeats += 1) {
    await wait(REPEAT_PAUSE_MS);
    pools = await Firestore.getPools(poolIds);
  }
  return pools;
}
