import type { InputPartition } from 'shared/core/domain/message';

/** About what the first lines of a card hold. */
const IN_SIGHT = 150;
const BEFORE_MATCH = 40;

/** A long text from shortly before what was found in it: the first lines are all that is seen of it. */
export function startNearMatch(text: readonly InputPartition[], matches: readonly string[]): readonly InputPartition[] {
  let length = 0;
  for (const [index, part] of text.entries()) {
    if (part.type !== 'text') continue;
    const { content } = part;
    const places = matches.map((match) => content.indexOf(match)).filter((place) => place >= 0);
    if (places.length === 0) {
      length += content.length;
      continue;
    }
    const place = Math.min(...places);
    if (length + place <= IN_SIGHT) return text;
    const start = content.indexOf(' ', Math.max(0, place - BEFORE_MATCH)) + 1;
    const rest = content.slice(start > 0 && start <= place ? start : place);
    return [{ type: 'text', content: `… ${rest}` }, ...text.slice(index + 1)];
  }
  return text;
}
