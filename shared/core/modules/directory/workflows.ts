import { call, put, select, spawn, takeEvery } from 'typed-redux-saga';
import { Api } from '../../backend/api';
import { Firestore } from '../../backend/documents';
import { HttpError } from '../../backend/errors';
import { untilAnswered } from '../../backend/untilAnswered';
import { type Directory, ROOT_DIRECTORY_ID } from '../../domain/directory';
import { directoryUtils } from '../../files/directoryUtils';
import { i18n } from '../../localisation';
import { takeCountedDeep } from '../../runtime/sagaHelpers';
import { showError, showInfo, showSuccess } from '../alert/actions';
import { requestChange } from '../apiCalls/requestChange';
import { follow } from '../user/follow';
import { DirectoryActions, DirectoryStateActions } from './actions';
import { selectChildDirectoryCount, selectChildFileCount, selectDirectory } from './selectors';

function* followRoomsSaga() {
  yield* takeCountedDeep(
    DirectoryActions.subscribe,
    DirectoryActions.unsubscribe,
    function* (_, { payload: { roomId } }) {
      yield* follow<Directory[]>(
        (deliver) => Firestore.subscribeToRoomDirectories(roomId, deliver),
        (directories) => put(DirectoryStateActions.setForRoom({ roomId, directories })),
      );
    },
    // The subscription ends with the workflow that follows it.
    () => {},
    ({ payload }) => payload.roomId,
  );
}

/** Shows at once, and is known by its name until the room's directories come with the real one. */
function* addSaga({ payload: { name, roomId, parentId }, meta }: ReturnType<typeof DirectoryActions.add>) {
  const index = yield* select(selectChildDirectoryCount(roomId, parentId));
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
  yield* put(DirectoryStateActions.add({ directory }));
  try {
    // Asked twice, the back end still has one of this name.
    yield* call(() => untilAnswered(() => Api.addDirectory({ name: name.trim(), roomId, parentId })));
  } catch (error) {
    console.error('Cannot add a directory', error);
    const isTooDeep = HttpError.isHttpErrorWithCode(error, 'DirectoryTreeDepthMustNotExceedLimit');
    yield* put(DirectoryStateActions.delete({ directoryId: name }));
    yield* put(DirectoryActions.addFailure(error, meta));
    yield* put(showError({ title: i18n.t(isTooDeep ? 'directory.errorDepthExceeded' : 'directory.cannotAdd') }));
    return;
  }
  yield* put(DirectoryActions.addSuccess(meta));
}

function* removeSaga({ payload }: ReturnType<typeof DirectoryActions.remove>) {
  const { directoryId } = payload;
  const directory = yield* select(selectDirectory(directoryId));
  if (!directory) return;
  yield* put(DirectoryStateActions.delete({ directoryId }));
  try {
    yield* call(() => untilAnswered(() => Api.removeDirectory(payload)));
  } catch (error) {
    console.error('Cannot remove a directory', error);
    // The room's directories may have come meanwhile, and this one with them.
    if (!(yield* select(selectDirectory(directoryId)))) yield* put(DirectoryStateActions.add({ directory }));
    yield* put(showError({ title: i18n.t('directory.cannotRemove') }));
  }
}

function* renameSaga({
  payload: { roomId, directoryId, newDirectoryName },
}: ReturnType<typeof DirectoryActions.rename>) {
  const directory = yield* select(selectDirectory(directoryId));
  if (!directory) return;
  const newName = newDirectoryName.trim();
  yield* put(DirectoryStateActions.rename({ directoryId, newName }));
  yield* requestChange<string>({
    key: `directory name ${directoryId}`,
    value: newName,
    before: directory.name,
    request: () => Api.renameDirectory({ roomId, directoryId, newDirectoryName: newName }),
    readNews(action) {
      if (!DirectoryStateActions.setForRoom.match(action)) return undefined;
      const received = action.payload.directories.find(({ id }) => id === directoryId);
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
  const isEmpty = (yield* select(selectChildFileCount(directoryId))) === 0;
  if (isEmpty && (yield* select(selectDirectory(directoryId)))) {
    yield* put(showInfo({ title: i18n.t('directory.directoryEmpty') }));
    yield* put(DirectoryActions.downloadDirectorySelectionSuccess(meta));
    return;
  }
  try {
    const archive = yield* call(Api.downloadDirectory, { roomId, directoryId });
    yield* call([directoryUtils, 'downloadDirectory'], archive);
  } catch (error) {
    console.error('Cannot download a directory', error);
    const isTooMuch = HttpError.isHttpErrorWithCode(error, 'TooLarge');
    const message = isTooMuch ? i18n.t('couldNotDownloadAtOnce') : undefined;
    yield* put(showError({ title: i18n.t('directory.couldNotDownloadDirectory'), message }));
    yield* put(DirectoryActions.downloadDirectorySelectionFailure(error, meta));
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
    return;
  }
  yield* put(showSuccess({ title: i18n.t('directory.successfullySaved') }));
}

export function* directorySagas() {
  yield* spawn(followRoomsSaga);
  yield* takeEvery(DirectoryActions.add, addSaga);
  yield* takeEvery(DirectoryActions.remove, removeSaga);
  yield* takeEvery(DirectoryActions.rename, renameSaga);
  yield* takeEvery(DirectoryActions.move, moveSaga);
  yield* takeEvery(DirectoryActions.downloadDirectory, downloadSaga);
  yield* takeEvery(DirectoryActions.setDefaultTreeForPool, setDefaultTreeSaga);
}
