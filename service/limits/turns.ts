type Waiting = { who: string; start: () => void };

/**
 * Lets only so many pieces of work run at once, of which one caller leaves a place to the others. Who came last is next:
 * somebody who scrolls waits for the pictures that are on the screen, not for those that have left it.
 */
export function createTurns(maximum: number) {
  const waiting: Waiting[] = [];
  const running: string[] = [];
  const mayStart = ({ who }: Waiting) =>
    running.length < maximum && running.filter((each) => each === who).length < maximum - 1;

  function startNext(): void {
    const next = waiting.findLast(mayStart);
    if (!next) return;
    waiting.splice(waiting.indexOf(next), 1);
    running.push(next.who);
    next.start();
  }

  return async function takeTurn<Result>(who: string, work: () => Promise<Result>): Promise<Result> {
    await new Promise<void>((start) => {
      waiting.push({ who, start });
      startNext();
    });
    try {
      return await work();
    } finally {
      running.splice(running.indexOf(who), 1);
      startNext();
    }
  };
}
