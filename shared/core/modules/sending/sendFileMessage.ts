/*
 * Prepares picked files and recordings and hands them to the queue from which messages leave.
 * Picked files pass through a channel that a single loop empties, so a picture that takes long to
 * reduce holds back those behind it, while a recording goes to the queue from its own handler.
 * Errors are caught for each message, which keeps one bad file from ending the loop. A picked
 * picture is deleted only after the queue entry with its reduced copy has been stored.
 */
import type { PayloadAction } from '@reduxjs/toolkit';
import { buffers, channel } from 'redux-saga';
import { call, put, select, spawn, take, takeEvery } from 'typed-redux-saga';
import type { ImageSize } from '../../domain/attachment';
import { fileAllocator } from '../../files/fileAllocator';
import { imageHelper } from '../../files/imageHelper';
import type { ModernFile, ModernImage } from '../../files/modernFile';
import { i18n } from '../../localisation';
import { trackEvent } from '../../runtime/analytics';
import { getBasename, getFilename } from '../../runtime/helpers';
import { showError } from '../alert/actions';
import { checkFileSize } from '../message/utils';
import { waitUntilStored } from '../offlineMessage/storedQueue';
import type { OfflineMessageContent } from '../offlineMessage/types';
import { selectCurrentUserId } from '../user/selectors';
import { sendAudioMessage, sendFileMessage } from './actions';
import { describeError } from './describeError';
import { getSenderId, oncePerMessage, queueMessage } from './queueMessage';

type FileMessage = ReturnType<typeof sendFileMessage>['payload'];
type SentFile = PayloadAction<FileMessage & { senderId: string }>;

/** On a full device there is no room for a smaller copy: then the picture leaves as it is. */
async function reduceImage(image: ModernImage): Promise<ModernImage> {
  // If either the resizing or the reading of the new size fails, the very object that came in is
  // returned. queueFileMessage relies on that: it tells by identity whether there is a copy to
  // clean up.
  try {
    const path = await imageHelper.resize(image.path, image.quality ?? 'standard');
    return { ...image, path, size: await fileAllocator.size(path) };
  } catch (error) {
    console.error('Cannot make a picture smaller', error);
    return image;
  }
}

/**
 * A picture whose size can't be read counts as 0 by 0, so that it is sent all the same.
 */
const measureImage = (path: string): Promise<ImageSize> =>
  imageHelper.size(path).catch(() => ({ width: 0, height: 0 }));

/**
 * Never rejects: a file that stays behind is logged, and the sending goes on.
 */
const discardFile = (path: string): Promise<void> =>
  fileAllocator.delete(path).catch((error) => console.error('Cannot delete a file that is no longer needed', error));

/** Its copy is in the queue. Until the device has stored that, the picked file may be all there is of the picture. */
function* discardPickedImage(path: string, optimisticId: string) {
  yield* call(waitUntilStored, optimisticId);
  yield* call(discardFile, path);
}

async function createContent(file: ModernFile, message: FileMessage): Promise<OfflineMessageContent> {
  const { coords, caption, directoryId } = message;
  const { contentType: type } = file;
  const content = { file, caption, coords, directoryId };
  return type === 'image' ? { type, ...content, size: await measureImage(file.path) } : { type, ...content };
}

function* queueFileMessage(payload: SentFile['payload']) {
  const { file: picked, optimisticId } = payload;
  const prepared = picked.contentType === 'image' ? yield* call(reduceImage, picked) : picked;
  const file = { ...prepared, filename: prepared.filename || getFilename(prepared.path) };

  // Checked after the reduction, so a picture that was too large when picked passes if its copy is
  // small enough.
  const { isBelowMaxSize, message } = checkFileSize(file);
  // A directory takes larger files than a conversation.
  if (!isBelowMaxSize && !payload.directoryId) {
    // Nothing else refers to the copy once the sending is given up. The picked file stays with its
    // author.
    if (prepared !== picked) yield* call(discardFile, file.path);
    yield* put(showError({ title: i18n.t('fileServiceFileTooBigTitle'), message }));
    throw new Error(message);
  }

  yield* queueMessage(payload, yield* call(createContent, file, payload));
  // Spawned, as waiting here for the storage would hold up the next file in the channel. Without a
  // copy, picked.path is the file that the queue itself needs, so it must not be deleted.
  if (prepared !== picked) yield* spawn(discardPickedImage, picked.path, optimisticId);
}

function* sendFileMessageSaga({ payload }: SentFile) {
  try {
    yield* queueFileMessage(payload);
  } catch (error) {
    console.error('sendFileMessageSaga ::', error);
    trackEvent({ eventName: 'Send Message Client Error', ...describeError(error, payload) });
  }
}

/** One file after the other, so that they are queued in the order in which they were sent, each in its sender's name. */
function* watchSendFileRequests() {
  const sent = channel<SentFile>(buffers.expanding());
  yield* takeEvery(sendFileMessage, function* ({ type, payload }) {
    // Read when the file is sent and not when its turn comes, since somebody else may have signed
    // in by then.
    const senderId = yield* select(selectCurrentUserId);
    if (senderId) yield* put(sent, { type, payload: { ...payload, senderId } });
    else console.error('Nobody is signed in who could send a file');
  });
  const handle = oncePerMessage(sendFileMessageSaga);
  for (;;) yield* call(handle, yield* take(sent));
}

function* sendAudioMessageSaga({ payload }: ReturnType<typeof sendAudioMessage>) {
  const { path } = payload;
  try {
    const senderId = yield* getSenderId();
    // Of one that is gone the queue will tell.
    const size = yield* call(() => fileAllocator.size(path).catch(() => undefined));
    const file = { contentType: 'audio', filename: getBasename(path), path, size } as const;
    yield* queueMessage({ ...payload, senderId }, { type: 'audio', file });
  } catch (error) {
    console.error('error sending file message', error);
  }
}

export function* sendFileMessageSagas() {
  yield* takeEvery(sendAudioMessage, oncePerMessage(sendAudioMessageSaga));
  // Has to come last: its loop never returns.
  yield* watchSendFileRequests();
}
