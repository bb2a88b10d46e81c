/** A stored value. Dates are the database's timestamps. */
export type Value =
  null | boolean | number | string | Date | Uint8Array | readonly Value[] | { readonly [key: string]: Value };
export type Fields = { readonly [key: string]: Value };

export type StoredDocument = {
  /** Collection and id, joined: "rooms/abc" or "pools/abc/poolPrivate/admin". */
  readonly path: string;
  readonly fields: Fields;
  readonly createTime: Date;
  /** Grows with every commit in the whole database, so that a listener can resume from it. */
  readonly updateTime: Date;
};

export type Change = { readonly path: string; readonly before?: StoredDocument; readonly after?: StoredDocument };

/** Segments of a field path, or the document's id. */
export type FieldPath = readonly string[] | 'id';

export type Filter =
  | { kind: 'all' | 'any'; filters: readonly Filter[] }
  | {
      kind: 'field';
      field: FieldPath;
      operator:
        | '=='
        | '!='
        | 'in'
        | 'not-in'
        | 'array-contains'
        | 'array-contains-any'
        | '<'
        | '<='
        | '>'
        | '>='
        | 'is-null'
        | 'is-nan';
      value: Value;
    };

export type Order = { field: FieldPath; descending: boolean };
/** `before`: the cursor lies just before the documents with these values, else just after them. */
export type Cursor = { values: readonly Value[]; before: boolean };

export type Query = {
  /** "rooms" or "pools/abc/poolPrivate". */
  collection: string;
  where?: Filter;
  orderBy?: readonly Order[];
  startAt?: Cursor;
  endAt?: Cursor;
  limit?: number;
};

/** Synchronous, so that a call reads and writes in one transaction. */
export interface DocumentStore {
  get(path: string): StoredDocument | undefined;
  find(query: Query): StoredDocument[];
  /**
   * The documents of a place in which all the words may stand, or longer ones that hold them: the latest first, read as
   * they are asked for. It is for the caller to look closely.
   */
  searchWords(place: string, words: readonly string[]): Iterable<StoredDocument>;
  /**
   * Lets some more documents be found by their words, of a file that is older than this search: the latest first. False
   * when none was left.
   */
  indexMoreWords(): boolean;
  /** Writes the whole document. */
  set(path: string, fields: Fields): StoredDocument;
  /** Replaces top-level fields of an existing document; a field given as undefined is removed. */
  update(path: string, changes: { readonly [key: string]: Value | undefined }): StoredDocument;
  delete(path: string): void;
  /** Called after each commit with its changes in order; never inside a transaction. */
  onCommit(listener: (changes: readonly Change[]) => void): () => void;
}

/** Who reads. Nobody who is not signed in has one. */
export type Reader = { readonly userId: string };

/** Decides what a signed-in person may read; the live documents ask it for every document. */
export interface ReadAccess {
  /** False for a collection that clients have no business with: listening to it is refused. */
  mayListen(collection: string): boolean;
  /** False for one of which everybody reads a part of their own: clients have to say which. */
  mayListenToAll(collection: string): boolean;
  mayRead(reader: Reader, document: StoredDocument): boolean;
  /** The document without what isn't for this reader; itself when that is nothing. */
  viewOf(reader: Reader, document: StoredDocument): StoredDocument;
  /** Changes when the reader is to see more or less of documents than before. */
  outlookOf(reader: Reader): string;
  /** People whose answers may differ after this change (a joined pool, a left room); "everyone" when it can't tell. */
  whoseAccessChanged(change: Change): readonly string[] | 'everyone';
}
