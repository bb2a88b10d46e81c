import { setTimeout } from 'node:timers/promises';
import type { Budgets } from '.';

/** Does it, and puts the time down to whoever asked for it. */
export function workFor<Result>(budgets: Budgets, who: string, work: () => Result): Result {
  const startedAt = performance.now();
  try {
    return work();
  } finally {
    budgets.charge('work', who, performance.now() - startedAt);
  }
}

/**
 * Whoever has kept everybody waiting for long now waits in turn. Nothing is refused: a phone that sends what it has
 * queued would take that for final.
 */
export async function takeTurn(budgets: Budgets, who: string): Promise<void> {
  for (let pause = budgets.waitFor('work', who); pause > 0; pause = budgets.waitFor('work', who)) {
    await setTimeout(pause);
  }
}
