export type TaggedPiece = string | { readonly tag: string; readonly pieces: readonly TaggedPiece[] };

type OpenPair = { readonly tag: string; readonly opening: string; readonly pieces: TaggedPiece[] };

/**
 * Cuts a text at its tags, such as "by <bold>Ada</bold>". People's own words are in it too: only a complete pair of a
 * wanted name is a tag, and a room called "Slab <2 m" stays as it is.
 */
export function cutAtTags(text: string, wanted: readonly string[]): readonly TaggedPiece[] {
  const whole: OpenPair = { tag: '', opening: '', pieces: [] };
  const open = [whole];
  const innermost = () => open[open.length - 1] ?? whole;
  /** What was taken for an opening tag has no end: it's text. */
  const giveUp = () => {
    const pair = open.pop();
    if (pair) innermost().pieces.push(pair.opening, ...pair.pieces);
  };
  for (const part of text.split(/(<\/?[A-Za-z0-9]+>)/)) {
    const tag = /^<\/?([A-Za-z0-9]+)>$/.exec(part)?.[1];
    const isClosing = part.startsWith('</');
    if (tag === undefined || !wanted.includes(tag) || (isClosing && !open.some((pair) => pair.tag === tag))) {
      if (part) innermost().pieces.push(part);
    } else if (isClosing) {
      while (innermost().tag !== tag) giveUp();
      const pieces = open.pop()?.pieces ?? [];
      innermost().pieces.push({ tag, pieces });
    } else {
      open.push({ tag, opening: part, pieces: [] });
    }
  }
  while (open.length > 1) giveUp();
  return whole.pieces;
}
