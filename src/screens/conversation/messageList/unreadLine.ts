import type { UserRoom } from 'shared/core/domain/room';
import type { DisplayedMessage } from 'shared/core/modules/message';
import type { MessageRows } from 'shared/core/modules/messageWindow';

/** A row may stand for several similar logs: whoever has read one of them has read the row. */
export const isShownBy =
  (messageId: string) =>
  (row: DisplayedMessage): boolean =>
    row.id === messageId ||
    (row.type === 'log' && row.event.type === 'group' && row.event.messages.some(({ id }) => id === messageId));

/** How far somebody has read, by the back end's clock. */
export type ReadPosition = { readonly id: string; readonly createdAt: Date };

/** Nothing for somebody who isn't in the room. */
export const toReadPosition = (userRoom: UserRoom | undefined): ReadPosition | undefined =>
  userRoom?.lastReadMessageId === undefined
    ? undefined
    : { id: userRoom.lastReadMessageId, createdAt: userRoom.lastReadMessageCreatedAt };

export const isLaterThan = (one: ReadPosition, other: ReadPosition): boolean =>
  one.createdAt > other.createdAt || (one.createdAt.getTime() === other.createdAt.getTime() && one.id > other.id);

/** What waits to be sent has the time of this device. */
export const isStored = (row: DisplayedMessage): boolean => row.type === 'log' || row.sendingStatus === 'persisted';

/** Of the whole conversation. Nothing while the rows end earlier. */
export const findNewest = ({ messagesToDisplay, lastChunkIsInView }: MessageRows): DisplayedMessage | undefined =>
  lastChunkIsInView ? messagesToDisplay.find(isStored) : undefined;

/** Whether none of the messages since that position is missing before these rows. */
const doesReachBackTo = ({ messagesToDisplay, firstChunkIsInView }: MessageRows, position: ReadPosition) =>
  firstChunkIsInView || messagesToDisplay.some((row) => isStored(row) && !isLaterThan(row, position));

/**
 * The first message by somebody else after that position: the line that says "not read" stands above it. Nothing while
 * messages before it may still be missing.
 */
export function findFirstUnread(rows: MessageRows, readUntil: ReadPosition | undefined): string | undefined {
  if (!readUntil || !doesReachBackTo(rows, readUntil)) return undefined;
  const isUnread = (row: DisplayedMessage) =>
    row.type !== 'log' && row.isReply && isStored(row) && isLaterThan(row, readUntil);
  return rows.messagesToDisplay.findLast(isUnread)?.id;
}

/** Whether nobody else has said anything since. */
export const isReadToEnd = (rows: MessageRows, readUntil: ReadPosition): boolean =>
  rows.lastChunkIsInView && doesReachBackTo(rows, readUntil) && findFirstUnread(rows, readUntil) === undefined;

/** Whether unread messages stand above the view of somebody who had read until there. */
export function hasUnreadAbove(
  rows: MessageRows,
  readUntil: ReadPosition,
  isAboveView: (id: string) => boolean,
): boolean {
  const firstUnreadId = findFirstUnread(rows, readUntil);
  return firstUnreadId === undefined ? !doesReachBackTo(rows, readUntil) : isAboveView(firstUnreadId);
}

/**
 * The last row that somebody has behind them who had read until there: what they have written since is no news to them, and
 * logs, of which a busy site has many, don't keep them from it. Nothing while nothing is unread.
 */
export function findPlace(rows: MessageRows, readUntil: ReadPosition | undefined): string | undefined {
  const firstUnreadId = findFirstUnread(rows, readUntil);
  if (!firstUnreadId) return undefined;
  const firstUnread = rows.messagesToDisplay.findIndex(({ id }) => id === firstUnreadId);
  return rows.messagesToDisplay[firstUnread + 1]?.id;
}
