/**
 * Keeps callbacks and calls them in the order they were added.
 */
export type Listeners<Values extends unknown[]> = {
  readonly size: number;
  /** Returns what removes the listener. */
  add(listener: (...values: Values) => void): () => void;
  notify(...values: Values): void;
};

export function createListeners<Values extends unknown[] = []>(): Listeners<Values> {
  const entries = new Set<{ listener: (...values: Values) => void }>();
  return {
    get size() {
      return entries.size;
    },
    add(listener) {
      // Wrapped, so that a function added twice is called twice and each remover takes away one.
      const entry = { listener };
      entries.add(entry);
      return () => void entries.delete(entry);
    },
    notify(...values) {
      // A copy: listeners may come or go during the round.
      for (const { listener } of [...entries]) listener(...values);
    },
  };
}
