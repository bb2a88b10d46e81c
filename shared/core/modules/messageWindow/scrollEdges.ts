/** What a list reports as it is scrolled. */
export type ScrollInfo = {
  /** The height of the part that is in view. */
  contentHeight: number;
  /** The height of everything there is to scroll through. */
  scrollHeight: number;
  /** From the oldest end of the content to the top of the view. */
  scroll: number;
};

/** `threshold` is how near to an end the view has to come. */
export function detectEdgeFromScrollInfo({ contentHeight, scrollHeight, scroll }: ScrollInfo, threshold: number) {
  const bottom = scrollHeight - scroll - contentHeight;
  return { isBeforeBorder: scroll < threshold, isAfterBorder: bottom < threshold, top: scroll, bottom };
}
