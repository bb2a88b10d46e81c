/** Runs asynchronous jobs one at a time, in the order in which they came. */
export class PromiseQueue {
  private last: Promise<unknown> = Promise.resolve();

  /** Settles as the job does. A job that fails holds up none of the others. */
  queue<Result>(job: () => Promise<Result>): Promise<Result> {
    const result = this.last.then(job);
    this.last = result.catch(() => {});
    return result;
  }
}
