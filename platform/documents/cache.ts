import {
  type Firestore,
  type FirestoreLocalCache,
  memoryLocalCache,
  memoryLruGarbageCollector,
} from 'firebase/firestore';
import { restoreDocuments } from './keptDocuments';

export { keepDocument, keepDocuments } from './keptDocuments';

/** The phone has no IndexedDB, the only place where the library keeps documents for the next start. */
export const createCache = (_userId: string | undefined): FirestoreLocalCache =>
  memoryLocalCache({ garbageCollector: memoryLruGarbageCollector() });

/** With a network, the app works just as well without what it knew. */
export const claimCache = (firestore: Firestore, userId: string | undefined): Promise<void> =>
  restoreDocuments(firestore, userId).catch((error) => console.error('Documents could not be restored.', error));
