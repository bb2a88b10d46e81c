import type { FlashListRef } from '@shopify/flash-list';
import { type RefObject, useMemo, useRef } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import type { ScrollInfo } from 'shared/core/modules/messageWindow';
import { useLatest } from 'shared/uiKit/hooks';

/** Nearer than this, the end is what one looks at. */
const AT_END = 4;

/**
 * Knows how far the list is from its newest end, and keeps what stands at the lower edge of the view there: when the
 * keyboard takes a part of the view, or when the last row grows.
 */
export function usePosition<Row>(
  list: RefObject<FlashListRef<Row> | null>,
  rowCount: number,
  onMove: (distance: number) => void,
) {
  const latest = useLatest({ rowCount, onMove });
  const state = useRef({ distance: 0, scroll: 0, viewHeight: 0, rowCount });
  return useMemo(() => {
    const setDistance = (distance: number) => {
      state.current.distance = distance;
      latest.current.onMove(distance);
    };
    return {
      getDistance: () => state.current.distance,

      /** For a list that begins anew, at its end or elsewhere. */
      restart(isAtEnd: boolean) {
        Object.assign(state.current, { distance: isAtEnd ? 0 : Number.POSITIVE_INFINITY, scroll: 0 });
      },

      follow({ contentHeight, scrollHeight, scroll }: ScrollInfo) {
        state.current.scroll = scroll;
        setDistance(scrollHeight - scroll - contentHeight);
      },

      onContentSizeChange(_width: number, height: number) {
        const { distance, scroll, viewHeight, rowCount: rowCountBefore } = state.current;
        const isSameRows = rowCountBefore === latest.current.rowCount;
        state.current.rowCount = latest.current.rowCount;
        // What to do about new rows is for others to say.
        if (isSameRows && distance <= AT_END) list.current?.scrollToOffset({ offset: height, animated: false });
        else setDistance(height - scroll - viewHeight);
      },

      onAreaLayout({ nativeEvent: { layout } }: LayoutChangeEvent) {
        const { scroll, viewHeight } = state.current;
        state.current.viewHeight = layout.height;
        const change = viewHeight - layout.height;
        if (viewHeight > 0 && change !== 0) {
          list.current?.scrollToOffset({ offset: Math.max(0, scroll + change), animated: false });
        }
      },
    };
  }, [list, latest]);
}
