/**
 * Looks up the global `fetch` at each call, so a replacement counts.
 */
export const fetch = (input: string, init?: RequestInit): Promise<Response> => globalThis.fetch(input, init);
