type Fields = Readonly<Record<string, unknown>>;

export const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

const isFields = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Tells whether an equal item is in the list. */
function createFinder(list: readonly unknown[]): (item: unknown) => boolean {
  const texts = new Set(list.map((item) => JSON.stringify(item)));
  return (item) => texts.has(JSON.stringify(item));
}

function mergeList(before: readonly unknown[], now: readonly unknown[], stored: readonly unknown[]): unknown[] {
  const [wasHere, isHere, isStored] = [createFinder(before), createFinder(now), createFinder(stored)];
  return [
    ...stored.filter((item) => isHere(item) || !wasHere(item)),
    ...now.filter((item) => !wasHere(item) && !isStored(item)),
  ];
}

/** By user, room and column: what stands there is one thing, of which the newest counts. */
const DEPTH = 3;

function mergeFields(before: unknown, now: unknown, stored: unknown, depth: number): unknown {
  if (isSame(before, now)) return stored;
  if (depth === 0 || !isFields(now) || !isFields(stored)) return now;
  const known = isFields(before) ? before : {};
  const keys = Object.keys({ ...stored, ...now });
  return Object.fromEntries(keys.map((key) => [key, mergeFields(known[key], now[key], stored[key], depth - 1)]));
}

/**
 * Brings what one tab has changed into what is stored by now, to which the other tabs have added and from which they have
 * taken. Everything is plain JSON.
 */
export const mergeChanges = (before: unknown, now: unknown, stored: unknown): unknown =>
  Array.isArray(now) && Array.isArray(stored)
    ? mergeList(Array.isArray(before) ? before : [], now, stored)
    : mergeFields(before, now, stored, DEPTH);
