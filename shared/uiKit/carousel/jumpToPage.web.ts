import type { JumpToPage } from './jumpToPage';

/**
 * A browser lets the list rest only on pages that are drawn, and goes straight back from others. So it may rest anywhere
 * until the next touch: by then the pages around are there.
 */
export const jumpToPage: JumpToPage = (list, index) => {
  const element = list?.getScrollableNode() as HTMLElement | undefined;
  if (!list || !element) return;
  element.style.scrollSnapType = 'none';
  const rest = () => element.style.removeProperty('scroll-snap-type');
  element.addEventListener('pointerdown', rest, { once: true });
  list.scrollToIndex({ index, animated: false });
};
