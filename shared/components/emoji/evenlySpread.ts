/** The side of an emoji's cell. */
export const EMOJI_WIDTH = 40;

/** As many cells as fit with at least that gap. What room is left widens the gaps. */
export function evenlySpread(availableWidth: number, cellWidth: number, smallestGap: number) {
  const numColumns = Math.floor((availableWidth + smallestGap) / (cellWidth + smallestGap));
  return { numColumns, gap: (availableWidth - numColumns * cellWidth) / (numColumns - 1) };
}
