import { FetchProvider } from '@firebase/auth/internal';
import { fetchWithin } from '../internal/fetchWithin';

/** What the client library asks by itself, while the app waits: the renewal of the token and the account's state. */
const isOwnRequest = (url: string) => /\/(token|accounts:lookup)\?/.test(url);
const ownRequestLimitMs = 10_000;
const requestLimitMs = 60_000;

/**
 * The library asks after the account before it tells who is signed in. In a dead zone it would wait a minute for that,
 * with the app behind its splash screen; and it takes the answer of a failing server for a refusal, and signs the user
 * out. Both are lost connections here, and then the library goes by what the device knows.
 */
export function installTransport(): void {
  FetchProvider.initialize(async (input, init) => {
    const url = String(input);
    const response = await fetchWithin(isOwnRequest(url) ? ownRequestLimitMs : requestLimitMs, url, init);
    if (response.status >= 500) throw new TypeError(`The identity service failed: ${response.status}`);
    return response;
  });
}
