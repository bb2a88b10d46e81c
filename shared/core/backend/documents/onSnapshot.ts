import { type DocumentSnapshot, documentDatabase, type SnapshotListener } from 'platform/documents';
import { FIRESTORE_VERBOSE } from '../../runtime/buildSwitches';
import { isNative } from '../../runtime/isNative';
import type { Identified } from '../normalisers/reading';
import type { RawCollections } from '../raw';
import {
  type CollectionDocument,
  type CollectionName,
  type CollectionQuery,
  type CollectionSnapshot,
  type DocumentReference,
  pathOf,
  readDocument,
  type Watched,
  withId,
} from './database';

function log(...values: unknown[]): void {
  if (FIRESTORE_VERBOSE) console.log(...values);
}

const FIRST_PAUSE_MS = 1000;
const LONGEST_PAUSE_MS = 60_000;

/**
 * `label` names the subscription in logs. What fails inside `next` costs that snapshot only, and what can't be read is
 * asked for again: tomorrow the user may be let in.
 */
function subscribe<Snapshot>(
  label: string,
  watch: (listener: SnapshotListener<Snapshot>) => () => void,
  next: (snapshot: Snapshot) => void,
  onError?: (error: Error) => void,
): () => void {
  log('subscribing to', label);
  let pauseMs = FIRST_PAUSE_MS;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let unsubscribe = () => {};
  const ask = () => {
    unsubscribe = watch({
      next(snapshot) {
        log(`snapshot received for ${label}`);
        pauseMs = FIRST_PAUSE_MS;
        try {
          next(snapshot);
        } catch (error) {
          console.error(`snapshot dropped for ${label}`, error);
        }
      },
      error(error) {
        console.warn(`snapshot error for ${label}`, error);
        timer = setTimeout(ask, pauseMs);
        pauseMs = Math.min(2 * pauseMs, LONGEST_PAUSE_MS);
        onError?.(error);
      },
    });
  };
  ask();
  return () => {
    log('unsubscribing from', label);
    clearTimeout(timer);
    unsubscribe();
  };
}

/**
 * With `includeMetadataChanges`, what was cached comes again when the network has confirmed it. A document is reported
 * missing only if it is: without network, one that the device hasn't kept looks the same, and nothing is said of it.
 */
export function onSnapshotDoc<Name extends CollectionName>(
  label: string,
  reference: Watched<DocumentReference<Name>>,
  next: (snapshot: CollectionDocument<Name>) => void,
  onError?: (error: Error) => void,
  includeMetadataChanges = false,
): () => void {
  let latest: DocumentSnapshot | undefined;
  const unsubscribe = subscribe(
    label,
    (listener) =>
      documentDatabase.watchDocument(pathOf(reference), {
        ...listener,
        next(document) {
          latest = document;
          // A page has to hear of it: behind a firewall it never hears more.
          if (document.exists || !document.metadata.fromCache || !isNative()) return listener.next(document);
          // The cache remembers documents that the back end has reported missing, and fails for others.
          readDocument(reference, 'cache').then(
            () => latest === document && listener.next(document),
            () => log(`nothing is known for ${label}`),
          );
        },
        includeMetadataChanges,
        isForFirstScreen: reference.isForFirstScreen,
      }),
    next as (document: DocumentSnapshot) => void,
    onError,
  );
  return () => {
    latest = undefined;
    unsubscribe();
  };
}

export const onSnapshotQuery = <Name extends CollectionName>(
  label: string,
  { isForFirstScreen, ...query }: Watched<CollectionQuery<Name>>,
  next: (snapshot: CollectionSnapshot<Name>) => void,
  onError?: (error: Error) => void,
  includeMetadataChanges = false,
): (() => void) =>
  subscribe(
    label,
    (listener) => documentDatabase.watchQuery(query, { ...listener, includeMetadataChanges, isForFirstScreen }),
    next,
    onError,
  );

/** For a listener that has no use for a document that does not exist. */
export const whenExists =
  <Name extends CollectionName>(next: (data: Identified<RawCollections[Name]>) => void) =>
  (document: CollectionDocument<Name>): void => {
    const data = withId(document);
    if (data) next(data);
  };
