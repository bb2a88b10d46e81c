/*
 * Keeps documents as rows in SQLite, with one table of sorted binary keys leading to them: a key
 * for the id and further keys for each indexed combination of fields. A search gets key ranges
 * from `choosePlan`, reads them page by page and checks each document against the query itself,
 * since a range may hold more than the answer. `replace` changes row, keys, words and the cache of
 * large documents together, so it has to run inside a transaction. On creation the indexes are
 * brought in line with `indexedFields`, while older texts wait for repeated calls of
 * `indexMoreWords`.
 */
import type { Database } from '../database';
import { afterKey, type Key } from './order';
import { splitPath } from './path';
import { choosePlan, fieldIndex, type Index, idIndex, idKeyOf, keysOf, type Range } from './plan';
import { type PreparedQuery, sortDocuments } from './query';
import { searchedTexts } from './searchedTexts';
import type { DocumentStore, Fields, StoredDocument } from './types';
import { decodeFields, encodeFields } from './wireValue';
import { createWordIndex } from './wordIndex';

/** The documents as rows, and the sorted keys that lead to them. */
export interface DocumentTable {
  get(path: string): StoredDocument | undefined;
  /** Puts a document in the place of what `get` gave before; without fields it goes. */
  replace(
    path: string,
    before: StoredDocument | undefined,
    fields: Fields | undefined,
    time: number,
  ): StoredDocument | undefined;
  /** Whether an index leads to the documents, or the whole collection has to be read. */
  isNarrow(query: PreparedQuery): boolean;
  /**
   * Documents that `accept` turns down don't count towards the limit.
   */
  search(query: PreparedQuery, accept?: (document: StoredDocument) => boolean): StoredDocument[];
  /**
   * The same for a query without a limit, in parts, in any order, and one perhaps twice. Each part is read when it's asked
   * for: meanwhile the documents may change.
   */
  scan(query: PreparedQuery, accept: (document: StoredDocument) => boolean): Generator<readonly StoredDocument[]>;
  readonly searchWords: DocumentStore['searchWords'];
  readonly indexMoreWords: DocumentStore['indexMoreWords'];
}

/** For each collection, the field combinations that lead to its documents. */
export type IndexedFields = { readonly [collection: string]: readonly string[] };

/**
 * An index's number sets its keys apart from those of other indexes. `document_words_left` holds
 * the highest row number whose words may still be missing, and no row once that work is done.
 */
const schema = `
  CREATE TABLE IF NOT EXISTS documents (
    number INTEGER PRIMARY KEY,
    path TEXT NOT NULL,
    fields TEXT NOT NULL,
    created INTEGER NOT NULL,
    updated INTEGER NOT NULL
  );
  CREATE TABLE IF NOT EXISTS document_keys (key BLOB PRIMARY KEY, document INTEGER NOT NULL) WITHOUT ROWID;
  CREATE TABLE IF NOT EXISTS document_indexes (number INTEGER PRIMARY KEY, collection TEXT NOT NULL, fields TEXT NOT NULL);
  CREATE TABLE IF NOT EXISTS document_words_left (latest INTEGER NOT NULL);
`;

/**
 * `fields` is the JSON of the encoded fields; the times are in milliseconds.
 */
type Row = { path: string; fields: string; created: number; updated: number };

const toDocument = ({ path, fields, created, updated }: Row): StoredDocument => ({
  path,
  fields: decodeFields(JSON.parse(fields)),
  createTime: new Date(created),
  updateTime: new Date(updated),
});

/**
 * A key is a string with one character per byte. Latin-1 keeps the codes 0 to 255 as they are, so
 * strings and blobs sort alike.
 */
const toBlob = (key: Key) => Buffer.from(key, 'latin1');
const fromBlob = (blob: ArrayBuffer): Key => Buffer.from(blob).toString('latin1');

const largestPage = 500;
/** In characters. To read a room of thousands of members takes milliseconds, and each message asks for it a dozen times. */
const large = 20_000;
const mostLarge = 20;

/** In milliseconds: meanwhile nobody else is served. */
const longestIndexing = 10;

export function createDocumentTable(database: Database, indexedFields: IndexedFields): DocumentTable {
  database.exec(schema);
  const wordIndex = createWordIndex(database);
  const fieldIndexes = new Map<string, readonly Index[]>();
  // The id index is there for every collection, so a query without a fitting index can still be
  // answered.
  const indexesOf = (collection: string) => [idIndex(collection), ...(fieldIndexes.get(collection) ?? [])];

  /** Large documents that were read or written lately. */
  const recent = new Map<string, StoredDocument>();
  // `replace` remembers a document before its transaction is committed, so after a rollback the
  // cache may hold what was never stored.
  database.onRollback(() => recent.clear());

  // A Map keeps the order of insertion: deleting first moves the path to the end, and the first
  // key is the oldest. A document that is gone or has become small just leaves.
  function remember(path: string, document: StoredDocument | undefined, size = 0) {
    recent.delete(path);
    if (document && size >= large) recent.set(path, document);
    const [oldest] = recent.keys();
    // One call adds at most one document, so taking out one is enough: the 21st pushes out the
    // oldest.
    if (oldest !== undefined && recent.size > mostLarge) recent.delete(oldest);
  }

  const numberOf = (path: string) =>
    database
      .prepare<{ document: number }>('SELECT document FROM document_keys WHERE key = ?')
      .get(toBlob(idKeyOf(path)))?.document;

  // A plain insert fails on a key that exists, so a key leads to one document.
  const addKey = (key: Key, number: number) =>
    database.prepare('INSERT INTO document_keys VALUES (?, ?)').run(toBlob(key), number);
  const removeKey = (key: Key) => database.prepare('DELETE FROM document_keys WHERE key = ?').run(toBlob(key));

  // A known path keeps its row number and creation time, so the keys that stay still lead to it.
  // For a new path the caller must add the id key, or the row can't be found.
  function writeRow({ path, fields, created, updated }: Row): number {
    const number = numberOf(path);
    if (number !== undefined) {
      database.prepare('UPDATE documents SET fields = ?, updated = ? WHERE number = ?').run(fields, updated, number);
      return number;
    }
    const added = database
      .prepare<{ number: number }>(
        'INSERT INTO documents (path, fields, created, updated) VALUES (?, ?, ?, ?) RETURNING number',
      )
      .get(path, fields, created, updated);
    return (added as { number: number }).number;
  }

  /** In pages, so that a reader may stop early and ask other things meanwhile. */
  function* readPages(range: Range, isDescending: boolean, firstPage: number): Generator<readonly Row[]> {
    // `from` is part of the range and `to` isn't. CROSS JOIN makes SQLite walk the keys first and
    // look up a row for each, which keeps the order of the keys.
    const statement = database.prepare<Row & { key: ArrayBuffer }>(
      `SELECT key, documents.* FROM document_keys CROSS JOIN documents ON number = document
       WHERE key >= ? AND key < ? ORDER BY key ${isDescending ? 'DESC' : 'ASC'} LIMIT ?`,
    );
    let { from, to } = range;
    // The first page can be as small as the limit; if too few of its documents match, pages of 500
    // follow. Without a limit, infinity is cut to 500 here.
    for (let size = Math.min(firstPage, largestPage); ; size = largestPage) {
      const page = statement.all(toBlob(from), toBlob(to), size);
      yield page;
      const last = page.at(-1);
      // A page that isn't full is the last. Exactly 500 rows take a second, empty page to find the
      // end.
      if (!last || page.length < size) return;
      // Downwards, the last key serves as the new excluded end. Upwards, the start is included, so
      // it moves to the next possible key: the last one with a zero byte added.
      if (isDescending) to = fromBlob(last.key);
      else from = `${fromBlob(last.key)}\0`;
    }
  }

  function* read(range: Range, isDescending: boolean, firstPage: number): Generator<StoredDocument> {
    for (const page of readPages(range, isDescending, firstPage)) for (const row of page) yield toDocument(row);
  }

  // The row in `document_indexes` comes first, because its number is needed to make the keys.
  function buildIndex(collection: string, fields: string): Index {
    const { number } = database
      .prepare<{ number: number }>('INSERT INTO document_indexes (collection, fields) VALUES (?, ?) RETURNING number')
      .get(collection, fields) as { number: number };
    const index = fieldIndex(number, fields);
    const { prefix } = idIndex(collection);
    // Reads along the id keys, while the keys added meanwhile belong to the new index.
    for (const document of read({ from: prefix, to: afterKey(prefix) }, false, largestPage)) {
      for (const key of keysOf(index, document)) addKey(key, numberOf(document.path) as number);
    }
    return index;
  }

  // All keys of an index share its prefix, so one range removes them; the documents stay.
  function dropIndex(number: number, fields: string) {
    const { prefix } = fieldIndex(number, fields);
    database
      .prepare('DELETE FROM document_keys WHERE key >= ? AND key < ?')
      .run(toBlob(prefix), toBlob(afterKey(prefix)));
    database.prepare('DELETE FROM document_indexes WHERE number = ?').run(number);
  }

  /** The file may come from a time when other fields were indexed. */
  function updateIndexes() {
    const stored = database
      .prepare<{ number: number; collection: string; fields: string }>('SELECT * FROM document_indexes')
      .all();
    for (const { number, collection, fields } of stored) {
      // A collection that is no longer named gives undefined here, so its indexes go as well.
      if (!indexedFields[collection]?.includes(fields)) dropIndex(number, fields);
    }
    for (const [collection, definitions] of Object.entries(indexedFields)) {
      const indexes = definitions.map((fields) => {
        // The list was read before the drops, but a dropped index can't turn up: its fields aren't
        // among the definitions.
        const known = stored.find((index) => index.collection === collection && index.fields === fields);
        return known ? fieldIndex(known.number, fields) : buildIndex(collection, fields);
      });
      fieldIndexes.set(collection, indexes);
    }
  }

  function indexWords(number: number, before: StoredDocument | undefined, after: StoredDocument | undefined) {
    // One of the two must be there; the store doesn't call `replace` to delete what doesn't exist.
    const { path } = (after ?? before) as StoredDocument;
    const findBy = searchedTexts[splitPath(path).collection];
    if (findBy) wordIndex.replace(number, before && findBy(before.fields), after && findBy(after.fields));
  }

  /** The file may come from a time when nothing was found by its words. Nobody waits until all of them are indexed. */
  function startWordIndex() {
    // If the index was there already, the mark stays, and unfinished work goes on where it
    // stopped.
    if (!wordIndex.create()) return;
    // Without documents nothing is inserted, which means that no work is left.
    database.exec(`DELETE FROM document_words_left;
      INSERT INTO document_words_left SELECT number FROM documents ORDER BY number DESC LIMIT 1`);
  }

  const table: DocumentTable = {
    get(path) {
      // Callers share this object until it leaves the cache, so none may change it.
      const known = recent.get(path);
      if (known) return known;
      const row = database
        .prepare<Row>('SELECT documents.* FROM document_keys CROSS JOIN documents ON number = document WHERE key = ?')
        .get(toBlob(idKeyOf(path)));
      const document = row && toDocument(row);
      remember(path, document, row?.fields.length);
      return document;
    },

    // `before` must be what is stored now: its keys are worked out anew to learn which to remove,
    // and a wrong one would leave keys behind.
    replace(path, before, fields, time) {
      const indexes = indexesOf(splitPath(path).collection);
      const allKeysOf = (document: StoredDocument | undefined) =>
        new Set(document && indexes.flatMap((index) => keysOf(index, document)));
      const row = fields && {
        path,
        fields: JSON.stringify(encodeFields(fields)),
        created: before?.createTime.getTime() ?? time,
        updated: time,
      };
      // Decoded from the encoded text, so the caller gets what a later read would give, not its
      // own object back.
      const after = row && toDocument(row);
      // Only the difference is written. With an index on `roomId at`, a new text in the same room
      // at the same time touches no key.
      const [oldKeys, keys] = [allKeysOf(before), allKeysOf(after)];
      // For a deletion the number is looked up now, as the id key that leads to it is removed
      // below.
      const number = row ? writeRow(row) : (numberOf(path) as number);
      if (row) {
        for (const key of keys) if (!oldKeys.has(key)) addKey(key, number);
      } else {
        database.prepare('DELETE FROM documents WHERE number = ?').run(number);
      }
      indexWords(number, before, after);
      for (const key of oldKeys) if (!keys.has(key)) removeKey(key);
      remember(path, after, row?.fields.length);
      return after;
    },

    isNarrow: (query) => choosePlan(query, indexesOf(query.collection)).isNarrow,

    search(query, accept = () => true) {
      const { ranges, isSorted, isDescending } = choosePlan(query, indexesOf(query.collection));
      const limit = query.limit ?? Number.POSITIVE_INFINITY;
      // By path, so a document reached through two ranges is kept once.
      const found = new Map<string, StoredDocument>();
      for (const range of ranges) {
        // In sorted ranges the first 3 of the answer are among the first 3 matches of each range,
        // so reading can stop there. Unsorted, a later document may belong in front, so all are
        // read.
        let wanted = isSorted ? limit : Number.POSITIVE_INFINITY;
        for (const document of read(range, isDescending, wanted)) {
          if (!query.matches(document) || !accept(document)) continue;
          found.set(document.path, document);
          wanted--;
          if (wanted === 0) break;
        }
      }
      const documents = [...found.values()];
      // One sorted range is in order already. Two with a limit of 3 may give 6 documents, which
      // are sorted together and cut to 3.
      return isSorted && ranges.length === 1 ? documents : sortDocuments(query, documents).slice(0, limit);
    },

    *scan(query, accept) {
      const { ranges, isDescending } = choosePlan(query, indexesOf(query.collection));
      for (const range of ranges) {
        for (const page of readPages(range, isDescending, largestPage)) {
          // A part may be empty when nothing on its page passes; that isn't the end.
          yield page.map(toDocument).filter((document) => query.matches(document) && accept(document));
        }
      }
    },

    *searchWords(place, words) {
      const statement = database.prepare<Row>('SELECT * FROM documents WHERE number = ?');
      // Rows are fetched as the caller asks for them. The cast relies on `replace` taking a
      // deleted document out of the word index.
      for (const number of wordIndex.find(place, words)) yield toDocument(statement.get(number) as Row);
    },

    // True means that work may be left, so the caller calls again until it gets false.
    indexMoreWords() {
      const left = database.prepare<{ latest: number }>('SELECT latest FROM document_words_left').get();
      if (!left) return false;
      // The highest number up to the mark steps over gaps: with 3 deleted, a mark of 3 leads to 2.
      const next = database.prepare<Row & { number: number }>(
        'SELECT * FROM documents WHERE number <= ? ORDER BY number DESC LIMIT 1',
      );
      const end = performance.now() + longestIndexing;
      let { latest } = left;
      // The time is checked after the work, so a call gets at least one document further however
      // slow it is.
      do {
        const row = next.get(latest);
        if (!row) {
          database.exec('DELETE FROM document_words_left');
          return false;
        }
        const findBy = searchedTexts[splitPath(row.path).collection];
        // The row is read now, so a document changed while it waited goes in with its present
        // text.
        if (findBy) wordIndex.put(row.number, findBy(toDocument(row).fields));
        latest = row.number - 1;
      } while (performance.now() < end);
      // Stored, so that indexing goes on from here after a restart.
      database.prepare('UPDATE document_words_left SET latest = ?').run(latest);
      return true;
    },
  };
  // In one transaction, so that a failure halfway leaves no index listed with a part of its keys.
  database.transaction(() => {
    updateIndexes();
    startWordIndex();
  });
  return table;
}
