import { takeEvery } from 'typed-redux-saga';
import { findAndFetchUnknownUsers } from '../../message/utils';
import { RoomCardStateActions } from '../actions';

const { setFromSubscription, setPinnedRoomCards, addToLoaded } = RoomCardStateActions;
type Received = ReturnType<typeof setFromSubscription | typeof setPinnedRoomCards | typeof addToLoaded>;

/** Rows name who has written last or made the room, who may have left the pool since. */
export function* fetchUnknownNamesSaga() {
  yield* takeEvery([setFromSubscription, setPinnedRoomCards, addToLoaded], ({ payload }: Received) =>
    findAndFetchUnknownUsers(
      Object.values(payload.roomCards).map(
        ({ lastMessageInfo, roomCreatedBy }) => lastMessageInfo?.senderId ?? roomCreatedBy,
      ),
    ),
  );
}
