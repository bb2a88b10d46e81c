/*
 * Starts the sagas of the room cards, from live lists and loading to pins, membership and names.
 */
import { spawn } from 'typed-redux-saga';
import { subscribeToRoomCardsSaga } from './livePage';
import { loadMoreRoomCardsSaga, updateSearchTextSaga } from './loadMore';
import { onSwitchPoolSaga, roomJoinedSaga, roomLeftSaga, subscribeToRoomMemberCardSaga } from './membership';
import { fetchUnknownNamesSaga } from './names';
import { subscribeToPinnedRoomCardsSaga } from './pinned';

export function* roomCardSaga() {
  for (const root of [
    subscribeToRoomCardsSaga,
    loadMoreRoomCardsSaga,
    updateSearchTextSaga,
    roomJoinedSaga,
    roomLeftSaga,
    onSwitchPoolSaga,
    subscribeToPinnedRoomCardsSaga,
    subscribeToRoomMemberCardSaga,
    fetchUnknownNamesSaga,
  ]) {
    // Spawned sagas are detached: if one fails, the others go on, which forked ones wouldn't.
    yield* spawn(root);
  }
}
