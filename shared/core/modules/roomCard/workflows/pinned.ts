import { put } from 'typed-redux-saga';
import type { RawRoomCard } from '../../../backend/raw';
import { BatchActions } from '../../../runtime/batching';
import { takeCountedDeep } from '../../../runtime/sagaHelpers';
import { follow } from '../../user/follow';
import { RoomCardActions, RoomCardStateActions } from '../actions';
import { firestoreSubscribeToPinnedRoomCards } from '../queries';
import { toRoomCards } from './loading';

export function* subscribeToPinnedRoomCardsSaga() {
  yield* takeCountedDeep(
    RoomCardActions.subscribeToPinned,
    RoomCardActions.unsubscribeFromPinned,
    function* (_, { payload: { poolId, userId } }) {
      yield* put(RoomCardStateActions.resetPinnedState({ poolId }));
      yield* follow<readonly RawRoomCard[]>(
        (deliver) => firestoreSubscribeToPinnedRoomCards(poolId, userId, deliver),
        function* (documents) {
          const roomCards = yield* toRoomCards(poolId, documents);
          yield* put(
            BatchActions({
              actions: [
                RoomCardStateActions.setPinnedRoomCards({ poolId, roomCards }),
                RoomCardStateActions.setArePinnedRoomCardsLoading({ is: false }),
              ],
            }),
          );
        },
      );
    },
    // The subscription ends with the workflow that follows it.
    () => {},
    ({ payload: { poolId, userId } }) => `${userId}@${poolId}`,
  );
}
