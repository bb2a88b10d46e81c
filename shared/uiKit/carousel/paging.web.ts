import type { ViewStyle } from 'react-native';
import type { Paging } from './paging';

/**
 * The list's own paging would let it rest on the empty space too that stands for pages which aren't drawn, so that a hard
 * flick turns several pages.
 */
export const paging: Paging = {
  isOfList: false,
  listStyle: { scrollSnapType: 'x mandatory' } as ViewStyle,
  pageStyle: { scrollSnapAlign: 'start', scrollSnapStop: 'always' } as ViewStyle,
  /** The pages there aren't drawn yet, and the browser would go straight back. By the next touch they are. */
  jumpTo(list, index) {
    const element = list?.getScrollableNode() as HTMLElement | undefined;
    if (!list || !element) return;
    element.style.scrollSnapType = 'none';
    const rest = () => element.style.removeProperty('scroll-snap-type');
    element.addEventListener('pointerdown', rest, { once: true });
    list.scrollToIndex({ index, animated: false });
  },
};
