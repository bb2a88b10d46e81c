import { Firestore } from '../../../backend/documents';
import { takeCountedDeep } from '../../../runtime/sagaHelpers';
import { toChunks } from '../../messageData/fetchAnsweredMessages';
import { ModularFolderActions } from '../actions';

/** What is followed, the device keeps. The store has no use for a record before somebody opens it. */
const ignore = () => {};

export function* keepModularFoldersAtHandSaga() {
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
