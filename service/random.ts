export type Random = {
  /** A whole number from `low` to `high`, both included. */
  between(low: number, high: number): number;
  pick<Item>(items: readonly [Item, ...Item[]] | readonly Item[]): Item;
  /** True in this part of the cases, from 0 to 1. */
  chance(part: number): boolean;
  /** None, or up to so many. */
  several<Item>(most: number, make: () => Item): Item[];
};

/** The same numbers for the same seed: a sample looks alike wherever it is filled, and a failed test can be repeated. */
export function createRandom(seed: number): Random {
  let state = seed + 0x9e3779b9;
  const next = () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  const between = (low: number, high: number) => low + Math.floor(next() * (high - low + 1));
  return {
    between,
    pick: <Item>(items: readonly Item[]) => items[between(0, items.length - 1)] as Item,
    chance: (part) => next() < part,
    several: (most, make) => Array.from({ length: between(0, most) }, make),
  };
}
