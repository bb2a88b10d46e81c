import { deleteDatabaseSync, openDatabaseSync } from 'expo-sqlite';
import {
  clearIndexedDbPersistence,
  type Firestore,
  type FirestoreLocalCache,
  memoryLocalCache,
  memoryLruGarbageCollector,
  persistentLocalCache,
  persistentSingleTabManager,
} from 'firebase/firestore';
import { storage } from '../storage';
import { createIndexedDatabase, KeyRange } from './indexedDatabase';

const ownerKey = 'documentsOwner';

const toFileName = (name: string) => `${name.replace(/\W+/g, '-')}.db`;

/** The library looks for it among the globals. If the file can't be opened, it says so and goes on in memory. */
const indexedDB = createIndexedDatabase({
  open: (name) => openDatabaseSync(toFileName(name)),
  remove: (name) => deleteDatabaseSync(toFileName(name)),
});
Object.assign(globalThis, { indexedDB, IDBKeyRange: KeyRange });

/** Documents outlive the app for a signed-in user only. */
export const createCache = (userId: string | undefined): FirestoreLocalCache =>
  userId
    ? persistentLocalCache({ tabManager: persistentSingleTabManager({ forceOwnership: true }) })
    : memoryLocalCache({ garbageCollector: memoryLruGarbageCollector() });

/** How the library calls whoever has its database open. In memory there is none. */
export type Client = { readonly persistenceKey?: string; readonly clientId?: string };

/** The app has its database for itself. */
export const watchOpening = (_client: Client, opening: Promise<void>): Promise<void> => opening;

/**
 * All users of a phone share one cache, and reading from it asks for no rights. So it belongs to whoever is signed in,
 * and is emptied for anybody else and for nobody. Call it before `firestore` is first used.
 */
export async function claimCache(firestore: Firestore, userId: string | undefined): Promise<void> {
  if ((await storage.getItem(ownerKey)) === userId) return;
  await clearIndexedDbPersistence(firestore);
  await storage.setItem(ownerKey, userId);
}
