import { Timestamp } from 'firebase/firestore';
import type { DocumentData } from './contract';

const ownerKey = 'zelfor-copies-owner';
const keyPrefix = 'zelfor-copy:';

let owner: string | undefined;

const isTimestamp = (value: unknown): value is object =>
  (value as { type?: unknown } | null)?.type === 'firestore/timestamp/1.0';

/**
 * Copies of the few documents that the first screen waits for. The library takes a tenth of a second to open its database
 * and reads them one after the other; these are there at once.
 */
export const copies = {
  /** They belong to whoever is signed in, and go with the sign-out. */
  claim(userId: string | undefined): void {
    owner = userId;
    if (localStorage.getItem(ownerKey) === (userId ?? null)) return;
    for (const key of Object.keys(localStorage)) if (key.startsWith(keyPrefix)) localStorage.removeItem(key);
    if (userId) localStorage.setItem(ownerKey, userId);
    else localStorage.removeItem(ownerKey);
  },

  read(path: string): DocumentData | undefined {
    const text = localStorage.getItem(keyPrefix + path);
    if (!text) return undefined;
    return JSON.parse(text, (_name, value) => (isTimestamp(value) ? Timestamp.fromJSON(value) : value));
  },

  keep(path: string, data: DocumentData | undefined): void {
    // Another tab may have signed the user out a moment ago.
    if (!owner || localStorage.getItem(ownerKey) !== owner) return;
    // An old copy would be worse than none, should there be no room for the new one.
    localStorage.removeItem(keyPrefix + path);
    if (data) localStorage.setItem(keyPrefix + path, JSON.stringify(data));
  },
};
