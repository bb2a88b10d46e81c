import type { DisplayedMessage } from 'shared/core/modules/message';
import type { MessageRows } from 'shared/core/modules/messageWindow';
import { nullId } from 'shared/core/runtime/helpers';

/** A row may stand for several similar logs: whoever has read one of them has read the row. */
export const isShownBy =
  (messageId: string) =>
  (row: DisplayedMessage): boolean =>
    row.id === messageId ||
    (row.type === 'log' && row.event.type === 'group' && row.event.messages.some(({ id }) => id === messageId));

/** The line that says "not read" stands right below one row, or above the room's first. */
export type UnreadLine = { readonly below?: string; readonly above?: string };

const noLine: UnreadLine = {};

/** What arrives after `visibleSince` is read as it comes. */
export function findUnreadLine(
  { messagesToDisplay: rows, firstChunkIsInView }: MessageRows,
  lastReadMessageId: string | undefined,
  visibleSince: number,
): UnreadLine {
  if (lastReadMessageId === undefined) return noLine;
  const wasThere = (row: DisplayedMessage | undefined) => row && row.createdAt.getTime() < visibleSince;
  if (lastReadMessageId === nullId) {
    const oldest = rows.at(-1);
    return firstChunkIsInView && wasThere(oldest) ? { above: oldest?.id } : noLine;
  }
  const lastRead = rows.findIndex(isShownBy(lastReadMessageId));
  const firstUnread = rows[lastRead - 1];
  if (firstUnread?.type === 'log' || !wasThere(firstUnread)) return noLine;
  return { below: rows[lastRead]?.id };
}
