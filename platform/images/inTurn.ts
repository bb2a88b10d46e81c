let last: Promise<unknown> = Promise.resolve();

/**
 * Runs one piece of work after the other. A decoded photo takes 80 MB, and a user may send thirty at once: side by side
 * they would exhaust the device's memory.
 */
export function inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
  const result = last.then(work);
  last = result.catch(() => {});
  return result;
}
