import { weakMapMemoize } from '@reduxjs/toolkit';
import {
  type DocumentQuery,
  type DocumentSnapshot,
  documentDatabase,
  documentId,
  type Filter,
  type QuerySnapshot,
  type ReadSource,
  type SnapshotListener,
} from 'platform/documents';
import { NetworkError } from '../errors';
import type { Identified } from '../normalisers/reading';
import type { RawCollections } from '../raw';

export type CollectionName = keyof RawCollections;

/** The name of the collection says what its documents hold. */
export type CollectionQuery<Name extends CollectionName> = Omit<DocumentQuery, 'collection'> & { collection: Name };

export type DocumentReference<Name extends CollectionName> = { collection: Name; id: string };

/** The first screen may wait for what is watched. */
export type Watched<Source> = Source & Pick<SnapshotListener<unknown>, 'isForFirstScreen'>;

export type CollectionDocument<Name extends CollectionName> = Omit<DocumentSnapshot, 'data'> & {
  data(): RawCollections[Name] | undefined;
};

export type CollectionSnapshot<Name extends CollectionName> = Omit<QuerySnapshot, 'docs'> & {
  readonly docs: readonly CollectionDocument<Name>[];
};

/** A collection is also the query for all its documents. */
export const getFirestoreCollection = <Name extends CollectionName>(collection: Name): CollectionQuery<Name> => ({
  collection,
});

/** Passes documents that hold just these values. */
export const equalTo = (values: object): Filter[] =>
  Object.entries(values).map(([field, value]) => ({ field, operator: '==', value }));

/** The documents that hold just these values, and pass the other filters. */
export const where = <Name extends CollectionName>(
  collection: Name,
  equal: Partial<RawCollections[Name]>,
  ...others: Filter[]
): CollectionQuery<Name> => ({
  collection,
  filters: [...equalTo(equal), ...others],
});

export const pathOf = ({ collection, id }: DocumentReference<CollectionName>) => `${collection}/${id}`;

/** Fails where nobody can tell whether there is such a document. */
export const readDocument = <Name extends CollectionName>(reference: DocumentReference<Name>, source?: ReadSource) =>
  documentDatabase.readDocument(pathOf(reference), source) as Promise<CollectionDocument<Name>>;

/** For whoever has to know what the back end has now. */
export const onlyFromCache = (path: CollectionName) =>
  new NetworkError('Only the cache has answered', { path, elapsedDurationMs: 0, cause: undefined });

export const readQuery = <Name extends CollectionName>(query: CollectionQuery<Name>, source?: ReadSource) =>
  documentDatabase.readQuery(query, source) as Promise<CollectionSnapshot<Name>>;

/**
 * The documents with these ids, at most ten, that pass the filters. Those that the device hasn't kept may exist, so that
 * without network this waits for it. The end of the sign-in ends the waiting, too, without an answer.
 */
export const readByIds = <Name extends CollectionName>(
  collection: Name,
  ids: readonly string[],
  ...filters: Filter[]
) =>
  new Promise<CollectionSnapshot<Name>>((resolve, reject) => {
    const query = { collection, filters: [...filters, { field: documentId, operator: 'in', value: ids } as const] };
    const stop = documentDatabase.watchQuery(query, {
      next(snapshot) {
        if (snapshot.metadata.fromCache && snapshot.size < ids.length) return;
        stop();
        resolve(snapshot as CollectionSnapshot<Name>);
      },
      error: reject,
      includeMetadataChanges: true,
    });
  });

/** The same object until the document changes, so that nothing has to be made of it twice. */
const identify = weakMapMemoize(<Raw extends object>(data: Raw, id: string): Identified<Raw> => ({ ...data, id }));

/** Nothing when the document does not exist. */
export function withId<Name extends CollectionName>(
  document: CollectionDocument<Name>,
): Identified<RawCollections[Name]> | undefined {
  const data = document.data();
  return data && identify(data, document.id);
}

/** For entities that are made later, together with what the store knows. */
export const withIds = <Name extends CollectionName>(documents: readonly CollectionDocument<Name>[]) =>
  documents.flatMap((document) => withId(document) ?? []);
