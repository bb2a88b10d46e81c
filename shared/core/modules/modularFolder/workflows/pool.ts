/*
 * Follows a pool through two live lists, the records that the user sees through their rooms and
 * those open to the pool. Each list has its own channel and its own receiver, which writes it to
 * the store under its own visibility. Subscriptions are keyed by pool id.
 */
import { buffers, type EventChannel, eventChannel } from 'redux-saga';
import { select } from 'typed-redux-saga';
import { Firestore } from '../../../backend/documents';
import type { RoomVisibility } from '../../../domain/room';
import { takeCountedDeep, takeFirstAndDebounce } from '../../../runtime/sagaHelpers';
import { selectCurrentUserAtLeastAdmin, selectCurrentUserId } from '../../user/selectors';
import { ModularFolderActions } from '../actions';
import { ModularFolderVisibilityType } from '../types';
import { createReceiver, type ModularFolderDocument } from './receive';

const QUIET_MS = 200;

type Documents = readonly ModularFolderDocument[];

/**
 * Each delivery is a whole list, so only the newest needs to wait in the buffer.
 */
const openChannel = (subscribe: (deliver: (documents: Documents) => void) => () => void): EventChannel<Documents> =>
  eventChannel<Documents>(subscribe, buffers.sliding(1));

function* followPoolSaga(
  register: (close: () => void) => void,
  { payload: { poolId } }: ReturnType<typeof ModularFolderActions.subscribeForPool>,
) {
  const userId = yield* select(selectCurrentUserId);
  if (!userId) {
    console.error('Cannot follow the records of a pool', new Error('no currentUserId'));
    return;
  }
  // Asked once, at the start: a user who becomes an administrator later gets the wider list with
  // the next subscription.
  const visibilities: readonly RoomVisibility[] = (yield* select(selectCurrentUserAtLeastAdmin(poolId)))
    ? ['administrator', 'pool']
    : ['pool'];
  const ofUser = openChannel((deliver) => Firestore.subscribeToUserVisibleModularFolders(poolId, userId, deliver));
  const ofPool = openChannel((deliver) =>
    Firestore.subscribeToPoolVisibleModularFolders(poolId, visibilities, deliver),
  );
  // Registered before anything is taken, so that stopping closes both channels. Without a user id
  // nothing is registered, hence the optional call to `close` below.
  register(() => {
    ofUser.close();
    ofPool.close();
  });
  yield* takeFirstAndDebounce(ofUser, QUIET_MS, yield* createReceiver({ type: ModularFolderVisibilityType.User }));
  yield* takeFirstAndDebounce(
    ofPool,
    QUIET_MS,
    yield* createReceiver({ type: ModularFolderVisibilityType.Pool, poolId }),
  );
}

/** Keeps all records of a pool live that the user may see. */
export function* subscribeToPoolModularFoldersSaga() {
  yield* takeCountedDeep(
    ModularFolderActions.subscribeForPool,
    ModularFolderActions.unsubscribeForPool,
    followPoolSaga,
    (close) => close?.(),
    ({ payload }) => payload.poolId,
  );
}
