import { type RefObject, useState } from 'react';
import type { DisplayedMessage } from 'shared/core/modules/message';
import { isOwn, type MessageRows } from 'shared/core/modules/messageWindow';
import type { BidirectionalListHandle } from './BidirectionalList';
import { isStored } from './unreadLine';

/**
 * Remembers what somebody looks at beyond messages that they haven't seen. It counts as read once they have come back to
 * those, or have left them behind.
 */
export function useSeenBeyond(list: RefObject<BidirectionalListHandle<DisplayedMessage> | null>) {
  const [seenBeyond] = useState(() => {
    const ids = new Set<string>();
    /** The newest message of all, while they look at it, and if somebody else has written it. */
    let lastHeardId: string | undefined;
    return {
      /** The view ends with that row. */
      note({ messagesToDisplay, lastChunkIsInView }: MessageRows, inView: DisplayedMessage): void {
        const isAtEnd = lastChunkIsInView && inView === messagesToDisplay[0];
        lastHeardId = isAtEnd && !isOwn(inView) ? inView.id : undefined;
        for (const { id } of messagesToDisplay.slice(messagesToDisplay.indexOf(inView))) {
          if (list.current?.isAboveView(id)) return;
          ids.add(id);
        }
      },

      /** Whoever answers what others say at the end talks on there, and has left behind what stands above. */
      hasAnswered({ messagesToDisplay }: MessageRows): boolean {
        const [newest] = messagesToDisplay;
        const isAnswer = newest !== undefined && isOwn(newest) && lastHeardId !== undefined;
        return isAnswer && messagesToDisplay.find((row) => !isOwn(row))?.id === lastHeardId;
      },

      /** The last row that they have seen without a gap: whoever has read upwards knows what follows the view. */
      goOnFrom({ messagesToDisplay }: MessageRows, inView: DisplayedMessage): DisplayedMessage {
        lastHeardId = undefined;
        let last = inView;
        for (const row of messagesToDisplay.slice(0, messagesToDisplay.indexOf(inView)).reverse()) {
          if (isStored(row) && ids.has(row.id)) last = row;
          else if (!isOwn(row)) break;
        }
        return last;
      },
    };
  });
  return seenBeyond;
}
