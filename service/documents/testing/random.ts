/** Repeatable chance: the same seed gives the same picks. */
export function createRandom(seed: number) {
  let state = seed;
  const next = () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    // The unsigned shift comes before the division, so the result is at least 0 and below 1.
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  const below = (end: number) => Math.floor(next() * end);
  const pick = <Item>(items: readonly Item[]): Item => items[below(items.length)] as Item;
  return {
    below,
    pick,
    chance: (part: number) => next() < part,
    // The bound is inclusive: with most = 3 the length is 0, 1, 2 or 3.
    several: <Item>(most: number, make: () => Item): Item[] => Array.from({ length: below(most + 1) }, make),
  };
}
