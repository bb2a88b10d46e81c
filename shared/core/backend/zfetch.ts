import { NetworkError } from './errors';

/** One HTTP request. Resolves with whatever the server answers; rejects with a `NetworkError` when it doesn't. */
export async function zfetch(input: string | Request, options?: RequestInit): Promise<Response> {
  const startedAt = Date.now();
  try {
    return await fetch(input, options);
  } catch (cause) {
    throw new NetworkError(cause instanceof Error ? cause.message : String(cause), {
      path: typeof input === 'string' ? input : input.url,
      elapsedDurationMs: Date.now() - startedAt,
      cause,
    });
  }
}
