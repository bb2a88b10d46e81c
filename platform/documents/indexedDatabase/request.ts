/** An answer to come. The library says what it listens to right after asking. */
export class Request<Result = unknown> {
  result?: Result;
  error: unknown = null;
  onsuccess?: (event: { target: Request<Result> }) => void;
  onerror?: (event: { target: Request<Result> }) => void;

  fail(error: unknown): void {
    this.error = error;
    this.onerror?.({ target: this });
  }
}

/** Adds a step to a transaction, whose request is told the result. */
export type Ask = <Result>(run: () => Result, request?: Request<Result>) => Request<Result>;
