import {
  doc,
  type Firestore,
  getDoc,
  getDocFromCache,
  getDocs,
  getDocsFromCache,
  onSnapshot,
  type DocumentSnapshot as SourceDocument,
  snapshotEqual,
  type Unsubscribe,
} from 'firebase/firestore';
import type { DocumentDatabase } from './contract';
import { buildQuery } from './query';
import { getFirestore, sessionEnd } from './session';
import { toDocumentSnapshot, toQuerySnapshot } from './snapshots';

export * from './contract';

/** Starts once the database is open, unless it was stopped before that, and ends with the user's sign-in. */
function watch(start: (firestore: Firestore) => Unsubscribe, onError: (error: Error) => void = console.error) {
  let isStopped = false;
  let end = () => {};
  const stop = () => {
    isStopped = true;
    end();
  };
  getFirestore()
    .then((firestore) => {
      if (isStopped) return;
      const unsubscribe = start(firestore);
      const forget = sessionEnd.add(stop);
      end = () => {
        unsubscribe();
        forget();
      };
    })
    .catch((error) => {
      if (!isStopped) onError(error);
    });
  return stop;
}

/** The library would keep to itself that the back end has confirmed a document to be missing. */
const isConfirmation = (before: SourceDocument, after: SourceDocument) =>
  !after.exists() && before.metadata.fromCache && !after.metadata.fromCache;

export const documentDatabase: DocumentDatabase = {
  watchDocument: (path, { next, error, includeMetadataChanges = false }) =>
    watch((firestore) => {
      let last: SourceDocument | undefined;
      return onSnapshot(
        doc(firestore, path),
        { includeMetadataChanges: true },
        (source) => {
          const isNews = !last || !snapshotEqual(last, source) || isConfirmation(last, source);
          last = source;
          if (isNews || includeMetadataChanges) next(toDocumentSnapshot(source));
        },
        error,
      );
    }, error),
  watchQuery: (query, { next, error, includeMetadataChanges = false }) =>
    watch(
      (firestore) =>
        onSnapshot(
          buildQuery(firestore, query),
          { includeMetadataChanges },
          (source) => next(toQuerySnapshot(source)),
          error,
        ),
      error,
    ),
  async readDocument(path, source = 'default') {
    const document = doc(await getFirestore(), path);
    return toDocumentSnapshot(await (source === 'cache' ? getDocFromCache(document) : getDoc(document)));
  },
  async readQuery(request, source = 'default') {
    const query = buildQuery(await getFirestore(), request);
    return toQuerySnapshot(await (source === 'cache' ? getDocsFromCache(query) : getDocs(query)));
  },
};
