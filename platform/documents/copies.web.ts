import { Timestamp } from 'firebase/firestore';

const ownerKey = 'zelfor-copies-owner';
const keyPrefix = 'zelfor-copy:';

let owner: string | undefined;

const isTimestamp = (value: unknown): value is object =>
  (value as { type?: unknown } | null)?.type === 'firestore/timestamp/1.0';

function removeAll(): void {
  for (const key of Object.keys(localStorage)) if (key.startsWith(keyPrefix)) localStorage.removeItem(key);
}

/**
 * Copies of the few documents that the first screen waits for. The library takes a tenth of a second to open its database
 * and reads them one after the other; these are there at once.
 */
export const copies = {
  /** They belong to whoever is signed in, and go with the sign-out. */
  claim(userId: string | undefined): void {
    owner = userId;
    if (localStorage.getItem(ownerKey) === (userId ?? null)) return;
    removeAll();
    if (userId) localStorage.setItem(ownerKey, userId);
    else localStorage.removeItem(ownerKey);
  },

  read<Value>(name: string): Value | undefined {
    const text = localStorage.getItem(keyPrefix + name);
    if (!text) return undefined;
    return JSON.parse(text, (_name, value) => (isTimestamp(value) ? Timestamp.fromJSON(value) : value));
  },

  /** Without a value there is no copy any more. */
  keep(name: string, value: object | undefined): void {
    // Another tab may have signed the user out a moment ago.
    if (!owner || localStorage.getItem(ownerKey) !== owner) return;
    const key = keyPrefix + name;
    localStorage.removeItem(key);
    if (!value) return;
    try {
      localStorage.setItem(key, JSON.stringify(value));
    } catch {
      // Full of workspaces that were left long ago.
      removeAll();
    }
  },
};
