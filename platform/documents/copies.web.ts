import { Timestamp } from 'firebase/firestore';
import { hasLocalStorage } from '../internal/browser/hasLocalStorage';

const ownerKey = 'zelfor-copies-owner';
const keyPrefix = 'zelfor-copy:';

/** Of what is kept under a name. Another one makes the copies of earlier versions of the app go. */
const FORM = 2;

/**
 * The sign-in lies in the same storage, which takes some five million letters, and without room to renew itself it would
 * fail. The copies of a big workspace take a tenth of this.
 */
const MOST_LETTERS = 1_000_000;

let owner: string | undefined;

const isTimestamp = (value: unknown): value is object =>
  (value as { type?: unknown } | null)?.type === 'firestore/timestamp/1.0';

const listKeys = () => Object.keys(localStorage).filter((key) => key.startsWith(keyPrefix));

function removeAll(): void {
  for (const key of listKeys()) localStorage.removeItem(key);
}

/** Where there is no room, there is no copy. */
function write(key: string, text: string): void {
  try {
    localStorage.setItem(key, text);
  } catch {
    removeAll();
  }
}

/** Another tab may have signed the user out a moment ago, and somebody else in. */
const isOwned = () => owner !== undefined && localStorage.getItem(ownerKey) === owner;

/**
 * Copies of the few documents that the first screen waits for. The library takes a tenth of a second to open its database
 * and reads them one after the other; these are there at once.
 */
export const copies = {
  /** They belong to whoever is signed in, and go with the sign-out. */
  claim(userId: string | undefined): void {
    if (!hasLocalStorage) return;
    owner = userId && `${userId} ${FORM}`;
    if (localStorage.getItem(ownerKey) === (owner ?? null)) return;
    removeAll();
    if (owner) write(ownerKey, owner);
    else localStorage.removeItem(ownerKey);
  },

  read<Value>(name: string): Value | undefined {
    const text = isOwned() && localStorage.getItem(keyPrefix + name);
    if (!text) return undefined;
    return JSON.parse(text, (_name, value) => (isTimestamp(value) ? Timestamp.fromJSON(value) : value));
  },

  /** Without a value there is no copy any more. */
  keep(name: string, value: object | undefined): void {
    if (!isOwned()) return;
    const key = keyPrefix + name;
    localStorage.removeItem(key);
    if (!value) return;
    const text = JSON.stringify(value);
    const sizes = listKeys().map((other) => [other, localStorage.getItem(other)?.length ?? 0] as const);
    let letters = text.length;
    // It fills with long lists, of other filters or of workspaces that were left long ago. The short copies stay.
    for (const [other, size] of sizes.sort(([, one], [, another]) => one - another)) {
      letters += size;
      if (letters > MOST_LETTERS) localStorage.removeItem(other);
    }
    if (text.length <= MOST_LETTERS) write(key, text);
  },
};
