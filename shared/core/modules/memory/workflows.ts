/*
 * Turns what the device remembered from an earlier run into actions once it has been restored. Two
 * of the sagas here wait for their own stored part, read it once and dispatch at most one action;
 * three more come from `repeatUntold`.
 */
import { put, select, spawn } from 'typed-redux-saga';
import { waitForRestored } from '../../runtime/persistence';
import { waitFor } from '../../runtime/sagaHelpers';
import { startOnPool } from '../pool/actions';
import { UserStateActions } from '../user/actions';
import { selectAuthState } from '../user/selectors';
import type { UserSlice } from '../user/types';
import { claimChangesSaga, forgetToldSaga, repeatUntoldSaga } from './repeatUntold';
import { selectMemoryBlockedUserIds, selectNativeMemoryState } from './selectors';

function* startOnRememberedPoolSaga() {
  // Both waits come before the reads: a pool id read too early may still be missing, and 'loading'
  // would count as not signed in, with no second try.
  yield* waitForRestored('memory');
  yield* waitFor((state: UserSlice) => selectAuthState(state) !== 'loading');
  const authState = yield* select(selectAuthState);
  const { startPoolId } = yield* select(selectNativeMemoryState);
  if (authState === 'signedIn' && startPoolId) yield* put(startOnPool({ poolId: startPoolId }));
}

function* blockRememberedUsersSaga() {
  yield* waitForRestored('sharedMemory');
  const userIds = Object.keys(yield* select(selectMemoryBlockedUserIds));
  if (userIds.length > 0) yield* put(UserStateActions.addBlockedUsers({ userIds }));
}

/**
 * `spawn` detaches each saga, so one that throws ends neither its siblings nor the parent.
 */
export function* memorySagas() {
  yield* spawn(startOnRememberedPoolSaga);
  yield* spawn(blockRememberedUsersSaga);
  yield* spawn(claimChangesSaga);
  yield* spawn(forgetToldSaga);
  yield* spawn(repeatUntoldSaga);
}
