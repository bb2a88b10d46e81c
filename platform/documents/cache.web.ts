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

const ownerKey = 'zelfor-documents-owner';

/** Without locks and the local storage, tabs could not agree on whose documents they keep. */
const canKeepDocuments = typeof indexedDB !== 'undefined' && 'locks' in navigator && hasLocalStorage;

/** Documents outlive the page for a signed-in user only. */
export const createCache = (userId: string | undefined): FirestoreLocalCache =>
  userId && canKeepDocuments
    ? persistentLocalCache({ tabManager: persistentMultipleTabManager() })
    : memoryLocalCache({ garbageCollector: memoryLruGarbageCollector() });

/** Of a cache that is being emptied: it belongs to nobody, and not even to "nobody is signed in". */
const noOwner = '';

const isOwnedBy = (userId: string | undefined) => localStorage.getItem(ownerKey) === (userId ?? null);

/**
 * All users of a browser share one cache, and reading from it asks for no rights. So it belongs to whoever is signed in,
 * and is emptied for anybody else and for nobody. Call it before `firestore` is first used.
 */
export async function claimCache(firestore: Firestore, userId: string | undefined): Promise<void> {
  // At most starts nothing has changed, and the lock would come only once the first screen is through.
  if (!canKeepDocuments || isOwnedBy(userId)) return;
  await navigator.locks.request(ownerKey, async () => {
    if (isOwnedBy(userId)) return;
    localStorage.setItem(ownerKey, noOwner);
    await clearIndexedDbPersistence(firestore);
    if (userId) localStorage.setItem(ownerKey, userId);
    else localStorage.removeItem(ownerKey);
  });
}
