import { buffers, type EventChannel, eventChannel } from 'redux-saga';
import { call, delay, put, select, spawn } from 'typed-redux-saga';
import { Firestore } from '../../../backend/documents';
import { offlineReduxBundle } from '../../../offline/offlineReduxBundle';
import { toChunks } from '../../../runtime/helpers';
import { takeCountedDeep, takeFirstAndDebounce } from '../../../runtime/sagaHelpers';
import { ModularFolderActions, ModularFolderStateActions } from '../actions';
import { OfflineModularFolderSelectors, OfflineModularFolderStateActions } from '../offlineBundle';
import { selectModularFolderRoomLoadStatus } from '../selectors';
import { type ModularFolderSlice, ModularFolderVisibilityType } from '../types';
import { createReceiver, type ModularFolderDocument } from './receive';

const QUIET_MS = 300;

/** The longest that a record may be on its way after the call that made it was answered. */
const LONGEST_LAG_MS = 5000;

type RoomSnapshot = { modularFolders: readonly ModularFolderDocument[]; source: 'cache' | 'network' };

/** Records of the room that were made here, which the back end has named but not delivered. */
const selectUndelivered =
  (roomId: string) =>
  (state: ModularFolderSlice): string[] => {
    const { created } = OfflineModularFolderSelectors.selectDetails(state);
    const serverIds = Object.values(offlineReduxBundle.selectIdCorrespondance(state));
    return serverIds.filter((id) => created[id]?.roomId === roomId);
  };

/** What a colleague has deleted before it was ever received here would stay on the screen for days. */
function* forgetDeletedSaga(roomId: string) {
  const undelivered = yield* select(selectUndelivered(roomId));
  if (undelivered.length === 0) return;
  yield* delay(LONGEST_LAG_MS);
  if ((yield* select(selectModularFolderRoomLoadStatus(roomId))) !== 'network') return;
  const still = new Set(yield* select(selectUndelivered(roomId)));
  const ids = undelivered.filter((id) => still.has(id));
  try {
    // A slow network may only be late with them.
    for (const some of toChunks(ids)) {
      const found = new Set((yield* call(Firestore.fetchNewestModularFolders, roomId, some)).map(({ id }) => id));
      const missing = some.filter((id) => !found.has(id));
      if (missing.length > 0) yield* put(OfflineModularFolderStateActions.confirmMissing({ ids: missing }));
    }
  } catch (error) {
    console.error('Cannot tell which records are missing', error);
  }
}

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
    const isEmpty = modularFolders.length === 0;
    if (isEmpty && source === 'network') yield* put(ModularFolderStateActions.emptyRoom({ roomId }));
    // What the device has kept may be nothing just because nobody has asked yet: that's no list of the room's records.
    if (!isEmpty || source === 'network') yield* receiveSaga(modularFolders);
    yield* put(ModularFolderStateActions.updateRoomLoadStatus({ roomId, status: source }));
    if (source === 'network') yield* spawn(forgetDeletedSaga, roomId);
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
