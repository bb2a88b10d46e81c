/*
 * Starts the workflows of the user domain and holds the small ones itself. Acknowledgements change
 * the store first and tell the back end afterwards. The one for conversations also leaves a flag
 * in memory until the back end has been told, and the onboarding follower reads that flag to try
 * again. Most roots are spawned, so an error that ends one leaves its siblings running.
 */
import { call, put, spawn, takeEvery } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import { untilReached } from '../../../backend/untilReached';
import type { UserOnboardingState } from '../../../domain/user';
import { takeLeadingDeep, waitFor } from '../../../runtime/sagaHelpers';
import { MemoryStateActions } from '../../memory/actions';
import { PoolStateActions } from '../../pool/actions';
import { UserActions, UserStateActions } from '../actions';
import { selectCurrentUserPools } from '../selectors';
import type { UserSlice } from '../types';
import { authSagas } from './authentication';
import { loadOneUserSaga, loadPoolUsersSaga } from './poolUsers';

/** Waits until the signed-in user belongs to a pool. */
export function* waitForCurrentUserPools() {
  // Pools that are not loaded yet count as none, so the wait goes on for a missing record as for
  // an empty one.
  yield* waitFor((state: UserSlice) => Object.keys(selectCurrentUserPools(state) ?? {}).length > 0);
}

function* blockUserSaga() {
  yield* takeEvery(UserActions.blockUser, function* ({ payload: { userId } }) {
    yield* put(UserStateActions.addBlockedUsers({ userIds: [userId] }));
    yield* put(MemoryStateActions.addBlockedUser({ userId }));
  });
}

type Acknowledgement = 'acknowledgeConversationOnboarding' | 'acknowledgePoolOnboarding';

/**
 * A failure becomes false and is not thrown, since an error in a forked handler would end its
 * takeEvery as well. The store keeps the acknowledged state either way.
 */
function* acknowledgeSaga(name: Acknowledgement, seen: Partial<UserOnboardingState>) {
  yield* put(UserStateActions.updateCurrentUserOnboardingState(seen));
  try {
    yield* call(untilReached, Api[name]);
  } catch (error) {
    console.error(`error calling ${name}`, error);
    return false;
  }
  return true;
}

function* acknowledgeConversationOnboardingSaga() {
  yield* takeEvery(UserActions.acknowledgeConversationOnboarding, function* () {
    // The app may end before there is a network.
    yield* put(MemoryStateActions.setTourUntold(true));
    const seen = { shouldShowConversationOnboardingButton: false };
    const isTold = yield* acknowledgeSaga('acknowledgeConversationOnboarding', seen);
    if (isTold) yield* put(MemoryStateActions.setTourUntold(false));
  });
}

function* acknowledgePoolOnboardingSaga() {
  yield* takeEvery(UserActions.acknowledgePoolOnboarding, () =>
    acknowledgeSaga('acknowledgePoolOnboarding', { shouldShowPoolOnboarding: false }),
  );
}

function* homeEmptyStateSaga() {
  yield* takeEvery(UserActions.workspaceCreated, function* () {
    yield* put(UserStateActions.setMayShowHomeEmptyState(true));
  });
  yield* takeEvery(UserActions.acknowledgeHomeEmptyState, function* () {
    yield* put(UserStateActions.setMayShowHomeEmptyState(false));
  });
}

function* loadUserSaga() {
  yield* takeLeadingDeep(UserActions.loadUser, ({ payload }) => payload, loadOneUserSaga);
}

export function* userSagas() {
  for (const root of [
    authSagas,
    blockUserSaga,
    acknowledgeConversationOnboardingSaga,
    acknowledgePoolOnboardingSaga,
    homeEmptyStateSaga,
    loadUserSaga,
  ]) {
    yield* spawn(root);
  }
  // The runs don't pile up: loadPoolUsersSaga names this same action as an end, so a new location
  // ends the following of the pool before.
  yield* takeEvery(PoolStateActions.setPoolLocation, loadPoolUsersSaga);
}
