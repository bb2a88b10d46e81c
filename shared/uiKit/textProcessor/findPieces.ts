/** What was found in a text, for whoever is told of a press on it. */
export type TextMatch = { readonly matchedText: string };

export type TextPattern = {
  /** With the global flag. */
  pattern: RegExp;
  /** Only paints what it finds: links that may hold painted words are found all the same. */
  isPaint?: boolean;
  mayHoldPaint?: boolean;
  /** Tells what is meant among all that looks like it. */
  isMeant?: (matchedText: string) => boolean;
};

export type TextPiece<Pattern> = {
  readonly text: string;
  /** Where the piece begins in the whole text. */
  readonly start: number;
  /** Nothing for plain text. */
  readonly found?: { readonly by: Pattern; readonly match: TextMatch; readonly groups: readonly string[] };
};

/** Stands for each character that belongs to a match: no pattern takes it for a letter, a digit or a space. */
const TAKEN = '\ufffc';

function take(text: string, matches: readonly RegExpExecArray[]): string {
  if (matches.length === 0) return text;
  let end = 0;
  const parts = matches.map((match) => {
    const before = text.slice(end, match.index);
    end = match.index + match[0].length;
    return before + TAKEN.repeat(match[0].length);
  });
  return parts.join('') + text.slice(end);
}

function cutAtMatches<Pattern extends TextPattern>(text: string, patterns: readonly Pattern[]): TextPiece<Pattern>[] {
  const found: NonNullable<TextPiece<Pattern>['found']>[] = [];
  /** For each character the number of its match, counted from 1. */
  const owners = new Uint32Array(text.length);
  let free = text;
  let freeOrPainted = text;
  for (const by of patterns) {
    const source = by.mayHoldPaint ? freeOrPainted : free;
    // A copy: whoever else uses the pattern may have left it in the middle of another text.
    const matches = [...source.matchAll(new RegExp(by.pattern))].filter(
      ([matched]) => matched !== '' && (by.isMeant?.(matched) ?? true),
    );
    for (const match of matches) {
      const end = match.index + match[0].length;
      const matchedText = text.slice(match.index, end);
      found.push({ by, match: { matchedText }, groups: [matchedText, ...match.slice(1)] });
      for (let at = match.index; at < end; at += 1) owners[at] ||= found.length;
    }
    free = take(free, matches);
    if (!by.isPaint) freeOrPainted = take(freeOrPainted, matches);
  }

  const pieces: TextPiece<Pattern>[] = [];
  for (let start = 0, end = 0; start < text.length; start = end) {
    const owner = owners[start] ?? 0;
    while (end < text.length && owners[end] === owner) end += 1;
    pieces.push({ text: text.slice(start, end), start, found: found[owner - 1] });
  }
  return pieces;
}

/**
 * Cuts a text at what the patterns find. They are asked in their order, and each character belongs to the first that
 * found it. The time grows with the text's length, however much is found.
 */
export function findPieces<Pattern extends TextPattern>(
  text: string,
  patterns: readonly Pattern[],
): readonly TextPiece<Pattern>[] {
  try {
    return cutAtMatches(text, patterns);
  } catch (error) {
    // The words matter more than the links in them.
    console.warn('A text is shown without its links', error);
    return [{ text, start: 0 }];
  }
}
