import {
  type Firestore,
  type FirestoreLocalCache,
  memoryLocalCache,
  memoryLruGarbageCollector,
} from 'firebase/firestore';

/** The phone has no IndexedDB, the only place where the library keeps documents for the next start. */
export const createCache = (_userId: string | undefined): FirestoreLocalCache =>
  memoryLocalCache({ garbageCollector: memoryLruGarbageCollector() });

export const claimCache = async (_firestore: Firestore, _userId: string | undefined): Promise<void> => {};
