/**
 * Lets only so many pieces of work run at once. Who came last is next: somebody who scrolls waits for the pictures
 * that are on the screen, not for those that have left it.
 */
export function createTurns(maximum: number) {
  const waiting: (() => void)[] = [];
  let running = 0;
  return async function takeTurn<Result>(work: () => Promise<Result>): Promise<Result> {
    if (running === maximum) await new Promise<void>((resolve) => waiting.push(resolve));
    else running++;
    try {
      return await work();
    } finally {
      // Whoever waits takes over the place.
      const next = waiting.pop();
      if (next) next();
      else running--;
    }
  };
}
