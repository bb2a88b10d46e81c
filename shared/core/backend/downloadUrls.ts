import { getEnvironment, getHostUrl, hasOwnBackEnd } from '../runtime/environment';

/** A local back end writes into the addresses how it was called when it stored the file. That may have changed since. */
const LOCAL_STORAGE_ORIGIN = /^https?:\/\/[^/]+(?=\/storage\/)/;
const LOOPBACK_ORIGIN = /^http:\/\/(?:localhost|127\.0\.0\.1)(?::\d+)?(?=\/|$)/;

/** Gives the URL back. One that no server can answer is a developer's mistake. */
export function parseRemotePath(url: string): string {
  if (!/^https?:\/\//.test(url)) {
    console.warn(`Trying to parse remote path that does not start with http scheme ${url}`);
  }
  return url;
}

/**
 * Makes a stored file's address fit for this device. A local back end writes the name by which it knows itself, and a
 * phone beside it knows it by another one.
 */
export function prepareDownloadUrl(url: string): string;
export function prepareDownloadUrl(url: string | undefined): string | undefined;
export function prepareDownloadUrl(url: string | undefined): string | undefined {
  if (!url || !hasOwnBackEnd()) return url;
  const { STORAGE_HOST } = getEnvironment();
  const storageHost = LOCAL_STORAGE_ORIGIN.exec(url)?.[0] ?? (STORAGE_HOST || LOOPBACK_ORIGIN.exec(url)?.[0]);
  if (!storageHost || !url.startsWith(storageHost)) return url;
  return parseRemotePath(`${getHostUrl()}${url.slice(storageHost.length)}`);
}
