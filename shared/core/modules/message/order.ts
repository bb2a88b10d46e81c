import type { Message } from '../../domain/message';
import { MessageHelper } from './messageHelper';

/** By message id. An unconfirmed message has the id that its sender's device gave it. */
export type Messages = Readonly<Record<string, Message>>;

export const getIdFromMessage = ({ id }: Message): string => id;

/** Stays the same when the stored copy takes the place of what the sender's device showed. */
export const getKeyFromMessage = (message: Message): string =>
  (MessageHelper.isUserMessage(message) && message.optimisticId) || message.id;

/** Oldest first, and by id within a millisecond: so the database orders them too. */
export const sortMessagesFn = (a: Message, b: Message): number =>
  a.createdAt.getTime() - b.createdAt.getTime() || (a.id < b.id ? -1 : 1);

export function sortMessages(messages: Messages, isDescending = false): Message[] {
  const sorted = Object.values(messages).sort(sortMessagesFn);
  return isDescending ? sorted.reverse() : sorted;
}

export const isMessageAwaitingSend = (message: Message): boolean =>
  MessageHelper.isUserMessage(message) && (message.sendingStatus === 'sending' || message.sendingStatus === 'error');

/** Newest first, before them what waits to be sent; the other way round when reversed. */
export function orderMessages<Item extends Message>(messages: readonly Item[], isReversed = false): Item[] {
  const stored = messages.filter((message) => !isMessageAwaitingSend(message)).sort(sortMessagesFn);
  const awaiting = messages.filter(isMessageAwaitingSend).sort(sortMessagesFn);
  return isReversed ? [...stored, ...awaiting] : [...awaiting.reverse(), ...stored.reverse()];
}
