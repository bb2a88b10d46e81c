import { Firestore } from '../../backend/documents';
import type { Message } from '../../domain/message';
import { nullId } from '../../runtime/helpers';
import { getStore } from '../../runtime/store';
import { MessageHelper } from '../message/messageHelper';
import { getIdFromMessage, type Messages, sortMessages } from '../message/order';
import { MessageDataStateActions } from '../messageData/actions';
import { fetchAnsweredMessages } from '../messageData/fetchAnsweredMessages';
import { selectAllMessageDocs, selectMessageDataForRoom, selectMessageLinkedList } from '../messageData/selectors';
import type { MessageDataSlice } from '../messageData/types';
import { selectRoomUserHistory } from '../room/selectors';
import type { RoomSlice } from '../room/types';
import { selectRoomCard } from '../roomCard/selectors';
import type { RoomCardSlice } from '../roomCard/types';
import { selectCurrentUserId } from '../user/selectors';
import type { UserSlice } from '../user/types';
import type { BidirectionalSource } from './bidirectional';
import { KEPT_COUNT, splitIntoRuns } from './keptOrder';
import { MessageLoader, type MessagePage } from './messageLoader';

/** In place of an id: the room's newest message. Its first one is `nullId`. */
export const NEWEST_MESSAGE_ID = '1';

type MessageSource = BidirectionalSource<Message> & {
  /**
   * What can be read without network, oldest first. It's no part of the list: between two runs others are missing. The last
   * run is empty where the home list tells of a newer message.
   */
  fetchKept(): Promise<readonly (readonly Message[])[]>;
};

/** Reads the messages of a room from the back end and keeps them in the store. */
export function createMessageSource(roomId: string): MessageSource {
  const store = getStore<MessageDataSlice & RoomCardSlice & RoomSlice & UserSlice>();
  const selectUserId = () => selectCurrentUserId(store.getState()) ?? '';

  /** The messages come before the list that names them, so that it never names one that isn't there. */
  async function keep(
    userId: string,
    messages: Messages,
    messageDocs: MessagePage['snapshots'],
    isFromCache = false,
  ): Promise<void> {
    const answered = await fetchAnsweredMessages(userId, roomId, Object.values(messages), isFromCache);
    if (selectUserId() !== userId) throw new Error('Somebody else is signed in by now');
    store.dispatch(
      MessageDataStateActions.addMessages({
        roomId,
        messages: { ...answered, ...messages },
        messageDocs,
        shouldActAsNewMessage: false,
      }),
    );
  }

  async function fetchPage(fetch: (userId: string) => Promise<MessagePage>) {
    const userId = selectUserId();
    const { messages, snapshots, end } = await fetch(userId);
    await keep(userId, messages, snapshots);
    return { items: sortMessages(messages), end };
  }

  async function findCursor(id: string, userId: string) {
    const known = selectAllMessageDocs(store.getState())[id];
    if (known) return known;
    console.warn('Could not find document in cache');
    const found = await Firestore.fetchMessage(id, userId);
    // Without one the room would seem to end here.
    if (!found) throw new Error(`There is no message ${id} to read on from`);
    return found.snapshot;
  }

  const fetchBeside = (fetch: typeof MessageLoader.fetchBefore) => (id: string, pageSize: number) =>
    fetchPage(async (userId) => fetch(roomId, await findCursor(id, userId), pageSize, userId));

  function findPlaceRead(id: string) {
    const userRoom = selectRoomUserHistory(roomId)(store.getState());
    return userRoom?.lastReadMessageId === id ? { id, createdAt: userRoom.lastReadMessageCreatedAt } : undefined;
  }

  /** Where the user had stopped reading at a message that is gone for good, they have still read those before it. */
  async function findReadBefore(id: string, userId: string): Promise<string | undefined> {
    const place = findPlaceRead(id);
    if (!place) return undefined;
    const message = await MessageLoader.fetchLastMessageUntil(roomId, place.createdAt, userId);
    return message?.id ?? nullId;
  }

  const fetchLast = (pageSize: number) =>
    fetchPage((userId) => MessageLoader.fetchRoomLastMessages(roomId, pageSize, userId));

  const source: MessageSource = {
    getIdFromItem: getIdFromMessage,
    getLinkedList: () => selectMessageLinkedList(roomId)(store.getState()),
    storeLinkedList: (linkedList) => void store.dispatch(MessageDataStateActions.addLinkedList({ roomId, linkedList })),
    fetchBeforeId: fetchBeside(MessageLoader.fetchBefore),
    fetchAfterId: fetchBeside(MessageLoader.fetchAfter),
    fetchLast,

    async fetchKept() {
      const userId = selectUserId();
      const { messages } = await Firestore.fetchKeptMessages(roomId, KEPT_COUNT, userId);
      await keep(userId, messages, {}, true);
      const known = sortMessages(selectMessageDataForRoom(roomId)(store.getState()));
      const stored = known.filter((message) => message.type === 'log' || MessageHelper.isPersisted(message));
      const runs = await splitIntoRuns(roomId, stored.slice(-KEPT_COUNT));
      const [newest, last] = [stored.at(-1), selectRoomCard(roomId)(store.getState())?.lastMessageInfo];
      // What the user has sent may still be shown as it was written.
      const isEndMissing = newest && last && last.senderId !== userId && last.createdAt > newest.createdAt;
      return isEndMissing ? [...runs, []] : runs;
    },

    async fetchAroundId(id, pageSize) {
      if (id === NEWEST_MESSAGE_ID) {
        const { items, end } = await fetchLast(pageSize);
        const item = items.at(-1);
        return item && { before: items.slice(0, -1), item, after: [], ends: { before: end, after: true } };
      }
      if (id === nullId) {
        const { items, end } = await fetchPage((userId) =>
          MessageLoader.fetchRoomFirstMessages(roomId, pageSize, userId),
        );
        const [item, ...after] = items;
        return item && { before: [], item, after, ends: { before: true, after: end } };
      }
      const userId = selectUserId();
      const placeRead = findPlaceRead(id);
      // Whoever has only just joined has a message to begin at, but hasn't read it: no time is known then.
      const known =
        selectAllMessageDocs(store.getState())[id] ?? (placeRead?.createdAt.getTime() ? placeRead : undefined);
      const found = await MessageLoader.fetchMessagesAround(roomId, id, pageSize, userId, known);
      if (!found) {
        const readId = await findReadBefore(id, userId);
        return readId === undefined ? undefined : source.fetchAroundId(readId, pageSize);
      }
      const { item, before, after } = found;
      await keep(
        userId,
        { ...before, ...after, [id]: item },
        { ...found.beforeSnapshots, ...found.afterSnapshots, [id]: found.doc },
      );
      const ends = { before: found.beforeEnd, after: found.afterEnd };
      // The place that is known may be a rounded time: then the message itself comes after it.
      const itemsAfter = sortMessages(after).filter((message) => message.id !== id);
      return { before: sortMessages(before), item, after: itemsAfter, ends };
    },
  };
  return source;
}
