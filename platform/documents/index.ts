/*
 * Turns reads of documents and queries, once or lasting, into calls of the Firestore library and
 * its snapshots into those of the contract. Lasting ones go through `watch`, which waits for its
 * turn or takes one, may hand over a kept copy, opens the database and then listens until it is
 * stopped or the session ends. Single ones go through `read`, which takes a turn for as long as
 * its promise runs. The listeners share `hasAnswered`: once one of them has heard a snapshot, the
 * copies are no longer read.
 */
import {
  doc,
  type Firestore,
  getDoc,
  getDocFromCache,
  getDocs,
  getDocsFromCache,
  onSnapshot,
  type SnapshotMetadata,
  type DocumentSnapshot as SourceDocument,
  snapshotEqual,
  type Unsubscribe,
} from 'firebase/firestore';
import { firstScreen } from '../internal/firstScreen';
import type { DocumentDatabase, ReadSource, SnapshotListener } from './contract';
import { copies } from './copies';
import { buildQuery } from './query';
import { getFirestore, sessionEnd, untilBegun } from './session';
import { forgetQuestion, noteAnswer, noteWaiting } from './silence';
import { type DocumentCopy, fromCopy, toCopy, toDocumentSnapshot, toQuerySnapshot } from './snapshots';
import { noteQuestion, untilOthersAreAnswered } from './turns';

export * from './contract';

type SourceListener<Snapshot> = {
  /** Whatever the library has to say, also when it's no news to the listener. */
  hear(metadata: SnapshotMetadata): void;
  next(snapshot: Snapshot): void;
  error(error: Error): void;
};

/** From then on the library answers at once, and knows more than the copies do. */
let hasAnswered = false;

/** Starts once the database is open, unless it was stopped before that, and ends with the user's sign-in. */
function watch<Snapshot>(
  { next, error: onError = console.error }: SnapshotListener<Snapshot>,
  start: (firestore: Firestore, listener: SourceListener<Snapshot>) => Unsubscribe,
  { isPatient = false, readCopy }: { isPatient?: boolean; readCopy?: false | (() => Snapshot | undefined) } = {},
) {
  // Has no content. Its identity ties together what this subscription tells `noteWaiting`,
  // `noteAnswer` and `forgetQuestion`.
  const question = {};
  let isStopped = false;
  let end = () => {};
  let answered = () => {};
  // Works at any moment. Before the library listens, `end` does nothing and the flag makes `open`
  // give up after its next wait; later `end` unsubscribes.
  const stop = () => {
    isStopped = true;
    answered();
    forgetQuestion(question);
    end();
  };
  // Runs up to its first wait before `watch` returns, so an impatient question is noted at once.
  async function open(): Promise<void> {
    if (isPatient) await untilOthersAreAnswered();
    else answered = noteQuestion();
    // Looked at after the patient wait, in which another listener may have heard from the library.
    if (readCopy && !hasAnswered) {
      await untilBegun();
      if (isStopped) return;
      const copy = readCopy();
      // A kept query without documents is still an object here and counts as a copy. With nothing
      // kept, the first screen need not wait for one.
      if (copy) next(copy);
      else firstScreen.stopWaiting();
    }
    const firestore = await getFirestore();
    // If `stop` ran while the database was opening, it found an empty `end`, and nothing would
    // unsubscribe what starts below.
    if (isStopped) return;
    if (!isPatient) noteWaiting(question);
    const unsubscribe = start(firestore, {
      hear({ fromCache }) {
        hasAnswered = true;
        // A snapshot from the back end settles the question. A later one from the cache sets an
        // impatient question waiting again.
        if (!fromCache) noteAnswer(question);
        else if (!isPatient) noteWaiting(question);
      },
      next(snapshot) {
        // Gives up the turn before the listener runs, so that an error thrown there can't hold up
        // patient questions.
        answered();
        next(snapshot);
      },
      error(error) {
        answered();
        noteAnswer(question);
        onError(error);
      },
    });
    const forget = sessionEnd.add(stop);
    end = () => {
      unsubscribe();
      forget();
    };
  }
  // Also takes what `start` throws, such as for a query that can't be built. After a stop the
  // error is dropped, but the turn is given up all the same.
  open().catch((error) => {
    answered();
    if (!isStopped) onError(error);
  });
  return stop;
}

async function read<Result>(source: ReadSource, work: (firestore: Firestore) => Promise<Result>): Promise<Result> {
  const answered = noteQuestion();
  const question = {};
  try {
    const firestore = await getFirestore();
    // An answer from the cache doesn't depend on the back end, so nothing is noted as waiting for
    // it.
    if (source !== 'cache') noteWaiting(question);
    return await work(firestore);
  } finally {
    answered();
    noteAnswer(question);
  }
}

/** The library would keep to itself that the back end has confirmed a document to be missing. */
const isConfirmation = (before: SourceDocument, after: SourceDocument) =>
  !after.exists() && before.metadata.fromCache && !after.metadata.fromCache;

export const documentDatabase: DocumentDatabase = {
  watchDocument: (path, listener) =>
    watch(
      listener,
      (firestore, { hear, next, error }) => {
        let last: SourceDocument | undefined;
        return onSnapshot(
          doc(firestore, path),
          { includeMetadataChanges: true },
          (source) => {
            hear(source.metadata);
            // A document missing in the cache and then at the back end is passed on twice: first
            // because `last` is empty, then as a confirmation. A third equal snapshot is dropped.
            const isNews = !last || !snapshotEqual(last, source) || isConfirmation(last, source);
            last = source;
            if (isNews || listener.includeMetadataChanges) next(toDocumentSnapshot(source));
            // Kept even when it was no news, but only as the back end has confirmed it.
            if (listener.isForFirstScreen && !source.metadata.fromCache) copies.keep(path, toCopy(source));
          },
          error,
        );
      },
      {
        readCopy:
          listener.isForFirstScreen &&
          (() => {
            const copy = copies.read<DocumentCopy>(path);
            return copy && fromCopy(copy);
          }),
      },
    ),
  watchQuery: (query, listener) =>
    watch(
      listener,
      (firestore, { hear, next, error }) => {
        let isFirst = true;
        let isConfirmed = false;
        return onSnapshot(
          buildQuery(firestore, query),
          { includeMetadataChanges: true },
          (source) => {
            hear(source.metadata);
            const isConfirmation = Boolean(query.isPatient) && !isConfirmed && !source.metadata.fromCache;
            // An empty result has no changes, so `isFirst` lets it through. If a patient query is
            // empty in the cache and then at the back end, the confirmation is passed on too,
            // once.
            const isNews = isFirst || isConfirmation || source.docChanges().length > 0;
            isFirst = false;
            isConfirmed ||= !source.metadata.fromCache;
            if (isNews || listener.includeMetadataChanges) next(toQuerySnapshot(source));
            if (listener.isForFirstScreen && !source.metadata.fromCache) {
              // The text of the query is the key, and `readCopy` below must build it the same way.
              copies.keep(JSON.stringify(query), source.docs.map(toCopy));
            }
          },
          error,
        );
      },
      {
        isPatient: query.isPatient,
        readCopy:
          listener.isForFirstScreen &&
          (() => {
            const copy = copies.read<DocumentCopy[]>(JSON.stringify(query));
            return copy && { docs: copy.map(fromCopy), size: copy.length, metadata: { fromCache: true } };
          }),
      },
    ),
  readDocument: (path, source = 'default') =>
    read(source, async (firestore) => {
      const document = doc(firestore, path);
      // The library rejects when the cache doesn't have the document, whereas a query of the cache
      // gives an empty result.
      return toDocumentSnapshot(await (source === 'cache' ? getDocFromCache(document) : getDoc(document)));
    }),
  readQuery: (request, source = 'default') =>
    read(source, async (firestore) => {
      const query = buildQuery(firestore, request);
      return toQuerySnapshot(await (source === 'cache' ? getDocsFromCache(query) : getDocs(query)));
    }),
  untilOthersAreAnswered,
};
