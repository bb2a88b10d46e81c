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
    let lastHeard: { readonly id: string; readonly sent: number } | undefined;
    return {
      /** The view ends with that row. `sent` counts what they have written here. */
      note({ messagesToDisplay, lastChunkIsInView }: MessageRows, inView: DisplayedMessage, sent: number): void {
        const isAtEnd = lastChunkIsInView && inView === messagesToDisplay[0];
        lastHeard = isAtEnd && !isOwn(inView) ? { id: inView.id, sent } : undefined;
        for (const { id } of messagesToDisplay.slice(messagesToDisplay.indexOf(inView))) {
          if (list.current?.isAboveView(id)) return;
          ids.add(id);
        }
      },

      /**
       * Whoever answers what others say at the end talks on there, be it with an emoji, and has left behind what stands above.
       * What they had sent before they came may show only now.
       */
      hasAnswered({ messagesToDisplay }: MessageRows, sent: number, userId = ''): boolean {
        const [newest] = messagesToDisplay;
        if (!newest || !lastHeard) return false;
        if (newest.id === lastHeard.id) return newest.type !== 'log' && userId in newest.reactions;
        const isAnswer = isOwn(newest) && sent > lastHeard.sent;
        return isAnswer && messagesToDisplay.find((row) => !isOwn(row))?.id === lastHeard.id;
      },

      /** The last row that they have seen without a gap: whoever has read upwards knows what follows the view. */
      goOnFrom({ messagesToDisplay }: MessageRows, inView: DisplayedMessage): DisplayedMessage {
        lastHeard = undefined;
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
