export type Operator = '==' | 'in' | 'array-contains' | 'array-contains-any' | '<' | '<=' | '>' | '>=';

/** A field path is a dotted text, a list of segments when a segment may hold odd characters, or the document's id. */
export type FieldPath = string | readonly string[] | typeof documentId;
export const documentId = Symbol('document id');

export type Filter =
  { field: FieldPath; operator: Operator; value: unknown } | { all: readonly Filter[] } | { any: readonly Filter[] };

export type Order = { field: FieldPath; direction: 'ascending' | 'descending' };

/** A place between documents: one value for each of the query's orders. */
export type Place = readonly unknown[];

export type DocumentQuery = {
  /** "rooms", or "pools/<id>/poolPrivate" for a subcollection. */
  collection: string;
  filters?: readonly Filter[];
  orders?: readonly Order[];
  startAfter?: DocumentSnapshot | Place;
  endBefore?: Place;
  limit?: number;
  /**
   * Lets others go first when it's watched. For lists that grow with the workspace, which no screen waits for. What the
   * device has of them may be a small part, so they also come when the back end has first confirmed them.
   */
  isPatient?: boolean;
};

export type DocumentData = Record<string, unknown>;

export type DocumentSnapshot = {
  readonly id: string;
  /** False from the cache may mean that nobody knows. */
  readonly exists: boolean;
  /**
   * Timestamps are objects with `toDate()`. Nothing when the document does not exist. As long as it stays as it is, each
   * snapshot of a watched query has the same object, which nobody may change.
   */
  data(): DocumentData | undefined;
  readonly metadata: { readonly fromCache: boolean };
};

export type QuerySnapshot = {
  readonly docs: readonly DocumentSnapshot[];
  readonly size: number;
  readonly metadata: { readonly fromCache: boolean };
};

export type ReadSource = 'default' | 'cache';

export type SnapshotListener<Snapshot> = {
  next(snapshot: Snapshot): void;
  error?(error: Error): void;
  /** Also report when only the metadata changed: a cached result confirmed by the network. */
  includeMetadataChanges?: boolean;
  /** Also answers from a copy, long before the database does. For the little that the first screen waits for. */
  isForFirstScreen?: boolean;
};

/** The live document database, as far as the client uses it: it only reads. */
export interface DocumentDatabase {
  /** `path` joins collection and document id: "rooms/<id>". */
  watchDocument(path: string, listener: SnapshotListener<DocumentSnapshot>): () => void;
  watchQuery(query: DocumentQuery, listener: SnapshotListener<QuerySnapshot>): () => void;
  readDocument(path: string, source?: ReadSource): Promise<DocumentSnapshot>;
  readQuery(query: DocumentQuery, source?: ReadSource): Promise<QuerySnapshot>;
  /** For what nobody has asked for. False when somebody still waits for an answer after a long time. */
  untilOthersAreAnswered(): Promise<boolean>;
}
