import type { FirestoreLocalCache } from 'firebase/firestore';
import { type Client, watchOpening } from './cache';

type Listing = { forEach(visit: unknown): void };

/** Documents as they are with what the app has written into them and the back end doesn't have yet. */
type LocalDocuments = {
  populateOverlays(transaction: object, overlays: object, documents: Listing): object;
  recalculateAndSaveOverlays(transaction: object, documents: Listing): object;
};

/** Goes on once the database has done what was asked before. */
type Step = { next(go: () => Step): Step };

/** The documents that a transaction is about to store. */
type Buffer = {
  changes: { forEach(visit: (key: object, document: object) => void): void };
  applyChanges(transaction: object): Step;
};

type Persistence = Client & {
  runTransaction(action: string, ...rest: unknown[]): Promise<unknown>;
  getRemoteDocumentCache(): { newChangeBuffer(options?: object): Buffer };
  /** Knows which documents each list has. */
  getTargetCache(): { addMatchingKeys(transaction: object, keys: Listing, targetId: number): Step };
};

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

/** More of them would hold up a phone for longer than a tap may wait. */
const MOST_AT_ONCE = 50;

function doInParts<Item>(items: readonly Item[], act: (part: readonly Item[]) => Step): Step {
  const step = act(items.slice(0, MOST_AT_ONCE));
  const rest = items.slice(MOST_AT_ONCE);
  return rest.length === 0 ? step : step.next(() => doInParts(rest, act));
}

/** The library would hand a whole list over to the database at once. Between its parts, the screen answers. */
function storeInParts(persistence: Persistence): void {
  const documents = persistence.getRemoteDocumentCache();
  const { newChangeBuffer } = documents;
  documents.newChangeBuffer = (options) => {
    const buffer = newChangeBuffer.call(documents, options);
    const { applyChanges } = buffer;
    buffer.applyChanges = (transaction) => {
      const changes: [object, object][] = [];
      buffer.changes.forEach((key, document) => void changes.push([key, document]));
      return doInParts(changes, (part) => {
        buffer.changes = { forEach: (visit) => part.forEach((change) => void visit(...change)) };
        return applyChanges.call(buffer, transaction);
      });
    };
    return buffer;
  };
  const targets = persistence.getTargetCache();
  const { addMatchingKeys } = targets;
  targets.addMatchingKeys = (transaction, keys, targetId) => {
    const all: unknown[] = [];
    keys.forEach((key: unknown) => void all.push(key));
    return doInParts(all, (part) => addMatchingKeys.call(targets, transaction, part, targetId));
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
      storeInParts(components.persistence);
    };
    return components;
  };
  return cache;
}
