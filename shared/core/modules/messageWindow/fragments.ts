import type { Message } from '../../domain/message';
import { type Messages, sortMessages } from '../message/order';
import { CursorState, chain, LinkedListHelpers, type LinkedListItem, type MessageLinkedList } from './linkedList';

const { UNKNOWN, FINISHED } = CursorState;

// A fragment says what was learned. Where it says `UNKNOWN`, the list keeps what it knows.
const endOf = (isFinished: boolean) => (isFinished ? FINISHED : UNKNOWN);

/** The newest page of a room. `end` says whether it begins with the room's first message. */
export const createBottomLinkedList = (ids: readonly string[], end: boolean): MessageLinkedList =>
  ids.length === 0 ? LinkedListHelpers.empty() : chain(ids, endOf(end), FINISHED);

/** A page that ends where the chain begins. */
export const createEarlierLinkedList = (ids: readonly string[], end: boolean, earliestAnchored: LinkedListItem) =>
  chain([...ids, earliestAnchored.itemId], endOf(end), UNKNOWN);

/** A page that begins where the chain ends. */
export const createLaterLinkedList = (ids: readonly string[], end: boolean, latestAnchored: LinkedListItem) =>
  chain([latestAnchored.itemId, ...ids], UNKNOWN, endOf(end));

export const createAroundLinkedList = (ids: readonly string[], ends: { before: boolean; after: boolean }) =>
  chain(ids, endOf(ends.before), endOf(ends.after));

export type LiveMessages = {
  /** All that were written or changed after `since`; all there are, if it isn't given. */
  messages: Messages;
  since?: Date;
  /** Those that were among them and no longer exist. */
  deletedIds: readonly string[];
};

/**
 * Carries the list on to the room's newest message. Where it doesn't reach the newest end yet, nothing is added: the
 * messages in between would be missing.
 */
export function appendNewMessagesToLinkedList(
  list: MessageLinkedList,
  stored: Messages,
  { messages, since, deletedIds }: LiveMessages,
): MessageLinkedList {
  const latest = LinkedListHelpers.getLatest(list, FINISHED);
  if (!latest) return chain([], UNKNOWN, UNKNOWN);
  const isRecent = (message: Message | undefined) => message && (!since || message.createdAt > since);

  // Messages may turn up a little late, so the end of the list is put in order together with them.
  const recent: Record<string, Message> = {};
  let earlierId: string = LinkedListHelpers.isEmpty(list) ? FINISHED : latest.itemId;
  for (let message = stored[earlierId]; message && isRecent(message); message = stored[earlierId]) {
    recent[message.id] = message;
    earlierId = list.get(message.id)?.earlierId ?? UNKNOWN;
  }
  for (const message of Object.values(messages)) if (isRecent(message)) recent[message.id] = message;
  for (const id of deletedIds) delete recent[id];

  const ids = sortMessages(recent).map(({ id }) => id);
  if (list.has(earlierId)) return chain([earlierId, ...ids], UNKNOWN, FINISHED);
  return ids.length === 0 && earlierId === FINISHED ? LinkedListHelpers.empty() : chain(ids, earlierId, FINISHED);
}
