import { call, fork, put, race, take } from 'typed-redux-saga';
import { Firestore } from '../../../backend/documents';
import { PoolStateActions } from '../../pool/actions';
import { UserActions, UserStateActions } from '../actions';
import { followUntil } from '../follow';
import type { Users } from '../types';

/** Names are there at once, while the back end is asked for all of them. */
function* showKeptUsersSaga(poolId: string) {
  const { users } = yield* race({
    users: call(Firestore.getKeptPoolUsers, poolId),
    signOut: take(UserActions.userDisconnectedFromFirebase),
  });
  if (users) yield* put(UserStateActions.addUnknownUsers(users));
}

/** Follows the users of one pool, the current one. */
export function* loadPoolUsersSaga({ payload: { poolId } }: ReturnType<typeof PoolStateActions.setPoolLocation>) {
  yield* put(UserStateActions.setLoadingPoolUsers({ poolId, isLoading: true }));
  yield* fork(showKeptUsersSaga, poolId);
  yield* followUntil<{ users: Users; isWhole: boolean }>(
    [PoolStateActions.setPoolLocation, UserActions.userDisconnectedFromFirebase],
    (deliver) => Firestore.subscribeToUserPoolInfo(poolId, (users, isWhole) => deliver({ users, isWhole })),
    function* ({ users, isWhole }) {
      yield* put(UserStateActions.poolUsersUpdated({ poolId, users }));
      if (isWhole) yield* put(UserStateActions.setLoadingPoolUsers({ poolId, isLoading: false }));
    },
  );
}

/** For users whom no pool lists any more, such as the author of an old message. */
export function* loadOneUserSaga({ payload: userId }: ReturnType<typeof UserActions.loadUser>) {
  // Without network the answer may take until then.
  const { users } = yield* race({
    users: call(Firestore.getUnknownUsers, [userId]),
    signOut: take(UserActions.userDisconnectedFromFirebase),
  });
  if (!users) return;
  yield* put(UserStateActions.addUnknownUsers(users));
  yield* put(UserStateActions.strangerAnswered({ userId }));
}
