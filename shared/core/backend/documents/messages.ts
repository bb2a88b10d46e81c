import { documentId, type Order, type ReadSource } from 'platform/documents';
import type { Message } from '../../domain/message';
import { errorReporting } from '../../runtime/errorReporting';
import { normalizeMessage, normalizeMessages } from '../normalisers/messages';
import { type CollectionDocument, onlyFromCache, readByIds, readDocument, readQuery, where } from './database';
import { onSnapshotQuery } from './onSnapshot';

const MESSAGES = 'messages-projection-2n';

export type MessageDocument = CollectionDocument<typeof MESSAGES>;

/** Where a page starts: at a message, or at the place of one that the device doesn't have. */
export type MessageCursor = MessageDocument | { readonly id: string; readonly createdAt: Date };

/** By message id. */
type Messages = Record<string, Message>;

/** `allDocs` also holds what the conversation doesn't show, so that the next page can start after the last document. */
type MessagePage = { allDocs: readonly MessageDocument[]; messages: Messages };

/** Without a connection the database answers from what the device happens to keep, which may be nothing. */
export type ReadMessages = MessagePage & { isFromCache: boolean };

type PageRequest = {
  roomId: string;
  direction: Order['direction'];
  count: number;
  currentUserId: string;
  startAfter?: MessageCursor;
  until?: Date;
  source?: ReadSource;
};

const toPage = (docs: readonly MessageDocument[], currentUserId: string): MessagePage => ({
  allDocs: docs,
  messages: normalizeMessages(docs, currentUserId),
});

async function fetchPage({ roomId, direction, count, currentUserId, ...rest }: PageRequest): Promise<ReadMessages> {
  const { startAfter, until, source } = rest;
  const query = {
    ...where(MESSAGES, { roomId }, ...(until ? [{ field: 'createdAt', operator: '<=', value: until } as const] : [])),
    orders: [
      { field: 'createdAt', direction },
      { field: documentId, direction },
    ] as const,
    startAfter: startAfter && 'createdAt' in startAfter ? [startAfter.createdAt, startAfter.id] : startAfter,
    limit: count,
  };
  const { docs, metadata } = await readQuery(query, source);
  return { ...toPage(docs, currentUserId), isFromCache: metadata.fromCache };
}

export const messageDocuments = {
  /**
   * Follows what changed after `since`, if given. The last argument of the callback is true while the device catches up:
   * for what it had kept and for what the back end adds to that, at the beginning and after each lost connection. Each
   * snapshot has everything again, so that the messages are only made of those that somebody reads. After the first
   * answer, what the device has kept isn't told of: when the network goes, it would take the place of what has just come.
   */
  subscribeToMessages(
    currentUserId: string,
    roomId: string,
    since: Date | undefined,
    callback: (readPage: () => ReadMessages, isCatchingUp: boolean) => void,
  ) {
    let isUpToDate = false;
    let hasAnswered = false;
    return onSnapshotQuery(
      'subscribeToMessages',
      {
        ...where(
          MESSAGES,
          { roomId },
          ...(since ? [{ field: 'updatedAt', operator: '>', value: since } as const] : []),
        ),
        orders: [{ field: 'updatedAt', direction: 'descending' }],
      },
      (snapshot) => {
        const isCatchingUp = !isUpToDate;
        const isFromCache = snapshot.metadata.fromCache;
        isUpToDate = !isFromCache;
        hasAnswered ||= isUpToDate;
        if (snapshot.size === 0 || (isFromCache && hasAnswered)) return;
        callback(() => ({ ...toPage(snapshot.docs, currentUserId), isFromCache }), isCatchingUp);
      },
      undefined,
      true,
    );
  },

  /** At most ten at a time. */
  async getUnknownMessages(
    messageIds: readonly string[],
    roomId: string,
    currentUserId: string,
    fromCache = false,
  ): Promise<Messages> {
    try {
      const query = where(MESSAGES, { roomId }, { field: documentId, operator: 'in', value: messageIds });
      const { docs } = await readQuery(query, fromCache ? 'cache' : 'default');
      return normalizeMessages(docs, currentUserId);
    } catch (error) {
      errorReporting.reportError(error, `getUnknownMessages messageIds==${messageIds}`);
      return {};
    }
  },

  /** At most ten that the back end has just named. The device waits for those that it hasn't kept. */
  async fetchNamedMessages(messageIds: readonly string[], roomId: string, currentUserId: string): Promise<Messages> {
    const { docs } = await readByIds(MESSAGES, messageIds, { field: 'roomId', operator: '==', value: roomId });
    return normalizeMessages(docs, currentUserId);
  },

  /** `message` is absent where the conversation doesn't show such a one. */
  async fetchMessage(
    messageId: string,
    currentUserId: string,
    source?: ReadSource,
  ): Promise<{ message?: Message; snapshot: MessageDocument } | undefined> {
    try {
      const snapshot = await readDocument({ collection: MESSAGES, id: messageId }, source);
      const data = snapshot.data();
      return data && { message: normalizeMessage(messageId, data, currentUserId), snapshot };
    } catch (error) {
      console.error('fetchMessage error:', error);
      return undefined;
    }
  },

  /** The id of a message that this device has sent under one of its own. Absent as long as the back end doesn't have it. */
  async fetchSentMessageId(roomId: string, optimisticId: string): Promise<string | undefined> {
    const { docs, metadata } = await readQuery(where(MESSAGES, { roomId, optimisticId })).catch((error) => {
      // The database ends with the sign-in, which says nothing of the message.
      throw error.code === 'aborted' ? onlyFromCache(MESSAGES) : error;
    });
    const [document] = docs;
    if (document || !metadata.fromCache) return document?.id;
    throw onlyFromCache(MESSAGES);
  },

  /** For each of at most ten messages, the records of a kind that hold it by now. */
  async fetchRecordIds(messageIds: readonly string[], roomId: string, schemaId: string): Promise<string[][]> {
    const query = where(MESSAGES, { roomId }, { field: documentId, operator: 'in', value: messageIds });
    const { docs, metadata } = await readQuery(query);
    if (metadata.fromCache) throw onlyFromCache(MESSAGES);
    return docs.map((document) => {
      const message = document.data();
      const records = message && message.type !== 'log' && message.modularObjects?.[schemaId]?.modularFolders;
      return Object.keys(records || {});
    });
  },

  async fetchRoomLastMessage(roomId: string, currentUserId: string): Promise<Message | undefined> {
    const { messages } = await fetchPage({ roomId, direction: 'descending', count: 1, currentUserId });
    return Object.values(messages)[0];
  },

  /** The newest up to that time, if one is given. */
  fetchRoomLastMessages: (roomId: string, count: number, currentUserId: string, until?: Date) =>
    fetchPage({ roomId, direction: 'descending', count, currentUserId, until }),

  /** The newest of those that the device has kept. Others may be missing between them. */
  fetchKeptMessages: (roomId: string, count: number, currentUserId: string) =>
    fetchPage({ roomId, direction: 'descending', count, currentUserId, source: 'cache' }),

  fetchRoomFirstMessages: (roomId: string, count: number, currentUserId: string) =>
    fetchPage({ roomId, direction: 'ascending', count, currentUserId }),

  fetchMessagesBefore: (roomId: string, cursor: MessageCursor, count: number, currentUserId: string) =>
    fetchPage({ roomId, direction: 'descending', count, currentUserId, startAfter: cursor }),

  fetchMessageAfter: (roomId: string, cursor: MessageCursor, count: number, currentUserId: string) =>
    fetchPage({ roomId, direction: 'ascending', count, currentUserId, startAfter: cursor }),
};
