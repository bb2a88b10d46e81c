import { Refusal } from '../http/refusal';
import { limits } from './figures';

export type Limited = keyof typeof limits;

export interface Budgets {
  /** Refuses what would be too much of late. */
  spend(use: Limited, who: string, amount?: number): void;
  /** Refuses when nothing is left, and uses nothing. */
  check(use: Limited, who: string): void;
  /** For what was done already, however much it was. */
  charge(use: Limited, who: string, amount: number): void;
  /** How many milliseconds to wait until there is something left. */
  waitFor(use: Limited, who: string): number;
  /** As if nothing had been used. */
  restore(use: Limited, who: string): void;
}

/** The client's authentication library knows the text. */
const tooMuch = () => new Refusal(429, 'TOO_MANY_ATTEMPTS_TRY_LATER');

const fewestToTidy = 1000;

/**
 * What each caller has used of the limits. It's forgotten with the process, whose end no caller can bring about. By a
 * time that runs on when the system's clock is set: everybody would wait until that has caught up.
 */
export function createBudgets(now = () => performance.now()): Budgets {
  /** When all that was used will have come back. */
  const restoredAt = new Map<string, number>();
  let sizeToTidy = fewestToTidy;

  function tidy(): void {
    if (restoredAt.size < sizeToTidy) return;
    for (const [key, time] of restoredAt) if (time <= now()) restoredAt.delete(key);
    sizeToTidy = Math.max(fewestToTidy, 2 * restoredAt.size);
  }

  const keyOf = (use: Limited, who: string) => `${use}: ${who}`;
  const timeToRestore = (use: Limited, who: string) => Math.max(0, (restoredAt.get(keyOf(use, who)) ?? 0) - now());
  const timeFor = (use: Limited, amount: number) => (amount * limits[use].within) / limits[use].amount;

  function charge(use: Limited, who: string, amount: number): void {
    restoredAt.set(keyOf(use, who), now() + timeToRestore(use, who) + timeFor(use, amount));
    tidy();
  }
  function requireLeft(use: Limited, who: string, amount: number): void {
    if (timeToRestore(use, who) + timeFor(use, amount) > limits[use].within) throw tooMuch();
  }

  return {
    charge,
    spend(use, who, amount = 1) {
      requireLeft(use, who, amount);
      charge(use, who, amount);
    },
    check: (use, who) => requireLeft(use, who, 1),
    waitFor: (use, who) => Math.max(0, timeToRestore(use, who) - limits[use].within),
    restore: (use, who) => void restoredAt.delete(keyOf(use, who)),
  };
}
