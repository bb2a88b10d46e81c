import type { Message } from 'shared/core/domain/message';
import type { DisplayedMessage } from 'shared/core/modules/message';
import { isOwn, type MessageRows } from 'shared/core/modules/messageWindow';
import { isLaterThan, isStored, type ReadPosition } from './unreadLine';

type InMemory = {
  /** Of the room, with those that have no row because their sender is blocked. */
  all: readonly Message[];
  /** Those that have a row, or get one in a moment. */
  shown: readonly Message[];
};

const isStoredMessage = (message: DisplayedMessage) => message.type !== 'log' && isStored(message);

/**
 * The newest message that somebody has seen whose view ends with this row. `doesFitAfter` tells whether all that comes
 * after a message can be seen together.
 */
export function findSeen(
  { messagesToDisplay, lastChunkIsInView }: MessageRows,
  inView: DisplayedMessage,
  { all, shown }: InMemory,
  doesFitAfter: (id: string) => boolean,
): DisplayedMessage | undefined {
  const rowsUpTo = messagesToDisplay.slice(messagesToDisplay.indexOf(inView));
  const newest = rowsUpTo.find(isStored);
  // What waits to be sent stands below all others, and may fill the view.
  if (!newest || (newest !== inView && !doesFitAfter(newest.id))) return undefined;
  const isAtEnd = lastChunkIsInView && inView === messagesToDisplay[0];
  if (!isAtEnd) return rowsUpTo.find(isStoredMessage);
  // With the newest row one has seen all there is to see, but for what has only just arrived.
  const notDrawn = shown.filter((message) => isStored(message) && isLaterThan(message, newest));
  return all
    .filter((message) => isStoredMessage(message) && notDrawn.every((other) => isLaterThan(other, message)))
    .reduce<Message | undefined>((latest, one) => (latest && isLaterThan(latest, one) ? latest : one), undefined);
}

/**
 * The same for what the device has kept, and for somebody who had read until that position: nothing where messages may be
 * missing since. What others said before one's own latest messages isn't there yet.
 */
export function findSeenOfKept(
  { messagesToDisplay, idsAfterGap }: MessageRows,
  inView: DisplayedMessage,
  readUntil: ReadPosition | undefined,
  doesFitAfter: (id: string) => boolean,
): DisplayedMessage | undefined {
  const rowsUpTo = messagesToDisplay.slice(messagesToDisplay.indexOf(inView));
  const seen = rowsUpTo.findIndex((row) => isStoredMessage(row) && !isOwn(row));
  const heard = rowsUpTo[seen];
  // Here, too, what waits to be sent may fill the view.
  if (!heard || (!isStored(inView) && !doesFitAfter(heard.id))) return undefined;
  const lastRead = rowsUpTo.findIndex((row) => readUntil && isStored(row) && !isLaterThan(row, readUntil));
  const isWhole = lastRead >= 0 && rowsUpTo.slice(seen, lastRead).every(({ id }) => !idsAfterGap?.has(id));
  return isWhole ? heard : undefined;
}
