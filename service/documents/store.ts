import type { Database } from '../database';
import { indexedFields } from './indexedFields';
import { checkDocumentPath } from './path';
import { prepareQuery } from './query';
import { createDocumentTable, type DocumentTable, type IndexedFields } from './table';
import type { Change, DocumentStore, Fields, StoredDocument } from './types';

/** What the live documents ask besides the store's contract. */
export interface SearchableStore extends DocumentStore {
  /** When the latest change was made that listeners know of. */
  readonly changedAt: number;
  /** No document has changed from then on. It's earlier than `changedAt` after a start, which counts as a change. */
  readonly unchangedSince: number;
  readonly search: DocumentTable['search'];
  readonly scan: DocumentTable['scan'];
  readonly isNarrow: DocumentTable['isNarrow'];
}

/** What one transaction changes, all of it at one time. */
type Commit = { readonly time: number; readonly changes: Change[] };

const clock = `
  CREATE TABLE IF NOT EXISTS document_clock (row INTEGER PRIMARY KEY CHECK (row = 1), changed INTEGER NOT NULL);
`;

export function createDocumentStore(database: Database, indexes: IndexedFields = indexedFields): SearchableStore {
  database.exec(clock);
  // An empty database is one of today: clients take the year 1970 for no time at all.
  database.prepare('INSERT OR IGNORE INTO document_clock VALUES (1, ?)').run(Date.now());
  const table = createDocumentTable(database, indexes);
  const listeners = new Set<(changes: readonly Change[]) => void>();
  /** Committed, but not yet told to everybody. */
  const news: Commit[] = [];
  let latestTime = database.prepare<{ changed: number }>('SELECT changed FROM document_clock').get()?.changed ?? 0;
  const closedAt = latestTime;
  // Later than all that listeners have heard of an earlier process: they take an answer from before for an old one.
  latestTime = Math.max(Date.now(), latestTime + 1);
  database.prepare('UPDATE document_clock SET changed = ?').run(latestTime);
  const openedAt = latestTime;
  let changedAt = openedAt;
  let open: Commit | undefined;

  database.onRollback(() => {
    open = undefined;
  });
  database.onCommit(() => {
    if (!open) return;
    news.push(open);
    latestTime = open.time;
    open = undefined;
    if (news.length === 1) spreadNews();
  });

  /** A listener may write too: all learn of one commit before any learns of the next. */
  function spreadNews() {
    for (let commit = news[0]; commit; commit = news[0]) {
      changedAt = commit.time;
      for (const listener of listeners) {
        try {
          listener(commit.changes);
        } catch (error) {
          // The change stands, so its author must not be told that it failed.
          console.error('A listener to document changes failed', error);
        }
      }
      news.shift();
    }
  }

  /** The time grows even after the clock went back, so that whoever read up to one time misses nothing later. */
  function openCommit(): Commit {
    if (open) return open;
    const time = Math.max(Date.now(), latestTime + 1);
    database.prepare('UPDATE document_clock SET changed = ?').run(time);
    open = { time, changes: [] };
    return open;
  }

  function write(path: string, fieldsAfter: (before: StoredDocument | undefined) => Fields | undefined) {
    checkDocumentPath(path);
    return database.transaction(() => {
      const before = table.get(path);
      const fields = fieldsAfter(before);
      if (!before && !fields) return undefined;
      const { time, changes } = openCommit();
      const after = table.replace(path, before, fields, time);
      changes.push({ path, before, after });
      return after;
    });
  }

  return {
    get unchangedSince() {
      return changedAt === openedAt ? closedAt : changedAt;
    },
    get changedAt() {
      return changedAt;
    },
    get: table.get,
    search: table.search,
    scan: table.scan,
    searchWords: table.searchWords,
    indexMoreWords: () => database.transaction(table.indexMoreWords),
    isNarrow: table.isNarrow,
    find: (query) => table.search(prepareQuery(query)),
    set: (path, fields) => write(path, () => fields) as StoredDocument,
    update: (path, changes) =>
      write(path, (before) => {
        if (!before) throw new Error(`There is no document ${path} to update`);
        return { ...before.fields, ...changes } as Fields;
      }) as StoredDocument,
    delete: (path) => void write(path, () => undefined),
    onCommit(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}
