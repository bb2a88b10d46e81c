import { call, put, select, takeEvery } from 'typed-redux-saga';
import { Api } from '../../../../backend/api';
import { HttpError } from '../../../../backend/errors';
import { toFiledMessageId } from '../../../../backend/raw/texts';
import { untilAnswered } from '../../../../backend/untilAnswered';
import { FileUploadHelper, type UploadedFile } from '../../../../files/fileUploadHelper';
import { type ModernFile, ModernFileHelper } from '../../../../files/modernFile';
import { i18n } from '../../../../localisation';
import type { Once } from '../../../../offline/types';
import { BatchActions } from '../../../../runtime/batching';
import { uuid } from '../../../../runtime/device';
import { getExtension } from '../../../../runtime/helpers';
import { waitFor } from '../../../../runtime/sagaHelpers';
import { getStore } from '../../../../runtime/store';
import { showInfo, showSuccess } from '../../../alert/actions';
import { setLoader } from '../../../loader/actions';
import { LoaderStatus } from '../../../loader/types';
import { sendFileMessage } from '../../../sending/actions';
import { requireSender } from '../../../sending/delivery';
import { describeUnfiled } from '../../../sending/describeUnfiled';
import { UploadStateActions } from '../../../upload/actions';
import { claimUploads, toFileMessage, untilPreparedIsStored } from '../../../upload/preparation';
import type { FileMessage } from '../../../upload/types';
import { selectCurrentUserId } from '../../../user/selectors';
import type { UserSlice } from '../../../user/types';
import { fillDirectoryWithFile } from '../../actions';
import { trackFiling } from './directories';

const convertFilesToAttachments = (uploaded: readonly UploadedFile[]) =>
  uploaded.map(({ file, storagePath }) => ({
    filename: file.filename,
    storagePath,
    ...(ModernFileHelper.isMedia(file) && { text: file.caption, coords: file.coordinates }),
  }));

type Filling = {
  senderId?: string;
  roomId: string;
  directoryId: string;
  files: readonly ModernFile[];
  /** Takes note of the ids under which the files are about to become messages. */
  keepNames: (ids: readonly string[]) => Promise<void>;
};

/** Nobody wants to file twenty photos once more because the network was gone for a moment. */
const repeatUploads: Once = (step, run) => (step === 'confirmation' ? run() : untilAnswered(run));

const uploadFiles = ({ senderId, roomId, directoryId, files, keepNames }: Filling) =>
  FileUploadHelper.uploadThreeSteps(files, {
    once: repeatUploads,
    createUploadPaths: () =>
      untilAnswered(() => Api.createFolderUploadPaths({ roomId, filenames: files.map(({ filename }) => filename) })),
    async onceUploaded(uploaded) {
      await keepNames(uploaded.map(({ storagePath }) => toFiledMessageId(storagePath)));
      requireSender({ senderId });
      const attachments = convertFilesToAttachments(uploaded);
      return untilAnswered(() => Api.addDirectoryFiles({ roomId, directoryId, files: attachments }));
    },
  });

/**
 * Nobody takes a photo twice. What doesn't get into the directory at once, for want of a network or because the app was
 * closed, waits among the messages of the conversation and goes there from them. What the directory refuses stays in the
 * conversation, and can be filed from there.
 */
function* fillWithFilesSaga({ payload }: ReturnType<typeof fillDirectoryWithFile>) {
  const { loaderId, roomId, directoryId, files, source } = payload;
  const extension = getExtension(files[0]?.filename ?? '');
  yield* trackFiling({ roomId, directoryId, count: files.length, from: source, extension });
  const senderId = yield* select(selectCurrentUserId);
  const { dispatch } = getStore();
  let messages: readonly FileMessage[] = [];
  const prepare = (ids: readonly string[] = []) => {
    const known = messages.map(({ optimisticId }) => UploadStateActions.forget(optimisticId));
    messages = files.map((file, index) => ({
      ...toFileMessage({ roomId, optimisticId: ids[index] ?? uuid() }, file),
      directoryId,
    }));
    claimUploads(messages);
    const prepared = senderId ? messages.map((message) => ({ senderId, message })) : [];
    dispatch(BatchActions({ actions: [UploadStateActions.prepare(prepared), ...known] }));
  };
  // Once the back end may have them, they keep its names, also after a restart: those that it has don't come twice.
  const keepNames = (ids: readonly string[]) => {
    prepare(ids);
    return untilPreparedIsStored(messages.map(({ optimisticId }) => optimisticId));
  };
  prepare();
  try {
    yield* call(uploadFiles, { senderId, roomId, directoryId, files, keepNames });
  } catch (error) {
    console.error('Cannot put files into a directory', error);
    yield* put(setLoader({ id: loaderId, status: LoaderStatus.FAILURE, error }));
    // Whoever has signed in since didn't take them. They leave once their owner is back.
    yield* waitFor((state: UserSlice) => selectCurrentUserId(state) === senderId);
    // Together they fail for a single one, which the device may have lost. The others get there one by one.
    for (const message of messages) yield* put(sendFileMessage(message));
    const isRefused = error instanceof HttpError && !HttpError.isWorthRepeating(error);
    yield* put(isRefused ? describeUnfiled() : showInfo({ title: i18n.t('attachInDirectoryAlert.waiting') }));
    return;
  }
  for (const { optimisticId } of messages) yield* put(UploadStateActions.forget(optimisticId));
  yield* put(setLoader({ id: loaderId, status: LoaderStatus.SUCCESS }));
  yield* put(showSuccess({ title: i18n.t('fillDirectorySuccess', { count: files.length }) }));
}

export function* fillDirectoryFromFileDropSaga() {
  yield* takeEvery(fillDirectoryWithFile, fillWithFilesSaga);
}
