import { put, takeEvery } from 'typed-redux-saga';
import { FirestorePoolMemberPreview } from '../../backend/documents';
import type { PoolMember } from '../../domain/pool';
import { takeCountedDeep } from '../../runtime/sagaHelpers';
import { UserActions } from '../user/actions';
import { follow } from '../user/follow';
import { PoolMemberActions } from './actions';
import { OfflinePoolMemberStateActions } from './offlineBundle';

export function* poolMemberSagas() {
  /** By pool id. The feature forgets whom it doesn't receive again, so the members of all followed pools go together. */
  const followed = new Map<string, readonly PoolMember[]>();

  function* receivePoolMembersSaga(poolId: string, members: readonly PoolMember[]) {
    followed.set(poolId, members);
    const received = [...followed.values()].flat().map((member) => [member.id, member]);
    yield* put(OfflinePoolMemberStateActions.receive(Object.fromEntries(received)));
  }

  yield* takeEvery(UserActions.userDisconnectedFromFirebase, () => followed.clear());
  yield* takeCountedDeep(
    PoolMemberActions.subscribe,
    PoolMemberActions.unsubscribe,
    (_, { payload: { poolId } }) =>
      follow<PoolMember[]>(
        (deliver) => FirestorePoolMemberPreview.poolmembers(poolId, deliver),
        (members) => receivePoolMembersSaga(poolId, members),
      ),
    // The subscription ends with the workflow that follows it.
    (_, { payload }) => followed.delete(payload.poolId),
    ({ payload }) => payload.poolId,
  );
}
