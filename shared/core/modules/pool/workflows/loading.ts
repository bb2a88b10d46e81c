import { all, call, delay, put, race, select, take } from 'typed-redux-saga';
import { Firestore } from '../../../backend/documents';
import type { Pool } from '../../../domain/pool';
import { wait } from '../../../runtime/sagaHelpers';
import { UserActions } from '../../user/actions';
import { PoolActions } from '../actions';
import { selectPools } from '../selectors';

const MAXIMUM_REPEATS = 3;
const REPEAT_PAUSE_MS = 1000;
const FIRST_LONG_PAUSE_MS = 5000;
const LONGEST_PAUSE_MS = 5 * 60_000;

/** Of all runs together, so that none reads what another one is about to bring. */
const poolIdsUnderWay = new Set<string>();

/** A membership may arrive a moment before its pool can be read. */
async function readPools(poolIds: readonly string[]): Promise<Pool[]> {
  let pools = await Firestore.getPools(poolIds);
  for (let repeats = 0; repeats < MAXIMUM_REPEATS && pools.length < poolIds.length; repeats += 1) {
    await wait(REPEAT_PAUSE_MS);
    pools = await Firestore.getPools(poolIds);
  }
  return pools;
}

/** At a start, the first screen waits for the pool. What the device knows of it doesn't need the back end. */
function* showKeptPools(poolIds: readonly string[]) {
  try {
    const pools = yield* call(() => Firestore.getPools(poolIds, 'cache'));
    if (pools.length > 0) yield* put(PoolActions.receivePools({ pools }));
  } catch (error) {
    console.error('Cannot read the kept pools', error);
  }
}

/** What can't be read yet, as in a tunnel, is asked for ever more seldom, and comes in the end. */
function* bringPools(poolIds: readonly string[]) {
  let missingIds = poolIds;
  for (let pause = FIRST_LONG_PAUSE_MS; ; pause = Math.min(2 * pause, LONGEST_PAUSE_MS)) {
    try {
      const pools = yield* call(readPools, missingIds);
      yield* put(PoolActions.receivePools({ pools }));
      missingIds = missingIds.filter((poolId) => !pools.some(({ id }) => id === poolId));
    } catch (error) {
      console.error('currentUserPoolsReceivedSaga', error);
    }
    if (missingIds.length === 0) return;
    yield* delay(pause);
  }
}

/** Reads those that the store doesn't hold yet. */
export function* loadPools(poolIds: readonly string[]) {
  const known = yield* select(selectPools);
  const missingIds = poolIds.filter((poolId) => !known[poolId] && !poolIdsUnderWay.has(poolId));
  if (missingIds.length === 0) return;
  for (const poolId of missingIds) poolIdsUnderWay.add(poolId);
  try {
    // What the next user finds in the store must not come from this one.
    yield* race([
      all([call(showKeptPools, missingIds), call(bringPools, missingIds)]),
      take(UserActions.userDisconnectedFromFirebase),
    ]);
  } finally {
    for (const poolId of missingIds) poolIdsUnderWay.delete(poolId);
  }
}
