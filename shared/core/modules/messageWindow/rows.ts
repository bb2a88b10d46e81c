import type { Message } from '../../domain/message';
import { type DisplayedMessage, groupSimilarLogs } from '../message/groupSimilarLogs';
import { getKeyFromMessage, type Messages } from '../message/order';
import { LinkedListHelpers, type LinkedListItem, type MessageLinkedList } from './linkedList';

type Loaded = {
  list: MessageLinkedList;
  /** The rows are those of its chain. */
  anchor: LinkedListItem | undefined;
  /** Those of the room that may be shown. */
  messages: Messages;
  /** The user's own that the back end hasn't stored yet, those that failed first. */
  optimisticMessages: readonly Message[];
};

export type MessageRows = {
  /** Newest first. */
  messagesToDisplay: readonly DisplayedMessage[];
  /** The room's first message is among them. */
  firstChunkIsInView: boolean;
  /** The room's newest message is among them. */
  lastChunkIsInView: boolean;
};

const noRows: MessageRows = { messagesToDisplay: [], firstChunkIsInView: false, lastChunkIsInView: false };

export function buildMessageRows({ list, anchor, messages, optimisticMessages }: Loaded): MessageRows {
  if (!anchor) return noRows;
  /** A message sent twice by mistake has one row. */
  const shown = new Map<string, Message>();
  for (const { item } of LinkedListHelpers.crawl(list, { from: LinkedListHelpers.getOrigin(list, anchor) })) {
    const message = messages[item.itemId];
    const key = message && getKeyFromMessage(message);
    if (key !== undefined && !shown.has(key)) shown.set(key, message as Message);
  }
  const lastChunkIsInView = LinkedListHelpers.containsLatestAnchored(list, anchor.itemId);
  // Logs are only like their neighbours here: between two chains there are messages that nobody has loaded.
  const stored = groupSimilarLogs([...shown.values()]);
  return {
    messagesToDisplay: lastChunkIsInView ? [...[...optimisticMessages].reverse(), ...stored] : stored,
    firstChunkIsInView: LinkedListHelpers.containsEarliestAnchored(list, anchor.itemId),
    lastChunkIsInView,
  };
}
