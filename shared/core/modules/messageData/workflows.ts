import { type Action, buffers, eventChannel, type TakeableChannel } from 'redux-saga';
import { call, delay, put, race, select, spawn, take, takeEvery } from 'typed-redux-saga';
import { Firestore, type ReadMessages } from '../../backend/documents';
import type { Message } from '../../domain/message';
import { errorReporting } from '../../runtime/errorReporting';
import { parseDate } from '../../runtime/helpers';
import { takeCountedDeep, waitFor } from '../../runtime/sagaHelpers';
import { MessageHelper } from '../message/messageHelper';
import type { Messages } from '../message/order';
import { appendNewMessagesToLinkedList, type LiveMessages } from '../messageWindow/fragments';
import { keepOrder, noteWhole } from '../messageWindow/keptOrder';
import { CursorState, LinkedListHelpers, type MessageLinkedList } from '../messageWindow/linkedList';
import { selectRoomCard } from '../roomCard/selectors';
import { UserActions } from '../user/actions';
import { selectCurrentUserId } from '../user/selectors';
import { MessageDataActions, MessageDataStateActions } from './actions';
import { fetchAnsweredMessages } from './fetchAnsweredMessages';
import { keepUnreadSaga } from './keepUnread';
import {
  selectAllMessageLinkedLists,
  selectMessageDataForRoom,
  selectMessageInRoom,
  selectMessageLinkedList,
} from './selectors';
import type { MessageDataSlice } from './types';

const QUIET_MS = 300;
/** It may never be quiet, as when everybody reacts to the same news. */
const LONGEST_WAIT_MS = 1000;
const RETRY_MS = 2000;
/**
 * Messages are listened to from a while before the newest one: another may have been stored a little after its time, or
 * after the page that would hold it had been read.
 */
const OVERLAP_MS = 60_000;

/**
 * What is in memory goes on from the room's newest message. Where others have written since, there may be thousands in
 * between; and whatever else was loaded may have changed without anybody listening. Both are read anew.
 */
function* dropOutdatedSaga(roomId: string) {
  const list = yield* select(selectMessageLinkedList(roomId));
  if (list.size === 0) return;
  const latest = LinkedListHelpers.getLatest(list, CursorState.FINISHED);
  const newest = latest && (yield* select(selectMessageInRoom(roomId, latest.itemId)));
  const last = (yield* select(selectRoomCard(roomId)))?.lastMessageInfo;
  const isUpToDate = newest && last && last.createdAt <= newest.createdAt;
  const linkedList = isUpToDate ? LinkedListHelpers.buildEarlier(list, newest.id) : undefined;
  yield* put(MessageDataStateActions.setLinkedList({ roomId, linkedList }));
}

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

/**
 * Hands over a lone item at once. Of those that follow it closely, the last is handed over when no other has come for a
 * while, or after the longest wait.
 */
function* readSettled<Item>(source: TakeableChannel<Item>, worker: (item: Item) => Generator) {
  for (;;) {
    let item: Item | undefined = yield* take(source);
    while (item !== undefined) {
      yield* call(worker, item);
      item = undefined;
      const handedOverAt = performance.now();
      while (item === undefined || performance.now() - handedOverAt < LONGEST_WAIT_MS) {
        const { newer } = yield* race({ newer: take(source), quiet: delay(QUIET_MS) });
        if (newer === undefined) break;
        item = newer;
      }
    }
  }
}

function* followMessagesSaga(userId: string, roomId: string) {
  yield* dropOutdatedSaga(roomId);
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

  /** Whether something was missed until the snapshot that comes next, be it one that a newer one has replaced. */
  let isCatchingUp = false;
  const channel = eventChannel<() => ReadMessages>(
    (emit) =>
      Firestore.subscribeToMessages(userId, roomId, since, (readPage, isSnapshotCatchingUp) => {
        isCatchingUp ||= isSnapshotCatchingUp;
        emit(readPage);
      }),
    // Each snapshot has everything.
    buffers.sliding(1),
  );
  const heardIds = new Set<string>();
  function* receiveSaga(readPage: () => ReadMessages) {
    const shouldActAsNewMessage = !isCatchingUp;
    isCatchingUp = false;
    const { messages, allDocs, isFromCache } = readPage();
    const recent = Object.entries(messages).filter(([, { createdAt }]) => !since || createdAt > since);
    // The list may end long before them.
    if (!isFromCache) noteWhole(roomId, Object.fromEntries(recent));
    const news = findNews(messages, yield* select(selectMessageDataForRoom(roomId)));
    if (news.length > 0) {
      const answered = yield* call(fetchAnsweredMessages, userId, roomId, news, false);
      yield* put(
        MessageDataStateActions.addMessages({
          roomId,
          messages: { ...answered, ...Object.fromEntries(news.map((message) => [message.id, message])) },
          messageDocs: Object.fromEntries(allDocs.map((document) => [document.id, document])),
          shouldActAsNewMessage,
        }),
      );
    }
    // Of what the device has kept, others may be missing in between.
    if (isFromCache) return;
    for (const id of Object.keys(messages)) heardIds.add(id);
    live = { messages, since, deletedIds: [...heardIds].filter((id) => !(id in messages)) };
    yield* call(extendListSaga);
  }
  try {
    yield* readSettled(channel, receiveSaga);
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

const keptLists = new WeakSet<MessageLinkedList>();

function* keepOrderSaga({ payload: { roomId } }: ReturnType<typeof MessageDataStateActions.addLinkedList>) {
  const list = yield* select(selectMessageLinkedList(roomId));
  if (keptLists.has(list)) return;
  keptLists.add(list);
  try {
    yield* call(keepOrder, roomId, list, yield* select(selectMessageDataForRoom(roomId)));
  } catch (error) {
    errorReporting.reportError(error, `order of messages in ${roomId}`);
  }
}

export function* messageDataSagas() {
  yield* takeEvery(MessageDataStateActions.addLinkedList, keepOrderSaga);
  yield* subscribeToMessagesSaga();
  yield* spawn(keepUnreadSaga);
}
