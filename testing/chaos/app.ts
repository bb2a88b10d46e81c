import { files } from 'platform/files';
import { identity } from 'platform/identity';
import type { InputPartition, UserMessage } from 'shared/core/domain/message';
import type { RoomNotificationFilter } from 'shared/core/domain/room';
import { i18n } from 'shared/core/localisation';
import { selectAlert } from 'shared/core/modules/alert';
import { selectDraft } from 'shared/core/modules/draft';
import { DRAFT_STORAGE_KEY } from 'shared/core/modules/draft/state';
import { actions, MessageHelper } from 'shared/core/modules/message';
import { selectOfflineMessageByOptimisticId, waitForRestoredQueue } from 'shared/core/modules/offlineMessage';
import { waitUntilStored } from 'shared/core/modules/offlineMessage/storedQueue';
import { RoomActions, removeMessageRequest, selectRoomMembersAndReadStatus } from 'shared/core/modules/room';
import { RoomCardUtils, selectRoomCard } from 'shared/core/modules/roomCard';
import {
  deleteOptimisticMessage,
  sendAudioMessage,
  sendFileMessage,
  sendTextMessage,
} from 'shared/core/modules/sending';
import { queueMessage } from 'shared/core/modules/sending/queueMessage';
import { selectAuthState, selectCurrentUserId, UserActions } from 'shared/core/modules/user';
import { waitForRestored } from 'shared/core/runtime/persistence';
import { runSagaAsPromise } from 'shared/core/runtime/runSagaAsPromise';
import { waitFor } from 'shared/core/runtime/sagaHelpers';
import { getStore } from 'shared/core/runtime/store';
import { injectSharedRedux, type RootState } from 'shared/core/start';
import { findReaders } from 'src/screens/conversation/message/footer/receiptText';
import { type Reader, shown, showRoom, showScreen } from './conversation';

/** The app as it starts on a phone, in the hands of somebody who has one conversation on screen. */

injectSharedRedux();
const { dispatch, getState, subscribe } = getStore<RootState>();
showScreen();

/** What comes of it is told in the conversation. */
const isAboutFolder = ({ title }: { title?: string }) => title === i18n.t('attachInDirectoryAlert.error');
const isAboutWords = ({ title }: { title?: string }) =>
  title === i18n.t('internalError') || title === i18n.t('removedReplyMessage');
/** `onError` is called whenever the user is told that something failed that they may have to do again. */
export function watch(reader: Reader & { onError(isAboutWords: boolean): void }): void {
  shown.reader = reader;
  let alert = selectAlert(getState());
  subscribe(() => {
    const former = alert;
    alert = selectAlert(getState());
    if (alert !== former && alert.type === 'error' && !isAboutFolder(alert)) reader.onError(isAboutWords(alert));
  });
}

export const getUserId = () => selectCurrentUserId(getState());
/** Until the app knows who is signed in. */
export const untilStarted = () => runSagaAsPromise(waitFor, (state: RootState) => selectAuthState(state) !== 'loading');
export async function signIn(customToken: string): Promise<void> {
  await identity.signInWithCustomToken(customToken);
  await runSagaAsPromise(waitFor, selectCurrentUserId);
}
/** A window without a screen has dialogs that can't be opened. */
Object.assign(HTMLDialogElement.prototype, { showModal() {}, close() {} });
/** Taps one of the two buttons of a question. Nothing when none is asked. */
export function answer(isYes: boolean): boolean {
  const buttons = document.querySelectorAll<HTMLButtonElement>('dialog button');
  buttons[isYes ? 0 : 1]?.click();
  return buttons.length > 0;
}
export const signOut = () => void dispatch(UserActions.disconnectUserCommand());

/** As when the phone is locked, or another app comes to the front. */
export function putAway(isAway: boolean): void {
  Object.defineProperty(document, 'visibilityState', { configurable: true, value: isAway ? 'hidden' : 'visible' });
  document.dispatchEvent(new Event('visibilitychange'));
  shown.messageList?.showView();
}
export const isLit = () => document.visibilityState === 'visible';

export const openRoom = showRoom;
export const getRoomId = () => shown.roomId;
const getRoom = () => ({ roomId: shown.roomId ?? '' });

/** From then on the message outlives the app. */
const untilSafe = (optimisticId: string): Promise<void> =>
  runSagaAsPromise(function* () {
    yield* waitFor(selectOfflineMessageByOptimisticId(optimisticId));
    yield* waitUntilStored(optimisticId);
  });
export function write(optimisticId: string, text: readonly InputPartition[], answerTo?: string): Promise<void> {
  shown.messageList?.leave();
  dispatch(sendTextMessage({ ...getRoom(), optimisticId, text, answerTo }));
  return untilSafe(optimisticId);
}
/** Every file says its own name. */
async function makeFile(name: string, extension: string) {
  const filename = `${name}.${extension}`;
  const path = files.documentsDirectory + encodeURIComponent(filename);
  await files.writeText(path, name);
  return { filename, path };
}
export async function sendFile(optimisticId: string): Promise<void> {
  const room = getRoom();
  const file = { contentType: 'document', ...(await makeFile(optimisticId, 'txt')) } as const;
  shown.messageList?.leave();
  dispatch(sendFileMessage({ ...room, optimisticId, file }));
  return untilSafe(optimisticId);
}
/** A window without a screen reads no pictures. They leave as they are, as from a phone without room for a copy. */
Object.defineProperty(Image.prototype, 'src', {
  set(this: HTMLImageElement) {
    this.dispatchEvent(new Event('error'));
  },
});
export async function sendPhoto(optimisticId: string): Promise<void> {
  const room = getRoom();
  const file = { contentType: 'image', quality: 'standard', ...(await makeFile(optimisticId, 'jpg')) } as const;
  const caption: InputPartition[] = [{ type: 'text', content: optimisticId }];
  shown.messageList?.leave();
  dispatch(sendFileMessage({ ...room, optimisticId, file, caption }));
  return untilSafe(optimisticId);
}
/** As somebody has spoken it. */
export async function speak(optimisticId: string): Promise<void> {
  const room = getRoom();
  const { path } = await makeFile(optimisticId.replace(' ', '-'), 'm4a');
  shown.messageList?.leave();
  dispatch(sendAudioMessage({ ...room, optimisticId, path }));
  return untilSafe(optimisticId);
}
export async function forward(optimisticId: string, initialMessage: UserMessage, roomId: string): Promise<void> {
  if (roomId === shown.roomId) shown.messageList?.leave();
  const content = { type: 'forwarded', initialRoomId: initialMessage.roomId, initialMessage } as const;
  await runSagaAsPromise(queueMessage, { roomId, optimisticId }, { ...content, preserveCaptions: true });
  return untilSafe(optimisticId);
}
/** Puts a document into one of the room's folders. */
export async function fileDocument(directoryId: string, name: string): Promise<void> {
  const room = getRoom();
  const file = { contentType: 'document', ...(await makeFile(name, 'txt')) } as const;
  dispatch(actions.fillDirectoryWithFile({ ...room, directoryId, files: [file], loaderId: name, source: 'file' }));
}
/** Resolves once the back end has the words, or the author has heard that it refuses them. */
export async function edit({ id, type: messageType }: UserMessage, text: readonly InputPartition[]): Promise<void> {
  const userId = getUserId() ?? '';
  dispatch(actions.MessageActions.editMessageTextRequest({ ...getRoom(), messageId: id, text, messageType }));
  const isSettled = ({ memory }: RootState) => memory.shared.unsentCorrections?.[userId]?.[id]?.text !== text;
  await runSagaAsPromise(waitFor, isSettled);
}
/** With the emoji that the user has put on the message already, takes it away. */
export function react(messageId: string, emoji: string): void {
  dispatch(actions.reactToMessage({ ...getRoom(), messageId, emoji }));
}
export function remove({ id, sendingStatus }: UserMessage): void {
  if (sendingStatus === 'persisted') dispatch(removeMessageRequest({ messageId: id }));
  else dispatch(deleteOptimisticMessage({ ...getRoom(), optimisticId: id }));
}

/** The one before may still be on screen for a moment. */
function getField() {
  const { composer, roomId } = shown;
  return composer?.roomId === roomId && composer?.userId === getUserId() ? composer?.field : undefined;
}
/** What is half-written in the field, if there is one. */
export const getTyped = () => getField()?.getText();
/** The field comes a moment before what is kept for it, which isn't to be taken for an empty one. */
export function isDraftShown(): boolean {
  const typed = getTyped();
  const draft = selectDraft(getUserId(), shown.roomId ?? '')(getState());
  return typed === undefined || typed === draft.map((part) => ('content' in part ? part.content : '')).join('');
}
export const type = (text: string) => getField()?.ingestText(text);
export function sendTyped(optimisticId: string): Promise<void> {
  const content = getTyped() ?? '';
  getField()?.clear();
  return write(optimisticId, [{ type: 'text', content }]);
}

export const mute = (notificationFilter: RoomNotificationFilter) =>
  void dispatch(RoomActions.changeNotificationFilter({ ...getRoom(), notificationFilter }));
export const pin = (isPinned: boolean) => void dispatch(RoomActions[isPinned ? 'pin' : 'unpin'](getRoom()));
export const archive = (isArchived: boolean) => void dispatch(RoomActions.changeArchived({ ...getRoom(), isArchived }));
export const changeEmoji = (emoji: string) => void dispatch(RoomActions.changeRoomEmoji({ ...getRoom(), emoji }));
/** What home says about the room. */
export function getCard(roomId: string) {
  const card = selectRoomCard(roomId)(getState());
  if (!RoomCardUtils.isMemberCard(card)) return undefined;
  const { archived, emoji, notificationSource, pinned, unread } = card;
  return { archived, emoji, notificationSource, pinned, unread };
}

/** Towards the first message, or back when it's less than nothing. */
export function drag(rowCount: number): void {
  const { messageList } = shown;
  for (const info of messageList?.drag(rowCount) ?? []) messageList?.onScroll(info);
}
export function showNewest(): void {
  shown.messageList?.leave();
  void shown.messageList?.showNewest();
}
const isUserMessage = (row: Parameters<typeof MessageHelper.isUserMessage>[0] | { type: 'log' }): row is UserMessage =>
  row.type !== 'log' && MessageHelper.isUserMessage(row);
/** Those that are in view, newest first. */
export const getMessages = () => (shown.messageList?.getView() ?? []).filter(isUserMessage);
/** All that can be reached without loading more, newest first. */
export const getLoadedMessages = () => (shown.messageList?.getRows().messagesToDisplay ?? []).filter(isUserMessage);
/** Down to the newest message, and from there towards the first. */
export function readAll(): void {
  const rows = shown.messageList?.getRows();
  if (!rows?.lastChunkIsInView) showNewest();
  else if (!rows.firstChunkIsInView) drag(rows.messagesToDisplay.length);
}
/** Who has read the user's message, as far as the app says. */
export const getReaders = (message: UserMessage) =>
  findReaders(selectRoomMembersAndReadStatus(message.roomId)(getState()), message, getUserId()).map(
    ({ userId }) => userId,
  );

/** Until what people had written here is back: it takes a moment, though less than anybody needs to begin anew. */
export const untilRestored = () =>
  runSagaAsPromise(function* () {
    yield* waitForRestoredQueue();
    yield* waitForRestored(DRAFT_STORAGE_KEY);
  });
/** What everybody who uses this phone has sent, with the files that are only being prepared. */
export function getUnsent(): { senderId?: string; optimisticId: string }[] {
  const { offlineMessage, upload } = getState();
  const prepared = upload.prepared.map(({ senderId, message }) => ({ senderId, optimisticId: message.optimisticId }));
  return [...offlineMessage.queue, ...prepared];
}
