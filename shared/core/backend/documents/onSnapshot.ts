import { documentDatabase, type SnapshotListener } from 'platform/documents';
import { FIRESTORE_VERBOSE } from '../../runtime/buildSwitches';
import type { Identified } from '../normalisers/reading';
import type { RawCollections } from '../raw';
import {
  type CollectionDocument,
  type CollectionName,
  type CollectionQuery,
  type CollectionSnapshot,
  type DocumentReference,
  pathOf,
  withId,
} from './database';

function log(...values: unknown[]): void {
  if (FIRESTORE_VERBOSE) console.log(...values);
}

/** `label` names the subscription in logs. What fails inside `next` costs that snapshot only. */
function subscribe<Snapshot>(
  label: string,
  watch: (listener: SnapshotListener<Snapshot>) => () => void,
  next: (snapshot: Snapshot) => void,
  onError?: (error: Error) => void,
): () => void {
  log('subscribing to', label);
  const unsubscribe = watch({
    next(snapshot) {
      log(`snapshot received for ${label}`);
      try {
        next(snapshot);
      } catch (error) {
        console.error(`snapshot dropped for ${label}`, error);
      }
    },
    error(error) {
      console.warn(`snapshot error for ${label}`, error);
      onError?.(error);
    },
  });
  return () => {
    log('unsubscribing from', label);
    unsubscribe();
  };
}

/** With `includeMetadataChanges`, what was cached comes again when the network has confirmed it. */
export const onSnapshotDoc = <Name extends CollectionName>(
  label: string,
  reference: DocumentReference<Name>,
  next: (snapshot: CollectionDocument<Name>) => void,
  onError?: (error: Error) => void,
  includeMetadataChanges = false,
): (() => void) =>
  subscribe(
    label,
    (listener) => documentDatabase.watchDocument(pathOf(reference), { ...listener, includeMetadataChanges }),
    next,
    onError,
  );

export const onSnapshotQuery = <Name extends CollectionName>(
  label: string,
  query: CollectionQuery<Name>,
  next: (snapshot: CollectionSnapshot<Name>) => void,
  onError?: (error: Error) => void,
  includeMetadataChanges = false,
): (() => void) =>
  subscribe(
    label,
    (listener) => documentDatabase.watchQuery(query, { ...listener, includeMetadataChanges }),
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
