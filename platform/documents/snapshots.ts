import type { DocumentSnapshot as SourceDocument, QuerySnapshot as SourceQuery } from 'firebase/firestore';
import type { DocumentData, DocumentSnapshot, QuerySnapshot } from './contract';

/** What a snapshot was made from: a query that continues after it needs the original. */
const sources = new WeakMap<DocumentSnapshot, SourceDocument>();

/** What was read from the library's own documents. Each stays until another one takes its place. */
const contents = new WeakMap<object, DocumentData>();

/** Of a list of thousands, one changes at a time: to read them all anew would hold up whoever looks at it. */
function readData(source: SourceDocument): DocumentData | undefined {
  const { _document: document } = source as unknown as { _document: object | null };
  const known = document && contents.get(document);
  if (known) return known;
  const data = source.data();
  if (document && data) contents.set(document, data);
  return data;
}

export function toDocumentSnapshot(source: SourceDocument): DocumentSnapshot {
  const snapshot = {
    id: source.id,
    exists: source.exists(),
    data: () => readData(source),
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
