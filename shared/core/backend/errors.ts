import { IdentityError } from 'platform/identity/identityError';

type NetworkFailure = { path: string; elapsedDurationMs: number; cause: unknown };

/** A request without an answer: it may be sent again once the network is back. */
export class NetworkError extends Error {
  override name = 'NetworkError';
  readonly path: string;
  /** From the start of the request until it failed. */
  readonly elapsedDurationMs: number;

  constructor(message: string, { path, elapsedDurationMs, cause }: NetworkFailure) {
    super(message, { cause });
    // Errors end in logs. The rest of an address may be a key, or the right to write a file.
    this.path = path.replace(/\?.*/, '');
    this.elapsedDurationMs = elapsedDurationMs;
  }
}

/** "code" says which rule refused; what else there is depends on it. */
export type HttpErrorDetails = { code?: string; [member: string]: unknown };

/**
 * Something answered for a back end that is down, or that went down over the request; or it gave up on a request of which
 * the network brought only the beginning.
 */
const gatewayStatuses: ReadonlySet<number> = new Set([408, 502, 503, 504]);

/** An answer that is no success. In most cases sending the same again would bring the same answer. */
export class HttpError extends Error {
  override name = 'HttpError';
  readonly errorCode?: string;

  constructor(
    readonly status: number,
    message: string,
    readonly details?: HttpErrorDetails,
  ) {
    super(message);
    this.errorCode = details?.code;
  }

  static isHttpErrorWithCode(error: unknown, code: string): error is HttpError {
    return error instanceof HttpError && error.errorCode === code;
  }

  /** The back end has already served this request: its answer was lost, the work is done. */
  static isRequestAlreadyMade(error: unknown): error is HttpError {
    return HttpError.isHttpErrorWithCode(error, 'DUPLICATE_REQUEST');
  }

  static isNetworkError(error: unknown): error is NetworkError {
    return error instanceof NetworkError;
  }

  /** Nobody knows whether the request was served. `untilAnswered` finds out. */
  static isWithoutAnswer(error: unknown): boolean {
    if (error instanceof HttpError) return gatewayStatuses.has(error.status);
    return error instanceof NetworkError;
  }

  /** The back end's disk is full. What is smaller may still find room. */
  static isWithoutRoom(error: unknown): boolean {
    return error instanceof HttpError && error.status === 507;
  }

  /**
   * Nobody has refused the request, which may not even have left for want of a token. Sent again later, as it is, it may
   * well succeed.
   */
  static isWorthRepeating(error: unknown): boolean {
    // Without being signed in one is refused whatever one asks, and so is whoever has asked for too much of late.
    if (error instanceof HttpError && [401, 429].includes(error.status)) return true;
    return HttpError.isWithoutAnswer(error) || HttpError.isWithoutRoom(error) || error instanceof IdentityError;
  }
}
