import type { FlashListRef } from '@shopify/flash-list';
import { type RefObject, useMemo, useRef } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import type { ScrollInfo } from 'shared/core/modules/messageWindow';
import { useLatest } from 'shared/uiKit/hooks';

const nowhere: ScrollInfo = { contentHeight: 0, scrollHeight: 0, scroll: 0 };

/** Nearer than this, the end is what one looks at. */
export const AT_END = 4;
type Scroll = () => Promise<void> | void;

/** The longest that a smooth scroll takes. */
const ON_WAY_MS = 1000;
/** So long after its first drawing, a list still goes to where it opens, whatever it's told. */
const OPENING_MS = 150;
/** So long after a list has opened, a slow phone still measures rows above the view. */
const MEASURING_MS = 3000;
/** Longer than one holds a message down for its menu. */
const HOLD_MS = 1000;

type Pause = { readonly end: Promise<void>; readonly finish: () => void };

function createPause(): Pause {
  let finish = () => {};
  const end = new Promise<void>((resolve) => {
    finish = resolve;
  });
  return { end, finish };
}

/**
 * Knows how far the list is from its newest end, and keeps what stands at the lower edge of the view there: when the
 * keyboard takes a part of the view, or when the rows above it or the last one grow.
 */
export function usePosition<Row>(
  list: RefObject<FlashListRef<Row> | null>,
  newestKey: string | undefined,
  onMove: (distance: number) => void,
) {
  const latest = useLatest({ newestKey, onMove });
  const state = useRef({ info: nowhere, distance: 0, newestKey });
  return useMemo(() => {
    let onWayUntil = 0;
    /** Set while the list is sent away from its end. */
    let leaving: { until: number } | undefined;
    /** Set once a list has opened elsewhere than at its end. */
    let start: { until: number; show: () => void } | undefined;
    const follow = (info: ScrollInfo) => {
      state.current.info = info;
      state.current.distance = info.scrollHeight - info.scroll - info.contentHeight;
      latest.current.onMove(state.current.distance);
    };
    /** Where the list is to go. It ends every scroll that it has begun, so it's sent there again after an earlier one. */
    let heading: Scroll | undefined;
    let scrollCount = 0;
    async function head(scroll: Scroll): Promise<void> {
      heading = scroll;
      if (opening) await opening.end;
      if (touch) await touch.end;
      // By then they may want to be elsewhere, or have taken the list in hand.
      if (heading !== scroll) return;
      scrollCount += 1;
      await scroll();
      scrollCount -= 1;
      if (heading && heading !== scroll) return head(heading);
      if (scrollCount === 0) heading = undefined;
    }
    /** Set while the list opens. */
    let opening: Pause | undefined;
    let openingTimer: ReturnType<typeof setTimeout>;
    function beginOpening(): void {
      clearTimeout(openingTimer);
      opening ??= createPause();
    }
    /** Set while a finger is on the list. The message that it holds down would slip away, and its menu not open. */
    let touch: Pause | undefined;
    const scrollToEnd = () => {
      // It may have waited for the finger.
      onWayUntil = Date.now() + ON_WAY_MS;
      return list.current?.scrollToEnd({ animated: true });
    };
    const look = () => {
      const { info } = state.current;
      follow({ ...info, scroll: list.current?.getAbsoluteLastScrollOffset() ?? info.scroll });
    };
    return {
      follow,
      look,
      getScrollInfo: () => state.current.info,
      getDistance: () => state.current.distance,
      isOnWayToEnd: () => Date.now() < onWayUntil,

      /** Smoothly, also when the view changes on the way: the composer gets smaller as a message leaves it. */
      goToEnd() {
        onWayUntil = Date.now() + ON_WAY_MS;
        leaving = undefined;
        start = undefined;
        return head(scrollToEnd);
      },

      /** Whoever takes the list in hand goes where they like. */
      stop() {
        onWayUntil = 0;
        heading = undefined;
        start = undefined;
      },

      /** Rows that are measured on the way to another place don't hold it back, however long a slow phone takes for them. */
      async leaveEnd(scroll: Scroll) {
        onWayUntil = 0;
        start = undefined;
        const departure = { until: Number.POSITIVE_INFINITY };
        leaving = departure;
        await head(scroll);
        departure.until = Date.now() + ON_WAY_MS;
      },

      onTouchStart() {
        touch = createPause();
        setTimeout(touch.finish, HOLD_MS);
      },

      onTouchEnd() {
        touch?.finish();
        touch = undefined;
      },

      /** For a list that begins anew, at its end or elsewhere. */
      restart(isAtEnd: boolean) {
        beginOpening();
        heading = undefined;
        leaving = undefined;
        start = undefined;
        state.current.distance = isAtEnd ? 0 : Number.POSITIVE_INFINITY;
        state.current.info = { ...state.current.info, scroll: 0 };
      },

      /**
       * For a list that has just been drawn, elsewhere than at its end where `show` leads. Rows that are measured late would
       * push it away from there.
       */
      open(show?: () => void) {
        if (show && !heading) start = { until: Date.now() + MEASURING_MS, show };
        beginOpening();
        openingTimer = setTimeout(() => {
          opening?.finish();
          opening = undefined;
        }, OPENING_MS);
      },

      onContentSizeChange(_width: number, scrollHeight: number) {
        const { distance, info, newestKey: newestKeyBefore } = state.current;
        const isSameEnd = newestKeyBefore === latest.current.newestKey;
        state.current.newestKey = latest.current.newestKey;
        if (start && Date.now() < start.until) {
          state.current.info = { ...info, scrollHeight };
          start.show();
          return look();
        }
        // What to do about new messages is for others to say. Earlier ones that come in above leave the end where it is.
        if (isSameEnd && distance <= AT_END && Date.now() >= (leaving?.until ?? 0)) {
          list.current?.scrollToOffset({ offset: scrollHeight, animated: false });
          return;
        }
        state.current.info = { ...info, scrollHeight };
        // The list has moved along with what stands in it, and says nothing of that.
        look();
      },

      onAreaLayout({ nativeEvent: { layout } }: LayoutChangeEvent) {
        const { contentHeight, scroll } = state.current.info;
        state.current.info = { ...state.current.info, contentHeight: layout.height };
        const change = contentHeight - layout.height;
        if (Date.now() < onWayUntil) {
          void scrollToEnd();
        } else if (contentHeight > 0 && change !== 0) {
          list.current?.scrollToOffset({ offset: Math.max(0, scroll + change), animated: false });
        }
      },
    };
  }, [list, latest]);
}
