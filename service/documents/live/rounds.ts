import { setImmediate } from 'node:timers';

/** Short enough that nobody feels it, and long enough for hundreds of listeners to hear of a message at once. */
export const sliceMs = 15;

/**
 * Serves whoever has something coming, one after the other, and lets everything else in between when that takes long. An
 * item that needs more than one turn is added again by `serve`, and is last in line then.
 */
export function createRounds<Item>(serve: (item: Item) => void) {
  const due = new Set<Item>();
  let state: 'resting' | 'serving' | 'paused' = 'resting';

  function go(): void {
    state = 'serving';
    const end = performance.now() + sliceMs;
    for (const item of due) {
      due.delete(item);
      try {
        serve(item);
      } catch (error) {
        console.error('A listener could not be served', error);
      }
      if (due.size === 0 || performance.now() < end) continue;
      state = 'paused';
      setImmediate(go);
      return;
    }
    state = 'resting';
  }

  return (items: Iterable<Item>): void => {
    for (const item of items) due.add(item);
    if (state === 'resting') go();
  };
}
