/*
 * Keeps the directories of followed rooms up to date and carries out what the user does to them.
 * Lists from the database go into the state through `setForRoom`, and that same action is what the
 * sagas for adding, removing and renaming read as news about their change. These three show the
 * change through `requestChange`, whereas moving waits for the next list. Downloads and the
 * default tree leave the directory state alone and report by alerts.
 */
import type { UnknownAction } from '@reduxjs/toolkit';
import { storage } from 'platform/storage';
import { call, fork, put, select, spawn, takeEvery } from 'typed-redux-saga';
import { Api } from '../../backend/api';
import { Firestore } from '../../backend/documents';
import { HttpError } from '../../backend/errors';
import { untilAnswered } from '../../backend/untilAnswered';
import { type Directory, ROOT_DIRECTORY_ID } from '../../domain/directory';
import { directoryUtils } from '../../files/directoryUtils';
import { i18n } from '../../localisation';
import { BatchActions } from '../../runtime/batching';
import { takeCountedDeep } from '../../runtime/sagaHelpers';
import { showError, showInfo, showSuccess } from '../alert/actions';
import { requestChange } from '../apiCalls/requestChange';
import { follow } from '../user/follow';
import { DirectoryActions, DirectoryStateActions } from './actions';
import {
  selectAreDirectoriesLoaded,
  selectChildDirectoryCount,
  selectChildFileCount,
  selectDirectory,
} from './selectors';

const toNoneKey = (roomId: string) => `noDirectories:${roomId}`;

/** Without network, the database can't tell a room that has none from one that this device has never looked into. */
function* recallNoneSaga(roomId: string) {
  // A failed read is logged and gives undefined, which counts as no note.
  const hadNone = yield* call(() => storage.getItem(toNoneKey(roomId)).catch(console.warn));
  // The check has to come after the read: the real list may have arrived in the meantime, and the
  // empty one put below would wipe it out.
  if (!hadNone || (yield* select(selectAreDirectoriesLoaded(roomId)))) return;
  yield* put(DirectoryStateActions.setForRoom({ roomId, directories: [] }));
}

function* receiveSaga(roomId: string, directories: Directory[]) {
  yield* put(DirectoryStateActions.setForRoom({ roomId, directories }));
  const key = toNoneKey(roomId);
  // The note exists for rooms whose latest list was empty, so it's removed as soon as a directory
  // arrives. If storage fails, that is logged and the list in the state still stands.
  yield* call(() =>
    (directories.length > 0 ? storage.removeItem(key) : storage.setItem(key, true)).catch(console.warn),
  );
}

function* followRoomsSaga() {
  yield* takeCountedDeep(
    DirectoryActions.subscribe,
    DirectoryActions.unsubscribe,
    function* (_, { payload: { roomId } }) {
      // Forked so that a slow storage doesn't delay the subscription. The fork is attached, so
      // it's cancelled together with this workflow.
      yield* fork(recallNoneSaga, roomId);
      yield* follow<Directory[]>(
        (deliver) => Firestore.subscribeToRoomDirectories(roomId, deliver),
        (directories) => call(receiveSaga, roomId, directories),
      );
    },
    // The subscription ends with the workflow that follows it.
    () => {},
    ({ payload }) => payload.roomId,
  );
}

/** A directory as the back end has it, if it does, whenever all those of the room have just come. */
const fromRoom = (roomId: string, isMeant: (directory: Directory) => boolean) => (action: UnknownAction) =>
  DirectoryStateActions.setForRoom.match(action) && action.payload.roomId === roomId
    ? { value: action.payload.directories.find(isMeant) }
    : undefined;

/** What adding and removing have in common: the change is whether the directory is there. */
const describePresence = ({ id, roomId, parentId }: Directory) => ({
  key: `directory ${roomId} ${parentId} ${id}`,
  show: (directory?: Directory) =>
    directory ? DirectoryStateActions.add({ directory }) : DirectoryStateActions.delete({ directoryId: id }),
  // Compares presence alone. The optimistic directory has its name as its id and the real one has
  // another, yet both mean that the directory is there.
  isSame: (one?: Directory, other?: Directory) => !one === !other,
});

/** Shows at once, and is known by its name until the room's directories come with the real one. */
function* addSaga({ payload: { name, roomId, parentId }, meta }: ReturnType<typeof DirectoryActions.add>) {
  // Places it after its siblings: with two of them at 0 and 1, the count gives index 2.
  const index = yield* select(selectChildDirectoryCount(roomId, parentId));
  // The root is no directory in the state, so there is nothing to look up. Directly below it the
  // depth becomes 0 + 1 = 1, and below a parent of depth 1 it becomes 2.
  const parent = parentId === ROOT_DIRECTORY_ID ? undefined : yield* select(selectDirectory(parentId));
  const directory: Directory = {
    id: name,
    roomId,
    parentId,
    name,
    index,
    files: [],
    depth: (parent?.depth ?? 0) + 1,
    deepestChildDepth: 0,
    optimistic: true,
  };
  // The request and the search in the room's list must use the same form of the name. ' plans ' is
  // sent as 'plans' and would not be found again untrimmed.
  const storedName = name.trim();
  const readAdded = fromRoom(roomId, (each) => each.parentId === parentId && each.name === storedName);
  let added: Directory | undefined;
  const outcome = yield* requestChange<Directory | undefined>({
    ...describePresence(directory),
    value: directory,
    before: undefined,
    // Asked twice, the back end still has one of this name.
    request: () => Api.addDirectory({ name: storedName, roomId, parentId }),
    // Undefined says that the action is no news about this room. An object whose value is
    // undefined says that the room's list came without the directory, so the two must not be
    // merged.
    readNews(action) {
      const news = readAdded(action);
      // Once it's there, others may give it another name.
      added ??= news?.value;
      return news && { value: added };
    },
    tellFailure(error) {
      const isTooDeep = HttpError.isHttpErrorWithCode(error, 'DirectoryTreeDepthMustNotExceedLimit');
      const title = i18n.t(isTooDeep ? 'directory.errorDepthExceeded' : 'directory.cannotAdd');
      // The failure carries the meta of the request, so whoever asked can match it, and it goes
      // out in one batch with the alert.
      return BatchActions({ actions: [DirectoryActions.addFailure(error, meta), showError({ title })] });
    },
  });
  // On failure, `tellFailure` supplies the answer to the request, so a success must not follow it.
  if (outcome !== 'failed') yield* put(DirectoryActions.addSuccess(meta));
}

function* removeSaga({ payload }: ReturnType<typeof DirectoryActions.remove>) {
  const { roomId, directoryId } = payload;
  const directory = yield* select(selectDirectory(directoryId));
  // Without the directory there is neither a room position for the key nor anything to show again
  // if the request fails.
  if (!directory) return;
  yield* requestChange<Directory | undefined>({
    ...describePresence(directory),
    value: undefined,
    before: directory,
    request: () => Api.removeDirectory(payload),
    readNews: fromRoom(roomId, ({ id }) => id === directoryId),
    tellFailure: () => showError({ title: i18n.t('directory.cannotRemove') }),
  });
}

function* renameSaga({
  payload: { roomId, directoryId, newDirectoryName },
}: ReturnType<typeof DirectoryActions.rename>) {
  const directory = yield* select(selectDirectory(directoryId));
  if (!directory) return;
  const newName = newDirectoryName.trim();
  const readDirectory = fromRoom(roomId, ({ id }) => id === directoryId);
  yield* requestChange<string>({
    key: `directory name ${directoryId}`,
    value: newName,
    before: directory.name,
    request: () => Api.renameDirectory({ roomId, directoryId, newDirectoryName: newName }),
    readNews(action) {
      // A list without the directory is no news here, unlike in adding and removing: it has no
      // name that could confirm or contradict the new one.
      const received = readDirectory(action)?.value;
      return received && { value: received.name };
    },
    show: (name) => DirectoryStateActions.rename({ directoryId, newName: name }),
    tellFailure: () => showError({ title: i18n.t('directory.cannotRename') }),
  });
}

/** Its new place comes back with the room's directories. */
function* moveSaga({ payload }: ReturnType<typeof DirectoryActions.move>) {
  const { roomId, directoryId, newParentDirectoryId: newParentId, afterSiblingDirectoryId: afterSiblingId } = payload;
  try {
    // Nothing was changed in the state beforehand, so a failure needs an alert but nothing to take
    // back.
    yield* call(() => untilAnswered(() => Api.moveDirectory({ roomId, directoryId, newParentId, afterSiblingId })));
  } catch (error) {
    console.error('Cannot move a directory', error);
    yield* put(showError({ title: i18n.t('directory.cannotMove') }));
  }
}

function* downloadSaga({
  payload: { roomId, directoryId },
  meta,
}: ReturnType<typeof DirectoryActions.downloadDirectory>) {
  // The count is 0 for an unknown directory as well as for an empty one. Hence the second look
  // below: one that the state doesn't have is still requested from the back end.
  const isEmpty = (yield* select(selectChildFileCount(directoryId))) === 0;
  if (isEmpty && (yield* select(selectDirectory(directoryId)))) {
    yield* put(showInfo({ title: i18n.t('directory.directoryEmpty') }));
    // An empty directory ends as a success with a hint, so whoever waits for the download gets an
    // answer.
    yield* put(DirectoryActions.downloadDirectorySelectionSuccess(meta));
    return;
  }
  try {
    const archive = yield* call(Api.downloadDirectory, { roomId, directoryId });
    // The pair of object and method name makes redux-saga call the method with `directoryUtils` as
    // its `this`.
    yield* call([directoryUtils, 'downloadDirectory'], archive);
  } catch (error) {
    console.error('Cannot download a directory', error);
    const isTooMuch = HttpError.isHttpErrorWithCode(error, 'TooLarge');
    // Other errors get the title alone.
    const message = isTooMuch ? i18n.t('couldNotDownloadAtOnce') : undefined;
    yield* put(showError({ title: i18n.t('directory.couldNotDownloadDirectory'), message }));
    yield* put(DirectoryActions.downloadDirectorySelectionFailure(error, meta));
    // Without this return, the success below would follow the failure for the same request.
    return;
  }
  yield* put(DirectoryActions.downloadDirectorySelectionSuccess(meta));
}

function* setDefaultTreeSaga({ payload }: ReturnType<typeof DirectoryActions.setDefaultTreeForPool>) {
  try {
    yield* call(() => untilAnswered(() => Api.setDefaultDirectoryTree(payload)));
  } catch (error) {
    console.error('Cannot save the directories that new rooms begin with', error);
    yield* put(showError({ title: i18n.t('directory.errorSaving') }));
    // Leaves before the message of success, which stands outside the try block.
    return;
  }
  yield* put(showSuccess({ title: i18n.t('directory.successfullySaved') }));
}

export function* directorySagas() {
  // Spawned, so it's detached: an error in following rooms doesn't end the watchers below, as one
  // in an attached fork would.
  yield* spawn(followRoomsSaga);
  // `takeEvery` starts a new task per action, so several additions, or other changes, can be under
  // way at once.
  yield* takeEvery(DirectoryActions.add, addSaga);
  yield* takeEvery(DirectoryActions.remove, removeSaga);
  yield* takeEvery(DirectoryActions.rename, renameSaga);
  yield* takeEvery(DirectoryActions.move, moveSaga);
  yield* takeEvery(DirectoryActions.downloadDirectory, downloadSaga);
  yield* takeEvery(DirectoryActions.setDefaultTreeForPool, setDefaultTreeSaga);
}
