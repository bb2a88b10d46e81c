import {
  clearIndexedDbPersistence,
  type Firestore,
  type FirestoreLocalCache,
  memoryLocalCache,
  memoryLruGarbageCollector,
  persistentLocalCache,
  persistentMultipleTabManager,
} from 'firebase/firestore';
import { hasLocalStorage } from '../internal/browser/hasLocalStorage';
import type { Client } from './cache';
import { goOnWhenFull, returnToDisk } from './fullBrowser';

const ownerKey = 'zelfor-documents-owner';

/** Without locks and the local storage, tabs could not agree on whose documents they keep. */
const canKeepDocuments = typeof indexedDB !== 'undefined' && 'locks' in navigator && hasLocalStorage;
if (canKeepDocuments) goOnWhenFull();

/** Documents outlive the page for a signed-in user only. */
export const createCache = (userId: string | undefined): FirestoreLocalCache =>
  userId && canKeepDocuments
    ? persistentLocalCache({ tabManager: persistentMultipleTabManager() })
    : memoryLocalCache({ garbageCollector: memoryLruGarbageCollector() });

/** Of a cache that is being emptied: it belongs to nobody, and not even to "nobody is signed in". */
const noOwner = '';

const isOwnedBy = (userId: string | undefined) => localStorage.getItem(ownerKey) === (userId ?? null);

const toOpenKey = (userId: string) => `${ownerKey}:${userId}`;

/** Lets go of the documents that this tab has had open. */
let close = () => {};

/**
 * Tells the other tabs that this one has the user's documents open. What is written into the local storage reaches them
 * a moment late, and a cache that is open can't be emptied: whoever tried would wait until this tab is closed.
 */
const keepOpen = (userId: string) =>
  new Promise<void>((noteOpen, reject) => {
    const closing = new Promise<void>((resolve) => {
      close = resolve;
    });
    const hold = () => {
      noteOpen();
      return closing;
    };
    navigator.locks.request(toOpenKey(userId), { mode: 'shared' }, hold).catch(reject);
  });

/** How the library notes the pages that use its cache, and those that it needn't wait for. */
const PAGE_PREFIX = 'firestore_clients_';
const GONE_PREFIX = 'firestore_zombie_';

/**
 * One page asks the back end for all of them. After one that was killed, the library would wait up to nine seconds for it
 * before it asks anything. So whoever opens the cache when nobody else has it tells the library that the others are gone.
 */
async function noteGonePages(userId: string): Promise<void> {
  // Listed before the lock: a page that starts meanwhile isn't among them.
  const pages = Object.keys(localStorage).filter((key) => key.startsWith(PAGE_PREFIX));
  if (pages.length === 0) return;
  await navigator.locks.request(toOpenKey(userId), { ifAvailable: true }, (lock) => {
    if (!lock) return;
    for (const page of pages) {
      // In this order there is always room.
      localStorage.removeItem(page);
      localStorage.setItem(page.replace(PAGE_PREFIX, GONE_PREFIX), '');
    }
  });
}

/**
 * A page may end while the library opens the database, in which it stands by then as the one that asks for all. The library
 * notes the end of a page only later on, and the next one would wait as after one that was killed.
 */
export async function watchOpening({ persistenceKey, clientId }: Client, opening: Promise<void>): Promise<void> {
  if (!persistenceKey) return opening;
  const noteGone = () => localStorage.setItem(`${GONE_PREFIX}${persistenceKey}_${clientId}`, '');
  addEventListener('pagehide', noteGone);
  await opening.finally(() => removeEventListener('pagehide', noteGone));
}

/** Whether another tab has the cache open for this user, or for nobody's sake for any. Call it with the owner's lock. */
async function isOpenElsewhere(userId: string | undefined): Promise<boolean> {
  const { held = [], pending = [] } = await navigator.locks.query();
  const ownId = held.find(({ name }) => name === ownerKey)?.clientId;
  const isMeant = (name = '') => (userId ? name === toOpenKey(userId) : name.startsWith(toOpenKey('')));
  return [...held, ...pending].some(({ name, clientId }) => clientId !== ownId && isMeant(name));
}

/**
 * All users of a browser share one cache, and reading from it asks for no rights. So it belongs to whoever is signed in,
 * and is emptied for anybody else and for nobody, by the last tab that hears of a sign-out. Call it before `firestore` is
 * first used, and once the former one is closed.
 */
export async function claimCache(firestore: Firestore, userId: string | undefined): Promise<void> {
  if (!canKeepDocuments) return;
  close();
  returnToDisk();
  // At most starts nothing has changed, and the lock would come only once the first screen is through.
  if (isOwnedBy(userId)) {
    if (userId) {
      await noteGonePages(userId);
      keepOpen(userId).catch(console.error);
    }
    return;
  }
  await navigator.locks.request(ownerKey, async () => {
    if (!isOwnedBy(userId) && !(await isOpenElsewhere(userId))) {
      localStorage.setItem(ownerKey, noOwner);
      await clearIndexedDbPersistence(firestore);
      if (userId) localStorage.setItem(ownerKey, userId);
      else localStorage.removeItem(ownerKey);
    }
    if (userId) await keepOpen(userId);
  });
}
