import { storage } from 'platform/storage';
import type { Message } from '../../domain/message';
import { errorReporting } from '../../runtime/errorReporting';
import { PromiseQueue } from '../../runtime/promiseQueue';
import { getIdFromMessage, type Messages, sortMessages } from '../message/order';
import { LinkedListHelpers, type MessageLinkedList } from './linkedList';

/** Of those that the device has kept, as many as somebody may want to read without network. */
export const KEPT_COUNT = 200;

/** By message id: the one right before it, and its own time. */
type KeptOrder = Readonly<Record<string, { readonly earlierId: string; readonly time: number }>>;

const keyOf = (roomId: string) => `messageOrder:${roomId}`;

/** A room may be opened while what is unread in it is fetched ahead. */
const changes = new PromiseQueue();

/**
 * Remembers which of the room's newest messages follow each other. The device also keeps single ones, such as those that
 * were quoted, and nothing else would tell that others are missing before them.
 */
export const keepOrder = (roomId: string, list: MessageLinkedList, messages: Messages): Promise<void> =>
  changes.queue(async () => {
    const order = { ...(await storage.getItem<KeptOrder>(keyOf(roomId))) };
    let hasChanged = false;
    for (const { earlierId, itemId } of list.values()) {
      const message = messages[itemId];
      if (!message || !list.has(earlierId) || order[itemId]?.earlierId === earlierId) continue;
      order[itemId] = { earlierId, time: message.createdAt.getTime() };
      hasChanged = true;
    }
    if (!hasChanged) return;
    const newestFirst = Object.entries(order).sort(([, one], [, other]) => other.time - one.time);
    await storage.setItem(keyOf(roomId), Object.fromEntries(newestFirst.slice(0, KEPT_COUNT)));
  });

/**
 * Of messages between which none is missing. The device has them as soon as they come, and may lose the network before
 * anything else does: whoever reads them tells it at once.
 */
export function noteWhole(roomId: string, messages: Messages): void {
  const list = LinkedListHelpers.fromArray(sortMessages(messages), getIdFromMessage);
  keepOrder(roomId, list, messages).catch((error) => {
    errorReporting.reportError(error, `order of messages in ${roomId}`);
  });
}

/** The last of those that follow the message without a gap. Nothing where the message itself isn't known. */
export async function findEndOfRun(roomId: string, messageId: string): Promise<string | undefined> {
  const order = Object.entries((await storage.getItem<KeptOrder>(keyOf(roomId))) ?? {});
  const isKnown = order.some(([id, { earlierId }]) => id === messageId || earlierId === messageId);
  if (!isKnown) return undefined;
  const oldestFirst = order.sort(([, one], [, other]) => one.time - other.time);
  return oldestFirst.reduce((endId, [id, { earlierId }]) => (earlierId === endId ? id : endId), messageId);
}

/** Takes messages oldest first. Between two runs others may be missing. */
export async function splitIntoRuns(roomId: string, messages: readonly Message[]): Promise<Message[][]> {
  const order = (await storage.getItem<KeptOrder>(keyOf(roomId))) ?? {};
  const runs: Message[][] = [];
  for (const message of messages) {
    const run = runs.at(-1);
    if (run && order[message.id]?.earlierId === run.at(-1)?.id) run.push(message);
    else runs.push([message]);
  }
  return runs;
}
