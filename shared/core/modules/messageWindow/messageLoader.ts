import { Firestore, type MessageCursor, type MessageDocument } from '../../backend/documents';
import type { Message } from '../../domain/message';
import { groupSimilarLogs } from '../message/groupSimilarLogs';
import { type Messages, sortMessages } from '../message/order';
import { noteWhole } from './keptOrder';

export type MessagePage = {
  messages: Messages;
  /** By message id. The next page starts after one of them. */
  snapshots: Readonly<Record<string, MessageDocument>>;
  /** The room has no more messages in this direction. */
  end: boolean;
};

type AroundPages = {
  before: Messages;
  beforeEnd: boolean;
  beforeSnapshots: MessagePage['snapshots'];
  after: Messages;
  afterEnd: boolean;
  afterSnapshots: MessagePage['snapshots'];
  doc: MessageDocument;
  item: Message;
};

type Read = typeof Firestore.fetchMessagesBefore;
type Answer = Awaited<ReturnType<Read>>;

const PAGE_SIZE = 30;
const FETCH_MORE_IF_CHUNK_SIZE_LESS_THAN = 15;

const countRows = (messages: Messages) => groupSimilarLogs(sortMessages(messages)).length;

/**
 * What the device happens to keep may lack messages in the middle as well as at its end, and nobody would ever see that
 * they are missing.
 */
async function requireWhole(roomId: string, reading: Promise<Answer>): Promise<Answer> {
  const answer = await reading;
  if (answer.isFromCache) throw new Error('Messages are only read from the back end');
  noteWhole(roomId, answer.messages);
  return answer;
}

const toSnapshots = ({ allDocs }: Answer) => Object.fromEntries(allDocs.map((doc) => [doc.id, doc]));

/** Reads on until there is something worth showing: many logs may make a single row, and unknown kinds none. */
async function readOn(
  read: Read,
  roomId: string,
  start: MessageCursor | undefined,
  pageSize: number,
  currentUserId: string,
): Promise<MessagePage> {
  let cursor: MessageCursor | undefined = start;
  const page = { messages: {}, snapshots: {}, end: false };
  while (cursor && !page.end && countRows(page.messages) < FETCH_MORE_IF_CHUNK_SIZE_LESS_THAN) {
    const answer = await requireWhole(roomId, read(roomId, cursor, pageSize, currentUserId));
    Object.assign(page.messages, answer.messages);
    Object.assign(page.snapshots, toSnapshots(answer));
    page.end = answer.allDocs.length < pageSize;
    cursor = answer.allDocs.at(-1);
  }
  return page;
}

async function readFromEnd(
  readFirst: typeof Firestore.fetchRoomLastMessages,
  readNext: Read,
  roomId: string,
  pageSize: number,
  currentUserId: string,
): Promise<MessagePage> {
  const answer = await requireWhole(roomId, readFirst(roomId, pageSize, currentUserId));
  const { allDocs, messages } = answer;
  const rowCount = countRows(messages);
  const page = { messages, snapshots: toSnapshots(answer), end: allDocs.length < pageSize };
  if (page.end || rowCount >= FETCH_MORE_IF_CHUNK_SIZE_LESS_THAN) return page;
  const next = await readOn(readNext, roomId, allDocs.at(-1), pageSize - rowCount, currentUserId);
  return {
    messages: { ...messages, ...next.messages },
    snapshots: { ...page.snapshots, ...next.snapshots },
    end: next.end,
  };
}

/** Reads the messages of a room in pages. A page that can't be read whole fails. */
export const MessageLoader = Object.freeze({
  PAGE_SIZE,
  FETCH_MORE_IF_CHUNK_SIZE_LESS_THAN,

  fetchBefore: (roomId: string, cursor: MessageCursor | undefined, pageSize: number, currentUserId: string) =>
    readOn(Firestore.fetchMessagesBefore, roomId, cursor, pageSize, currentUserId),

  fetchAfter: (roomId: string, cursor: MessageCursor | undefined, pageSize: number, currentUserId: string) =>
    readOn(Firestore.fetchMessageAfter, roomId, cursor, pageSize, currentUserId),

  fetchRoomLastMessages: (roomId: string, pageSize: number, currentUserId: string) =>
    readFromEnd(Firestore.fetchRoomLastMessages, Firestore.fetchMessagesBefore, roomId, pageSize, currentUserId),

  fetchRoomFirstMessages: (roomId: string, pageSize: number, currentUserId: string) =>
    readFromEnd(Firestore.fetchRoomFirstMessages, Firestore.fetchMessageAfter, roomId, pageSize, currentUserId),

  async fetchLastMessageUntil(roomId: string, time: Date, currentUserId: string): Promise<Message | undefined> {
    const reading = Firestore.fetchRoomLastMessages(roomId, PAGE_SIZE, currentUserId, time);
    const { messages } = await requireWhole(roomId, reading);
    return sortMessages(messages).at(-1);
  },

  /** Nothing when there is no such message. Where its place is known, nobody waits for it before reading on. */
  async fetchMessagesAround(
    roomId: string,
    messageId: string,
    pageSize: number,
    currentUserId: string,
    known?: MessageCursor,
  ): Promise<AroundPages | undefined> {
    const reading = Firestore.fetchMessage(messageId, currentUserId);
    const cursor = known ?? (await reading)?.snapshot;
    const [target, before, after] = await Promise.all([
      reading,
      MessageLoader.fetchBefore(roomId, cursor, pageSize, currentUserId),
      MessageLoader.fetchAfter(roomId, cursor, pageSize, currentUserId),
    ]);
    if (!target?.message) return undefined;
    return {
      before: before.messages,
      beforeEnd: before.end,
      beforeSnapshots: before.snapshots,
      after: after.messages,
      afterEnd: after.end,
      afterSnapshots: after.snapshots,
      doc: target.snapshot,
      item: target.message,
    };
  },
});
