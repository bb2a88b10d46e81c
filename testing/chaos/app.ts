import { files } from 'platform/files';
import { identity } from 'platform/identity';
import type { InputPartition, UserMessage } from 'shared/core/domain/message';
import { actions, MessageHelper, selectors } from 'shared/core/modules/message';
import { MessageDataActions, MessageDataSelectors } from 'shared/core/modules/messageData';
import {
  buildMessageRows,
  createBidirectional,
  createMessageSource,
  findAnchor,
  MessageLoader,
} from 'shared/core/modules/messageWindow';
import { selectOfflineMessageByOptimisticId, waitForRestoredQueue } from 'shared/core/modules/offlineMessage';
import { waitUntilStored } from 'shared/core/modules/offlineMessage/storedQueue';
import {
  focusRoom,
  removeMessageRequest,
  seeMessage,
  selectRoomUserHistory,
  subscribeToRoom,
  unsubscribeFromRoom,
} from 'shared/core/modules/room';
import {
  deleteOptimisticMessage,
  runSagaAsPromise,
  sendFileMessage,
  sendTextMessage,
} from 'shared/core/modules/sending';
import { selectAuthState, selectCurrentUser, selectCurrentUserId, UserActions } from 'shared/core/modules/user';
import { wait, waitFor } from 'shared/core/runtime/sagaHelpers';
import { getStore } from 'shared/core/runtime/store';
import { injectSharedRedux, type RootState } from 'shared/core/start';

/** The app as it starts on a phone, in the hands of somebody who has one conversation on screen. */

const room = { roomId: 'site' };
const SCREEN_HEIGHT = 800;

injectSharedRedux();
const { dispatch, getState, subscribe } = getStore<RootState>();

/** As the conversation's screen does. */
function openConversation() {
  const { roomId } = room;
  dispatch(focusRoom(room));
  dispatch(MessageDataActions.subscribe(room));
  dispatch(subscribeToRoom(room));

  let isOpen = true;
  let anchorId: string | undefined;
  const list = createBidirectional({
    ...createMessageSource(roomId),
    pageSize: MessageLoader.PAGE_SIZE,
    edgeThreshold: SCREEN_HEIGHT,
    onAnchorChange(id) {
      anchorId = id;
    },
    scrollToDataId: async () => {},
  });
  /** Where the user had stopped reading. Without network the person comes back to it. */
  async function start() {
    for (; isOpen && anchorId === undefined; await wait(100)) {
      const history = selectRoomUserHistory(roomId)(getState());
      if (history) await list.startFromId(history.lastReadMessageId).catch(() => {});
    }
  }
  void start();

  function getRows() {
    const state = getState();
    const linkedList = MessageDataSelectors.selectMessageLinkedList(roomId)(state);
    return buildMessageRows({
      list: linkedList,
      anchor: findAnchor(linkedList, anchorId),
      messages: selectors.selectUnorderedMessages(roomId)(state),
      optimisticMessages: MessageDataSelectors.selectRoomOptimisticMessages(roomId)(state),
    });
  }
  return {
    getRows,
    /** Down to the newest message, which is read then, and from there towards the first. */
    scroll() {
      const { messagesToDisplay, lastChunkIsInView } = getRows();
      if (!lastChunkIsInView) list.startFromId().catch(() => {});
      const newest = messagesToDisplay.find((row) => row.type !== 'log' && MessageHelper.isPersisted(row));
      if (newest) dispatch(seeMessage({ ...room, messageId: newest.id, createdAt: newest.createdAt }));
      for (const scroll of [4 * SCREEN_HEIGHT, 0]) {
        list.onScroll({ contentHeight: SCREEN_HEIGHT, scrollHeight: 9 * SCREEN_HEIGHT, scroll });
      }
    },
    close() {
      isOpen = false;
      dispatch(MessageDataActions.unsubscribe(room));
      dispatch(unsubscribeFromRoom(room));
    },
  };
}

let screen: { userId: string; conversation: ReturnType<typeof openConversation> } | undefined;

export function closeConversation(): void {
  const previous = screen;
  screen = undefined;
  previous?.conversation.close();
}

/** Whoever signs in finds the conversation on screen, once the app knows the person. */
function updateScreen(): void {
  const userId = selectCurrentUser(getState())?.id;
  if (userId === screen?.userId) return;
  closeConversation();
  if (userId) screen = { userId, conversation: openConversation() };
}
subscribe(() => queueMicrotask(updateScreen));

export const getUserId = () => selectCurrentUserId(getState());
/** Until the app knows who is signed in. */
export const untilStarted = () => runSagaAsPromise(waitFor, (state: RootState) => selectAuthState(state) !== 'loading');
export async function signIn(customToken: string): Promise<void> {
  await identity.signInWithCustomToken(customToken);
  await runSagaAsPromise(waitFor, selectCurrentUserId);
}
export const signOut = () => void dispatch(UserActions.disconnectUserCommand());

/** From then on the message outlives the app. */
const untilSafe = (optimisticId: string): Promise<void> =>
  runSagaAsPromise(function* () {
    yield* waitFor(selectOfflineMessageByOptimisticId(optimisticId));
    yield* waitUntilStored(optimisticId);
  });
export function write(optimisticId: string, text: readonly InputPartition[], answerTo?: string): Promise<void> {
  dispatch(sendTextMessage({ ...room, optimisticId, text, answerTo }));
  return untilSafe(optimisticId);
}
export async function sendFile(optimisticId: string): Promise<void> {
  const filename = `${optimisticId}.txt`;
  const path = files.documentsDirectory + encodeURIComponent(filename);
  await files.writeText(path, optimisticId);
  dispatch(sendFileMessage({ ...room, optimisticId, file: { contentType: 'document', filename, path } }));
  return untilSafe(optimisticId);
}
export function edit(messageId: string, text: readonly InputPartition[]): void {
  dispatch(actions.MessageActions.editMessageTextRequest({ ...room, messageId, text, messageType: 'text' }));
}
/** With the emoji that the user has put on the message already, takes it away. */
export function react(messageId: string, emoji: string): void {
  dispatch(actions.reactToMessage({ ...room, messageId, emoji }));
}
export function remove({ id, sendingStatus }: UserMessage): void {
  if (sendingStatus === 'persisted') dispatch(removeMessageRequest({ messageId: id }));
  else dispatch(deleteOptimisticMessage({ ...room, optimisticId: id }));
}

export const scroll = () => screen?.conversation.scroll();
/** Newest first. */
export const getMessages = () =>
  (screen?.conversation.getRows().messagesToDisplay ?? []).filter(
    (row): row is UserMessage => row.type !== 'log' && MessageHelper.isUserMessage(row),
  );
export const untilRestored = () => runSagaAsPromise(waitForRestoredQueue);
/** Of everybody who uses this phone. */
export const getQueue = () => getState().offlineMessage.queue;
