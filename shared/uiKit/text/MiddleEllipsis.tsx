import { Text as NativeText, type TextProps, type TextStyle } from 'react-native';

/** Enough for what tells files apart: a number and the extension. */
const ENDING_LENGTH = 10;

/** What the beginning keeps in the narrowest box, in widths of a wide letter: some five letters. */
const LEAST_BEGINNING = 3;

// Beside others, it gives way to them.
const row = { display: 'flex', flexDirection: 'row', minWidth: 0 } as const;
const piece = { whiteSpace: 'pre', overflow: 'hidden' } as TextStyle;
const beginning = { ...piece, flexShrink: 10_000, textOverflow: 'ellipsis' } as TextStyle;
// Once the beginning gives way no more, the end loses its own first letters.
const ending = { ...piece, flexShrink: 1, display: 'flex', justifyContent: 'flex-end' } as TextStyle;

/** Where the end begins: with a whole word, if one begins soon. */
function findCut(letters: readonly string[]): number {
  const cut = Math.max(letters.length - ENDING_LENGTH, Math.ceil(letters.length / 2));
  const nextWord = letters.indexOf(' ', cut - 1) + 1;
  return nextWord > 0 && nextWord - cut <= ENDING_LENGTH / 2 ? nextWord : cut;
}

/** Browsers cut texts at their end only, so here the end is a piece of its own. */
export function MiddleEllipsis({ children, style, numberOfLines: _, ...props }: TextProps & { children: string }) {
  const letters = Array.from(children);
  const cut = findCut(letters);
  // No wider than narrow letters are, or a short name would have a gap.
  const minWidth = `${Math.min(cut / 4, LEAST_BEGINNING)}em` as unknown as number;
  return (
    // Read out, the two pieces would be two words.
    <NativeText accessibilityLabel={children} {...props} style={[style, row]}>
      <NativeText style={[beginning, { minWidth }]}>{letters.slice(0, cut).join('')}</NativeText>
      <NativeText style={ending}>{letters.slice(cut).join('')}</NativeText>
    </NativeText>
  );
}
