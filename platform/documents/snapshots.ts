import type { DocumentSnapshot as SourceDocument, QuerySnapshot as SourceQuery } from 'firebase/firestore';
import type { DocumentData, DocumentSnapshot, QuerySnapshot } from './contract';

/** What a snapshot was made from: a query that continues after it needs the original. */
const sources = new WeakMap<DocumentSnapshot, SourceDocument>();

export function toDocumentSnapshot(source: SourceDocument): DocumentSnapshot {
  const snapshot = {
    id: source.id,
    exists: source.exists(),
    data: () => source.data(),
    metadata: { fromCache: source.metadata.fromCache },
  };
  sources.set(snapshot, source);
  return snapshot;
}

export type DocumentCopy = { id: string; data: DocumentData };

/** What remains of a document in a copy. No query can continue after it. */
export const toCopy = (source: SourceDocument): DocumentCopy | undefined =>
  source.exists() ? { id: source.id, data: source.data() } : undefined;

export const fromCopy = ({ id, data }: DocumentCopy): DocumentSnapshot => ({
  id,
  exists: true,
  data: () => data,
  metadata: { fromCache: true },
});

export function toQuerySnapshot(source: SourceQuery): QuerySnapshot {
  const { size, metadata } = source;
  let docs: readonly DocumentSnapshot[] | undefined;
  return {
    /** Made when they are asked for: of many snapshots in a row, listeners read only the last. */
    get docs() {
      docs ??= source.docs.map(toDocumentSnapshot);
      return docs;
    },
    size,
    metadata: { fromCache: metadata.fromCache },
  };
}

export function getSource(snapshot: DocumentSnapshot): SourceDocument {
  const source = sources.get(snapshot);
  if (!source) throw new Error('A query can only continue after a snapshot that it was given.');
  return source;
}
