import type { FirestoreLocalCache } from 'firebase/firestore';
import { type Client, watchOpening } from './cache';

type Listing = { forEach(visit: unknown): void };

/** Documents as they are with what the app has written into them and the back end doesn't have yet. */
type LocalDocuments = {
  populateOverlays(transaction: object, overlays: object, documents: Listing): object;
  recalculateAndSaveOverlays(transaction: object, documents: Listing): object;
};

type Persistence = Client & { runTransaction(action: string, ...rest: unknown[]): Promise<unknown> };

type Components = {
  persistence: Persistence;
  localStore: { localDocuments: LocalDocuments };
  initialize(settings: object): Promise<void>;
};

type Source = { _offlineComponentProvider: { build(online: object): Components } };

const nothing: Listing = [];

/** Another user gets other documents of the same kind, so it's said of all. */
function expectNoWrites(documents: LocalDocuments): void {
  const { populateOverlays, recalculateAndSaveOverlays } = documents;
  Object.assign(Object.getPrototypeOf(documents), {
    populateOverlays(transaction: object, overlays: object) {
      return populateOverlays.call(this, transaction, overlays, nothing);
    },
    recalculateAndSaveOverlays(transaction: object) {
      return recalculateAndSaveOverlays.call(this, transaction, nothing);
    },
  });
}

/** What arrives is noted as just used when it's stored, and needn't be once more when it shows. */
function noteUseOnce(persistence: Persistence): void {
  const { runTransaction } = persistence;
  let last = '';
  persistence.runTransaction = async (action, ...rest) => {
    const isNoted = action === 'notifyLocalViewChanges' && last === 'Apply remote event';
    last = action;
    if (!isNoted) return runTransaction.call(persistence, action, ...rest);
  };
}

/**
 * The library stores a list document by document, and whatever else is opened waits for the last. The app writes by calls
 * alone, which saves it three of the seven steps for each.
 */
export function forReadingOnly(cache: FirestoreLocalCache): FirestoreLocalCache {
  const { _offlineComponentProvider: provider } = cache as unknown as Source;
  const { build } = provider;
  provider.build = (online) => {
    const components = build(online);
    const { initialize } = components;
    components.initialize = async (settings) => {
      const opening = initialize.call(components, settings);
      await watchOpening(components.persistence, opening);
      expectNoWrites(components.localStore.localDocuments);
      noteUseOnce(components.persistence);
    };
    return components;
  };
  return cache;
}
