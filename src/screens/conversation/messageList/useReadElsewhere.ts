import { type RefObject, useCallback, useRef } from 'react';
import type { DisplayedMessage } from 'shared/core/modules/message';
import type { ScrollInfo } from 'shared/core/modules/messageWindow';
import { useUpdate } from 'shared/uiKit/hooks';
import type { BidirectionalListHandle } from './BidirectionalList';
import { isLaterThan, type ReadPosition } from './unreadLine';

type Options = {
  /** Changes when the back end knows of more than the device did as the conversation opened. */
  lastRead: ReadPosition | undefined;
  list: RefObject<BidirectionalListHandle<DisplayedMessage> | null>;
  showMessage: (id: string, shouldAnimate: boolean) => Promise<void>;
  /** Of `showMessage`, which may take long. */
  cancel: () => void;
  onScroll: (info: ScrollInfo) => void;
  hasWritten: boolean;
};

/**
 * Goes on to where the user had stopped reading on another device. Whoever has begun to look around here, or to write, is
 * left in peace. Gives what is to be told of a hand that scrolls.
 */
export function useReadElsewhere({ lastRead, list, showMessage, cancel, onScroll, hasWritten }: Options) {
  const hasScrolled = useRef(false);
  const isOnWay = useRef(false);
  useUpdate(() => {
    const inView = list.current?.findNewestInView();
    const isAhead = lastRead && (!inView || isLaterThan(lastRead, inView));
    if (!isAhead || hasScrolled.current || hasWritten) return;
    isOnWay.current = true;
    showMessage(lastRead.id, false)
      .catch(console.error)
      .finally(() => {
        isOnWay.current = false;
      });
  }, [lastRead]);
  return useCallback(
    (info: ScrollInfo) => {
      hasScrolled.current = true;
      if (isOnWay.current) cancel();
      onScroll(info);
    },
    [cancel, onScroll],
  );
}
