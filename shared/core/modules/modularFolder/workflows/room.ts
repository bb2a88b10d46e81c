import { buffers, type EventChannel, eventChannel } from 'redux-saga';
import { put } from 'typed-redux-saga';
import { Firestore } from '../../../backend/documents';
import { takeCountedDeep, takeFirstAndDebounce } from '../../../runtime/sagaHelpers';
import { ModularFolderActions, ModularFolderStateActions } from '../actions';
import { ModularFolderVisibilityType } from '../types';
import { createReceiver, type ModularFolderDocument } from './receive';

const QUIET_MS = 300;

type RoomSnapshot = { modularFolders: readonly ModularFolderDocument[]; source: 'cache' | 'network' };

function* followRoomSaga(
  register: (channel: EventChannel<RoomSnapshot>) => void,
  { payload: { roomId } }: ReturnType<typeof ModularFolderActions.subscribeForRoom>,
) {
  const channel = eventChannel<RoomSnapshot>(
    (deliver) => Firestore.subscribeToRoomModularFolders(roomId, deliver),
    buffers.sliding(1),
  );
  register(channel);
  const receiveSaga = yield* createReceiver({ type: ModularFolderVisibilityType.Room, roomId });
  yield* takeFirstAndDebounce(channel, QUIET_MS, function* ({ modularFolders, source }: RoomSnapshot) {
    // What the device has kept may be nothing just because nobody has asked yet.
    if (modularFolders.length === 0 && source === 'network')
      yield* put(ModularFolderStateActions.emptyRoom({ roomId }));
    yield* receiveSaga(modularFolders);
    yield* put(ModularFolderStateActions.updateRoomLoadStatus({ roomId, status: source }));
  });
}

/** Keeps the records of a room live while somebody looks at them. */
export function* subscribeToRoomModularFoldersSaga() {
  yield* takeCountedDeep(
    ModularFolderActions.subscribeForRoom,
    ModularFolderActions.unsubscribeForRoom,
    followRoomSaga,
    function* (channel, { payload: { roomId } }) {
      channel?.close();
      yield* put(ModularFolderStateActions.updateRoomLoadStatus({ roomId, status: 'none' }));
    },
    ({ payload }) => payload.roomId,
  );
}
