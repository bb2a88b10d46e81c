import { tabs } from 'platform/tabs';
import { call, put, select, takeEvery } from 'typed-redux-saga';
import { fileAllocator } from '../../files/fileAllocator';
import { type ModernFile, ModernFileHelper } from '../../files/modernFile';
import { takeEndedTabs } from '../../runtime/endedTabs';
import { decodeEntry, readEntry } from '../../runtime/persistedEntry';
import { waitForRestored } from '../../runtime/persistence';
import { wait, waitFor } from '../../runtime/sagaHelpers';
import { checkFileSize } from '../message/utils';
import { addOfflineMessage } from '../offlineMessage/actions';
import { readStoredQueue, waitForRestoredQueue, waitUntilStored } from '../offlineMessage/storedQueue';
import { type NewMessage, sendFileMessage } from '../sending/actions';
import { selectCurrentUserId } from '../user/selectors';
import type { UserSlice } from '../user/types';
import { UploadStateActions } from './actions';
import { UPLOAD_STORAGE_KEY } from './state';
import type { FileMessage, PreparedUpload, UploadSlice, UploadState } from './types';

/** For the tab that prepares a file: no other one sends it meanwhile. */
const getClaim = (optimisticId: string) => `upload ${optimisticId}`;

/** Those that this tab prepares. */
const ownIds = new Set<string>();

const selectPrepared = ({ upload }: UploadSlice) => upload.prepared;

/** A full device keeps no file from leaving. */
const LONGEST_WAIT_MS = 3_000;
const CHECK_PAUSE_MS = 10;

async function readStoredUploads(): Promise<UploadState['prepared']> {
  const text = await readEntry(UPLOAD_STORAGE_KEY);
  const { prepared = [] } = text === undefined ? {} : decodeEntry(text);
  return prepared as UploadState['prepared'];
}

/** Resolves once the next start would find files on their way under these ids. */
export async function untilPreparedIsStored(optimisticIds: readonly string[]): Promise<void> {
  for (const end = performance.now() + LONGEST_WAIT_MS; performance.now() < end; await wait(CHECK_PAUSE_MS)) {
    const ids = (await readStoredUploads()).map(({ message }) => message.optimisticId);
    if (optimisticIds.every((id) => ids.includes(id))) return;
  }
}

/** With what the person has noted of a photo or a film. */
export const toFileMessage = (message: NewMessage, file: ModernFile): FileMessage => ({
  ...message,
  file,
  ...(ModernFileHelper.isMedia(file) && { coords: file.coordinates, caption: file.caption }),
});

/** Leaves the files to this tab for as long as they are prepared. */
export function claimUploads(messages: readonly FileMessage[]): void {
  for (const { optimisticId } of messages) {
    ownIds.add(optimisticId);
    tabs.claim(getClaim(optimisticId)).catch(console.error);
  }
}

/** Sends each file as a message. From here on they outlive the app. */
export function* sendFileMessages(messages: readonly FileMessage[]) {
  yield* waitForRestored(UPLOAD_STORAGE_KEY);
  const senderId = yield* select(selectCurrentUserId);
  claimUploads(messages);
  if (senderId) yield* put(UploadStateActions.prepare(messages.map((message) => ({ senderId, message }))));
  for (const message of messages) yield* put(sendFileMessage(message));
}

function* forgetQueued({ payload: { optimisticId } }: ReturnType<typeof addOfflineMessage>) {
  const prepared = yield* select(selectPrepared);
  if (!prepared.some(({ message }) => message.optimisticId === optimisticId)) return;
  yield* waitUntilStored(optimisticId);
  yield* put(UploadStateActions.forget(optimisticId));
}

/** Whether the queue has the message, or had it, or has refused it. */
function* isSettled({ optimisticId, file, directoryId }: FileMessage) {
  const queue = yield* call(readStoredQueue);
  if (queue.some((message) => message.optimisticId === optimisticId)) return true;
  const isLimited = file.contentType !== 'image' && !directoryId;
  if (isLimited && !checkFileSize(file).isBelowMaxSize) return true;
  return !(yield* call([fileAllocator, 'exists'], file.path));
}

/** The back end tells a message that it has already. */
function* resume({ senderId, message }: PreparedUpload) {
  ownIds.add(message.optimisticId);
  if (yield* isSettled(message)) yield* put(UploadStateActions.forget(message.optimisticId));
  else if ((yield* select(selectCurrentUserId)) === senderId) yield* put(sendFileMessage(message));
}

function* takeUpLeft() {
  const userId = yield* select(selectCurrentUserId);
  for (const upload of yield* call(readStoredUploads)) {
    const { optimisticId } = upload.message;
    if (upload.senderId !== userId || ownIds.has(optimisticId)) continue;
    if (!(yield* call(tabs.claim, getClaim(optimisticId)))) continue;
    const prepared = yield* select(selectPrepared);
    const isKnown = prepared.some(({ message }) => message.optimisticId === optimisticId);
    if (!isKnown) yield* put(UploadStateActions.prepare([upload]));
    yield* resume(upload);
  }
}

/** Goes on with what was being prepared when the app was closed. */
function* resumeUploads() {
  yield* waitForRestored(UPLOAD_STORAGE_KEY);
  const interrupted = yield* select(selectPrepared);
  yield* waitForRestoredQueue();
  for (;;) {
    const userId = yield* waitFor(selectCurrentUserId);
    for (const upload of interrupted) {
      if (upload.senderId !== userId || !(yield* call(tabs.claim, getClaim(upload.message.optimisticId)))) continue;
      yield* resume(upload);
    }
    yield* waitFor((state: UserSlice) => selectCurrentUserId(state) !== userId);
  }
}

export function* uploadSagas() {
  yield* takeEvery(addOfflineMessage, forgetQueued);
  yield* takeEvery(UploadStateActions.forget, ({ payload }) => tabs.release(getClaim(payload)));
  yield* takeEndedTabs(takeUpLeft);
  yield* resumeUploads();
}
