import { type Action, buffers, eventChannel, type TakeableChannel } from 'redux-saga';
import { call, delay, put, race, select, take, takeEvery } from 'typed-redux-saga';
import { Firestore, type MessagePage } from '../../backend/documents';
import type { Message } from '../../domain/message';
import { errorReporting } from '../../runtime/errorReporting';
import { parseDate } from '../../runtime/helpers';
import { takeCountedDeep, waitFor } from '../../runtime/sagaHelpers';
import { MessageHelper } from '../message/messageHelper';
import type { Messages } from '../message/order';
import { appendNewMessagesToLinkedList, type LiveMessages } from '../messageWindow/fragments';
import { CursorState, LinkedListHelpers } from '../messageWindow/linkedList';
import { UserActions } from '../user/actions';
import { selectCurrentUserId } from '../user/selectors';
import { MessageDataActions, MessageDataStateActions } from './actions';
import { fetchAnsweredMessages } from './fetchAnsweredMessages';
import {
  selectAllMessageLinkedLists,
  selectMessageDataForRoom,
  selectMessageInRoom,
  selectMessageLinkedList,
} from './selectors';
import type { MessageDataSlice } from './types';

const QUIET_MS = 300;
const RETRY_MS = 2000;
/**
 * Messages are listened to from a while before the newest one: another may have been stored a little after its time, or
 * after the page that would hold it had been read.
 */
const OVERLAP_MS = 60_000;

type Snapshot = { readPage: () => MessagePage; isFirst: boolean };

/** The time of the room's newest message. Nothing when there is none. */
function* findNewestTimeSaga(userId: string, roomId: string) {
  const list = yield* select(selectMessageLinkedList(roomId));
  if (LinkedListHelpers.isEmpty(list)) return undefined;
  const latest = LinkedListHelpers.getLatest(list, CursorState.FINISHED);
  const newest = latest && (yield* select(selectMessageInRoom(roomId, latest.itemId)));
  if (newest) return newest.createdAt;
  for (;;) {
    try {
      // Of any kind, also one that this version doesn't show.
      const { allDocs } = yield* call(Firestore.fetchRoomLastMessages, roomId, 1, userId);
      const [document] = allDocs;
      // From an older one on there may be thousands to listen to.
      if (document && !document.metadata.fromCache) return parseDate(document.data()?.createdAt);
    } catch (error) {
      errorReporting.reportError(error, `newest message of ${roomId}`);
    }
    yield* delay(RETRY_MS);
  }
}

/** Those of the messages that say more than the store knows. */
const findNews = (messages: Messages, known: Messages): Message[] =>
  Object.values(messages).filter((message) => {
    const stored = known[message.id];
    const isConfirmation = MessageHelper.isUserMessage(message) && known[message.optimisticId ?? ''] !== undefined;
    return !stored || stored.updatedAt < message.updatedAt || isConfirmation;
  });

/** Of items that follow each other closely, gives the last. */
function* takeSettled<Item>(source: TakeableChannel<Item>) {
  let item = yield* take(source);
  for (;;) {
    const { newer } = yield* race({ newer: take(source), quiet: delay(QUIET_MS) });
    if (newer === undefined) return item;
    item = newer;
  }
}

function* followMessagesSaga(userId: string, roomId: string) {
  yield* waitFor((state: MessageDataSlice) => selectAllMessageLinkedLists(state)[roomId]);
  const newestTime = yield* findNewestTimeSaga(userId, roomId);
  const since = newestTime && new Date(newestTime.getTime() - OVERLAP_MS);

  let live: LiveMessages = { messages: {}, since, deletedIds: [] };
  const ownActions = new WeakSet<object>();
  function* extendListSaga() {
    const list = yield* select(selectMessageLinkedList(roomId));
    const messages = yield* select(selectMessageDataForRoom(roomId));
    const linkedList = appendNewMessagesToLinkedList(list, messages, live);
    const action = MessageDataStateActions.addLinkedList({ roomId, linkedList, deletedIds: live.deletedIds });
    ownActions.add(action);
    yield* put(action);
  }
  // A page that was just loaded may end where the live messages go on.
  const isLoadedList = (action: Action) =>
    MessageDataStateActions.addLinkedList.match(action) && action.payload.roomId === roomId && !ownActions.has(action);
  yield* takeEvery(isLoadedList, extendListSaga);

  const channel = eventChannel<Snapshot>(
    (emit) => Firestore.subscribeToMessages(userId, roomId, since, (readPage, isFirst) => emit({ readPage, isFirst })),
    // Each snapshot has everything.
    buffers.sliding(1),
  );
  const heardIds = new Set<string>();
  try {
    for (;;) {
      const { readPage, isFirst } = yield* takeSettled(channel);
      const { messages, allDocs } = readPage();
      const news = findNews(messages, yield* select(selectMessageDataForRoom(roomId)));
      if (news.length > 0) {
        const answered = yield* call(fetchAnsweredMessages, userId, roomId, news, false);
        yield* put(
          MessageDataStateActions.addMessages({
            roomId,
            messages: { ...answered, ...Object.fromEntries(news.map((message) => [message.id, message])) },
            messageDocs: Object.fromEntries(allDocs.map((document) => [document.id, document])),
            shouldActAsNewMessage: !isFirst,
          }),
        );
      }
      for (const id of Object.keys(messages)) heardIds.add(id);
      live = { messages, since, deletedIds: [...heardIds].filter((id) => !(id in messages)) };
      yield* call(extendListSaga);
    }
  } finally {
    channel.close();
  }
}

/** Brings the messages of open conversations as they are written. */
export function* subscribeToMessagesSaga() {
  yield* takeCountedDeep(
    MessageDataActions.subscribe,
    MessageDataActions.unsubscribe,
    function* (_, { payload: { roomId } }) {
      const userId = yield* select(selectCurrentUserId);
      if (!userId) return;
      yield* race([call(followMessagesSaga, userId, roomId), take(UserActions.userDisconnectedFromFirebase)]);
    },
    // The subscription ends with the workflow that follows it.
    () => {},
    ({ payload }) => payload.roomId,
  );
}

export function* messageDataSagas() {
  yield* subscribeToMessagesSaga();
}
