import type { Message } from '../../domain/message';
import { type DisplayedMessage, groupSimilarLogs } from '../message/groupSimilarLogs';
import { MessageHelper } from '../message/messageHelper';
import { getKeyFromMessage, type Messages, sortMessagesFn } from '../message/order';
import { createBottomLinkedList } from './fragments';
import { CursorState, LinkedListHelpers, type LinkedListItem, type MessageLinkedList } from './linkedList';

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

export function buildMessageRows({ list, anchor, messages, optimisticMessages }: Loaded): MessageRows {
  const origin = anchor && LinkedListHelpers.getOrigin(list, anchor);
  const waiting = [...optimisticMessages].reverse();
  // Without network nothing else may ever arrive: what waits to be sent is there all the same.
  if (!origin) return { messagesToDisplay: waiting, firstChunkIsInView: false, lastChunkIsInView: waiting.length > 0 };
  const stored: Message[] = [];
  const optimisticIds = new Set<string>();
  let latest = origin;
  for (let item: LinkedListItem | undefined = origin; item; item = list.get(item.laterId)) {
    latest = item;
    const message = messages[item.itemId];
    if (!message) continue;
    // A message that the back end has stored twice has one row.
    if (MessageHelper.isUserMessage(message) && message.optimisticId) {
      if (optimisticIds.has(message.optimisticId)) continue;
      optimisticIds.add(message.optimisticId);
    }
    stored.push(message);
  }
  const lastChunkIsInView = latest.laterId === CursorState.FINISHED;
  // Logs are only like their neighbours here: between two chains there are messages that nobody has loaded.
  const rows = groupSimilarLogs(stored);
  return {
    messagesToDisplay: lastChunkIsInView ? [...waiting, ...rows] : rows,
    firstChunkIsInView: origin.earlierId === CursorState.FINISHED,
    lastChunkIsInView,
  };
}

type Kept = Pick<Loaded, 'messages' | 'optimisticMessages'> & {
  /** Oldest first. Others may be missing in between. */
  keptIds: readonly string[];
  /** What the user has written in the meantime, by the ids that it had while it waited. */
  writtenIds: ReadonlySet<string>;
};

/** For as long as the conversation itself isn't there. What has been sent by now stays at its end. */
export function buildStandInRows({ keptIds, writtenIds, ...stored }: Kept): MessageRows {
  const isSent = (message: Message) => MessageHelper.isPersisted(message) && writtenIds.has(getKeyFromMessage(message));
  const sent = Object.values(stored.messages).filter(isSent).sort(sortMessagesFn);
  const ids = [...new Set([...keptIds, ...sent.map(({ id }) => id)])];
  const list = createBottomLinkedList(ids, false);
  return buildMessageRows({ ...stored, list, anchor: list.get(ids[0] ?? '') });
}
