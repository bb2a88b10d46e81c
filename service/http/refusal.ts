/** What a caller gets instead of a result: {"error": {"message", "details": {"code", …}}}. */
export class Refusal extends Error {
  override name = 'Refusal';
  constructor(
    readonly status: number,
    readonly code: string,
    message: string = code,
    readonly details: Readonly<Record<string, unknown>> = {},
    /** What was written until then stays. Any other refusal takes it back. */
    readonly keepsWork = false,
  ) {
    super(message);
  }
}

export const notFound = (what: string) => new Refusal(404, 'NotFound', `${what} not found`);
export const forbidden = () => new Refusal(403, 'Forbidden');
export const unauthenticated = () => new Refusal(401, 'Unauthenticated');
