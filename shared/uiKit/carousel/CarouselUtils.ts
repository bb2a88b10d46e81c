export const CarouselUtils = {
  /** Whether the page is drawn: it's the focused one or beside it. */
  shouldRender: (index: number, focused: number): boolean => Math.abs(index - focused) <= 1,
  /** The pages that are drawn. The last one may be beyond the end. */
  getIndexesToRender: (index: number): readonly number[] => (index === 0 ? [0, 1] : [index - 1, index, index + 1]),
};
