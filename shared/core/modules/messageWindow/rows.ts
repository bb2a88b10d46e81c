import type { Message, UserMessage } from '../../domain/message';
import { type DisplayedMessage, groupSimilarLogs } from '../message/groupSimilarLogs';
import { MessageHelper } from '../message/messageHelper';
import { getIdFromMessage, getKeyFromMessage, type Messages, sortMessagesFn } from '../message/order';
import { CursorState, LinkedListHelpers, type LinkedListItem, type MessageLinkedList } from './linkedList';

type Loaded = {
  list: MessageLinkedList;
  /** The rows are those of its chain. */
  anchor: LinkedListItem | undefined;
  /** Those of the room that may be shown. */
  messages: Messages;
  /** The user's own that the back end hasn't stored yet, those that failed first. */
  optimisticMessages: readonly UserMessage[];
};

export type MessageRows = {
  /** Newest first. */
  messagesToDisplay: readonly DisplayedMessage[];
  /** The room's first message is among them. */
  firstChunkIsInView: boolean;
  /** The room's newest message is among them. */
  lastChunkIsInView: boolean;
  /** The rows right before which messages are missing. */
  idsAfterGap?: ReadonlySet<string>;
  /** Messages are missing after all rows. */
  isEndMissing?: boolean;
};

export const isOwn = (row: DisplayedMessage): row is UserMessage => row.type !== 'log' && !row.isReply;

/** The back end won't have it. Its author may try again. */
export const isRefused = (row: DisplayedMessage): boolean => row.type !== 'log' && row.sendingStatus === 'error';

/** Newest first. */
function toRows(ids: Iterable<string>, messages: Messages): DisplayedMessage[] {
  const stored: Message[] = [];
  const optimisticIds = new Set<string>();
  for (const id of ids) {
    const message = messages[id];
    if (!message) continue;
    // A message that the back end has stored twice has one row.
    if (MessageHelper.isUserMessage(message) && message.optimisticId) {
      if (optimisticIds.has(message.optimisticId)) continue;
      optimisticIds.add(message.optimisticId);
    }
    stored.push(message);
  }
  // Logs are only like their neighbours here: between two chains there are messages that nobody has loaded.
  return groupSimilarLogs(stored);
}

/**
 * Puts the user's own that aren't stored yet after the others. What was refused waits there for its author too, until they
 * write on: however long it is, what they write is in sight.
 */
function addOptimistic(rows: MessageRows, optimisticMessages: readonly UserMessage[]): MessageRows {
  const { messagesToDisplay: stored, firstChunkIsInView, lastChunkIsInView } = rows;
  const waiting = optimisticMessages.filter((message) => !isRefused(message)).reverse();
  const messagesToDisplay = lastChunkIsInView ? [...waiting, ...stored] : [...stored];
  const oldest = stored.at(-1);
  const isBeforeOldest = ({ createdAt }: UserMessage) => !firstChunkIsInView && oldest && createdAt < oldest.createdAt;
  for (const message of optimisticMessages.filter(isRefused)) {
    const next = messagesToDisplay.findLastIndex((row) => isOwn(row) && row.createdAt > message.createdAt);
    if (next < 0 ? lastChunkIsInView : !isBeforeOldest(message)) messagesToDisplay.splice(next + 1, 0, message);
  }
  return { ...rows, messagesToDisplay };
}

export function buildMessageRows({ list, anchor, messages, optimisticMessages }: Loaded): MessageRows {
  const origin = anchor && LinkedListHelpers.getOrigin(list, anchor);
  // Without network nothing else may ever arrive: what waits to be sent is there all the same.
  if (!origin) return buildStandInRows({ runs: [], writtenIds: new Set(), messages, optimisticMessages });
  const ids = [...LinkedListHelpers.buildLater(list, origin.itemId).keys()];
  const rows = {
    messagesToDisplay: toRows(ids, messages),
    firstChunkIsInView: origin.earlierId === CursorState.FINISHED,
    lastChunkIsInView: list.get(ids.at(-1) ?? '')?.laterId === CursorState.FINISHED,
  };
  return addOptimistic(rows, optimisticMessages);
}

type Kept = Pick<Loaded, 'messages' | 'optimisticMessages'> & {
  /** Oldest first. Between two runs others are missing, also where the last one is empty. */
  runs: readonly (readonly string[])[];
  /** What the user has written in the meantime, by the ids that it had while it waited. */
  writtenIds: ReadonlySet<string>;
};

/** For as long as the conversation itself isn't there. What has been sent by now stays at its end. */
export function buildStandInRows({ runs, writtenIds, messages, optimisticMessages }: Kept): MessageRows {
  const keptIds = new Set(runs.flat());
  const isSent = (message: Message) =>
    !keptIds.has(message.id) && MessageHelper.isPersisted(message) && writtenIds.has(getKeyFromMessage(message));
  const sentIds = Object.values(messages).filter(isSent).sort(sortMessagesFn).map(getIdFromMessage);
  const rowsOfRuns = [...runs.slice(0, -1), [...(runs.at(-1) ?? []), ...sentIds]]
    .map((run) => toRows(run, messages))
    .filter((rows) => rows.length > 0);
  const messagesToDisplay = rowsOfRuns.reverse().flat();
  const isGapLast = runs.at(-1)?.length === 0 && sentIds.length === 0;
  const waiting = optimisticMessages.find((message) => !isRefused(message));
  const idsAfterGap = new Set(rowsOfRuns.slice(0, -1).flatMap((rows) => rows.at(-1)?.id ?? []));
  if (isGapLast && waiting) idsAfterGap.add(waiting.id);
  const rows = {
    messagesToDisplay,
    firstChunkIsInView: false,
    lastChunkIsInView: messagesToDisplay.length + optimisticMessages.length > 0,
    idsAfterGap,
    isEndMissing: isGapLast && !waiting,
  };
  return addOptimistic(rows, optimisticMessages);
}
