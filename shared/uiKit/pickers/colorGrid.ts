import { PixelSize, Spacing } from '../theme';

export const COLOR_DOT_SIZE = PixelSize.S24;

/** Stands among the colours for the button that shows the rest of them. */
export const TOGGLE = 'toggle';

/**
 * Cuts the colours into lines as long as there is room. The first one ends with the toggle: the others are behind it.
 * Full lines reach from side to side, with the same margin on both sides of each colour.
 */
export function buildColorGrid(colors: readonly string[], width: number) {
  const perLine = Math.max(2, Math.floor(width / (COLOR_DOT_SIZE + Spacing.S8)));
  const items = [...colors.slice(0, perLine - 1), TOGGLE, ...colors.slice(perLine - 1)];
  const lines = Array.from({ length: Math.ceil(items.length / perLine) }, (_, line) =>
    items.slice(line * perLine, (line + 1) * perLine),
  );
  return { lines, margin: (width - perLine * COLOR_DOT_SIZE) / (perLine - 1) / 2 };
}
