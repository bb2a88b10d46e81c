import { call, put, select, takeEvery } from 'typed-redux-saga';
import { Firestore } from '../../../backend/documents';
import { toChunks } from '../../../runtime/helpers';
import { waitForRestored } from '../../../runtime/persistence';
import { takeCountedDeep } from '../../../runtime/sagaHelpers';
import { ModularFolderActions, ModularFolderStateActions } from '../actions';
import type { ModularFolderSlice } from '../types';

/** What is followed, the device keeps. The store has no use for a record before somebody opens it. */
const ignore = () => {};

/** Earlier versions followed all records of a conversation that somebody read. What they have left is a whole list. */
function* noteKeptListSaga({ payload: { roomId } }: ReturnType<typeof ModularFolderActions.keepAtHand>) {
  yield* waitForRestored('modularFolders');
  if (yield* select(({ modularFolders }: ModularFolderSlice) => modularFolders.keptLists[roomId])) return;
  yield* put(ModularFolderStateActions.noteKeptList({ roomId, kept: 'partial' }));
  const { length } = yield* call(Firestore.getKeptModularFolders, roomId);
  if (length > 0) yield* put(ModularFolderStateActions.noteKeptList({ roomId, kept: 'whole' }));
}

export function* keepModularFoldersAtHandSaga() {
  // First, as it asks what was there before.
  yield* takeEvery(ModularFolderActions.keepAtHand, noteKeptListSaga);
  yield* takeCountedDeep(
    ModularFolderActions.keepAtHand,
    ModularFolderActions.stopKeepingAtHand,
    (register: (stops: (() => void)[]) => void, { payload: { roomId, ids } }) =>
      register(toChunks(ids).map((some) => Firestore.subscribeToNamedModularFolders(roomId, some, ignore))),
    (stops = []) => {
      for (const stop of stops) stop();
    },
    ({ payload: { roomId, ids } }) => [roomId, ...ids].join(),
  );
}
