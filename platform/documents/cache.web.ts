import {
  clearIndexedDbPersistence,
  type DocumentSnapshot,
  type Firestore,
  type FirestoreLocalCache,
  memoryLocalCache,
  memoryLruGarbageCollector,
  persistentLocalCache,
  persistentMultipleTabManager,
  type QuerySnapshot,
} from 'firebase/firestore';

const ownerKey = 'zelfor-documents-owner';

/** Without locks, tabs could not agree on whose documents they keep. */
const canKeepDocuments = typeof indexedDB !== 'undefined' && 'locks' in navigator;

/** Documents outlive the page for a signed-in user only. */
export const createCache = (userId: string | undefined): FirestoreLocalCache =>
  userId && canKeepDocuments
    ? persistentLocalCache({ tabManager: persistentMultipleTabManager() })
    : memoryLocalCache({ garbageCollector: memoryLruGarbageCollector() });

/**
 * All users of a browser share one cache, and reading from it asks for no rights. So it belongs to the last one who
 * signed in, and whoever comes next finds it empty. Call it before `firestore` is first used.
 */
export async function claimCache(firestore: Firestore, userId: string | undefined): Promise<void> {
  if (!userId || !canKeepDocuments) return;
  await navigator.locks.request(ownerKey, async () => {
    if (localStorage.getItem(ownerKey) === userId) return;
    await clearIndexedDbPersistence(firestore);
    localStorage.setItem(ownerKey, userId);
  });
}

/** The library does it. */
export const keepDocument = (_document: DocumentSnapshot): void => {};
export const keepDocuments = (_result: QuerySnapshot): void => {};
