/*
 * Connects the filing actions to the sagas that carry them out. Each takeEvery forks its listener
 * and returns at once, so all of them listen side by side, and a second request doesn't cancel or
 * await the first.
 */
import { takeEvery } from 'typed-redux-saga';
import {
  attachInDirectoryFromSelection,
  attachToFolderFromSelection,
  createFolderFromSelection,
  removeMessagesFromDirectory,
  unflagMessage,
} from '../../actions';
import { attachInDirectorySaga, fillDirectoryFromMessageDropSaga, takeOutOfDirectorySaga } from './directories';
import { fillDirectoryFromFileDropSaga } from './files';
import { attachToRecordSaga, createRecordSaga, detachFromRecordsSaga } from './records';

/** Puts messages and files in order: into records, and into the room's directories. */
export function* attachMessageSagas() {
  yield* takeEvery(createFolderFromSelection, createRecordSaga);
  yield* takeEvery(attachToFolderFromSelection, attachToRecordSaga);
  yield* takeEvery(attachInDirectoryFromSelection, attachInDirectorySaga);
  yield* takeEvery(unflagMessage, detachFromRecordsSaga);
  yield* takeEvery(removeMessagesFromDirectory, takeOutOfDirectorySaga);
  // The two drop sagas register their own listeners and return, so neither holds up what follows.
  yield* fillDirectoryFromMessageDropSaga();
  yield* fillDirectoryFromFileDropSaga();
}
