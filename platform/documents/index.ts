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
import type { DocumentDatabase, SnapshotListener } from './contract';
import { buildQuery } from './query';
import { getFirestore, sessionEnd } from './session';
import { toDocumentSnapshot, toQuerySnapshot } from './snapshots';
import { noteQuestion, untilOthersAreAnswered } from './turns';

export * from './contract';

/** Starts once the database is open, unless it was stopped before that, and ends with the user's sign-in. */
function watch<Snapshot>(
  { next, error: onError = console.error }: SnapshotListener<Snapshot>,
  start: (firestore: Firestore, listener: { next(snapshot: Snapshot): void; error(error: Error): void }) => Unsubscribe,
  isPatient = false,
) {
  let isStopped = false;
  let end = () => {};
  let answered = () => {};
  const stop = () => {
    isStopped = true;
    answered();
    end();
  };
  async function open(): Promise<void> {
    if (isPatient) await untilOthersAreAnswered();
    else answered = noteQuestion();
    const firestore = await getFirestore();
    if (isStopped) return;
    const unsubscribe = start(firestore, {
      next(snapshot) {
        answered();
        next(snapshot);
      },
      error(error) {
        answered();
        onError(error);
      },
    });
    const forget = sessionEnd.add(stop);
    end = () => {
      unsubscribe();
      forget();
    };
  }
  open().catch((error) => {
    answered();
    if (!isStopped) onError(error);
  });
  return stop;
}

async function read<Result>(work: (firestore: Firestore) => Promise<Result>): Promise<Result> {
  const answered = noteQuestion();
  try {
    return await work(await getFirestore());
  } finally {
    answered();
  }
}

/** The library would keep to itself that the back end has confirmed a document to be missing. */
const isConfirmation = (before: SourceDocument, after: SourceDocument) =>
  !after.exists() && before.metadata.fromCache && !after.metadata.fromCache;

export const documentDatabase: DocumentDatabase = {
  watchDocument: (path, listener) =>
    watch(listener, (firestore, { next, error }) => {
      let last: SourceDocument | undefined;
      return onSnapshot(
        doc(firestore, path),
        { includeMetadataChanges: true },
        (source) => {
          const isNews = !last || !snapshotEqual(last, source) || isConfirmation(last, source);
          last = source;
          if (isNews || listener.includeMetadataChanges) next(toDocumentSnapshot(source));
        },
        error,
      );
    }),
  watchQuery: (query, listener) =>
    watch(
      listener,
      (firestore, { next, error }) =>
        onSnapshot(
          buildQuery(firestore, query),
          { includeMetadataChanges: listener.includeMetadataChanges ?? false },
          (source) => next(toQuerySnapshot(source)),
          error,
        ),
      query.isPatient,
    ),
  readDocument: (path, source = 'default') =>
    read(async (firestore) => {
      const document = doc(firestore, path);
      return toDocumentSnapshot(await (source === 'cache' ? getDocFromCache(document) : getDoc(document)));
    }),
  readQuery: (request, source = 'default') =>
    read(async (firestore) => {
      const query = buildQuery(firestore, request);
      return toQuerySnapshot(await (source === 'cache' ? getDocsFromCache(query) : getDocs(query)));
    }),
};
