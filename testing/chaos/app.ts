import { identity } from 'platform/identity';
import type { InputPartition, UserMessage } from 'shared/core/domain/message';
import { selectAllStoreRehydrated } from 'shared/core/modules/memory';
import { actions, MessageHelper, selectors } from 'shared/core/modules/message';
import { MessageDataActions, MessageDataSelectors } from 'shared/core/modules/messageData';
import {
  buildMessageRows,
  createBidirectional,
  createMessageSource,
  findAnchor,
  MessageLoader,
} from 'shared/core/modules/messageWindow';
import { retrySendingOfflineMessage, selectOfflineMessageByOptimisticId } from 'shared/core/modules/offlineMessage';
import { waitUntilStored } from 'shared/core/modules/offlineMessage/storedQueue';
import { focusRoom, removeMessageRequest, subscribeToRoom, unsubscribeFromRoom } from 'shared/core/modules/room';
import {
  deleteOptimisticMessage,
  retrySendingMessage,
  runSagaAsPromise,
  sendTextMessage,
} from 'shared/core/modules/sending';
import { selectCurrentUserId, UserActions } from 'shared/core/modules/user';
import { wait, waitFor } from 'shared/core/runtime/sagaHelpers';
import { getStore } from 'shared/core/runtime/store';
import { injectSharedRedux, type RootState } from 'shared/core/start';

/** The app as it starts on a phone, in the hands of somebody who has one conversation on screen. */

const ROOM_ID = 'site';
const SCREEN_HEIGHT = 800;
const room = { roomId: ROOM_ID };

injectSharedRedux();
const { dispatch, getState, subscribe } = getStore<RootState>();

type Conversation = ReturnType<typeof openConversation>;

/** As the conversation's screen does. */
function openConversation() {
  dispatch(focusRoom(room));
  dispatch(MessageDataActions.subscribe(room));
  dispatch(subscribeToRoom(room));

  let isOpen = true;
  let anchorId: string | undefined;
  const list = createBidirectional({
    ...createMessageSource(ROOM_ID),
    pageSize: MessageLoader.PAGE_SIZE,
    edgeThreshold: SCREEN_HEIGHT,
    onAnchorChange(id) {
      anchorId = id;
    },
    scrollToDataId: async () => {},
  });
  async function start() {
    for (; isOpen && anchorId === undefined; await wait(100)) await list.startFromId().catch(() => {});
  }
  void start();

  return {
    getRows() {
      const state = getState();
      const linkedList = MessageDataSelectors.selectMessageLinkedList(ROOM_ID)(state);
      return buildMessageRows({
        list: linkedList,
        anchor: findAnchor(linkedList, anchorId),
        messages: selectors.selectUnorderedMessages(ROOM_ID)(state),
        optimisticMessages: MessageDataSelectors.selectRoomOptimisticMessages(ROOM_ID)(state),
      });
    },
    scrollUp() {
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

let screen: { userId: string; conversation: Conversation } | undefined;

/** Whoever signs in finds the conversation again. */
function updateScreen(): void {
  const userId = getUserId();
  if (userId === screen?.userId) return;
  const previous = screen;
  screen = undefined;
  previous?.conversation.close();
  if (userId) screen = { userId, conversation: openConversation() };
}
subscribe(() => queueMicrotask(updateScreen));

export const getUserId = () => selectCurrentUserId(getState());
export const signIn = (customToken: string) => identity.signInWithCustomToken(customToken);
export const signOut = () => void dispatch(UserActions.disconnectUserCommand());

export function write(optimisticId: string, text: readonly InputPartition[], answerTo?: string): void {
  dispatch(sendTextMessage({ ...room, optimisticId, text, answerTo }));
}
/** From then on the message outlives the app. */
export const untilStored = (optimisticId: string) =>
  runSagaAsPromise(function* () {
    yield* waitFor(selectOfflineMessageByOptimisticId(optimisticId));
    yield* waitUntilStored(optimisticId);
  });

export function edit(messageId: string, text: readonly InputPartition[]): void {
  dispatch(actions.MessageActions.editMessageTextRequest({ ...room, messageId, text, messageType: 'text' }));
}
export function react(messageId: string, emoji: string): void {
  dispatch(actions.reactToMessage({ ...room, messageId, emoji }));
}
export function remove({ id, sendingStatus }: UserMessage): void {
  if (sendingStatus === 'persisted') dispatch(removeMessageRequest({ messageId: id }));
  else dispatch(deleteOptimisticMessage({ ...room, optimisticId: id }));
}
export function retry(optimisticId: string): void {
  dispatch(retrySendingMessage({ ...room, optimisticId }));
  dispatch(retrySendingOfflineMessage(optimisticId));
}

export const scrollUp = () => screen?.conversation.scrollUp();
export const hasWholeConversation = () => screen?.conversation.getRows().firstChunkIsInView === true;
/** Newest first. */
export const getMessages = () =>
  (screen?.conversation.getRows().messagesToDisplay ?? []).filter(
    (row): row is UserMessage => row.type !== 'log' && MessageHelper.isUserMessage(row),
  );
export const getQueue = () => getState().offlineMessage.queue;
export const isRestored = () => selectAllStoreRehydrated(getState());
export { getState };
