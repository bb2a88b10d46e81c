import type { Database } from '../database';
import { indexedFields } from './indexedFields';
import { checkDocumentPath } from './path';
import { prepareQuery } from './query';
import { createDocumentTable, type DocumentTable, type IndexedFields } from './table';
import type { Change, DocumentStore, Fields, StoredDocument } from './types';

/** What the live documents ask besides the store's contract. */
export interface SearchableStore extends DocumentStore {
  /** When the latest change was made. */
  readonly changedAt: number;
  readonly search: DocumentTable['search'];
}

const clock = `
  CREATE TABLE IF NOT EXISTS document_clock (row INTEGER PRIMARY KEY CHECK (row = 1), changed INTEGER NOT NULL);
`;

export function createDocumentStore(database: Database, indexes: IndexedFields = indexedFields): SearchableStore {
  database.exec(clock);
  // An empty database is one of today: clients take the year 1970 for no time at all.
  database.prepare('INSERT OR IGNORE INTO document_clock VALUES (1, ?)').run(Date.now());
  const table = createDocumentTable(database, indexes);
  const listeners = new Set<(changes: readonly Change[]) => void>();
  const unannounced: (readonly Change[])[] = [];
  let changedAt = database.prepare<{ changed: number }>('SELECT changed FROM document_clock').get()?.changed ?? 0;
  /** What the open transaction changes, all of it at one time. */
  let open: { readonly time: number; readonly changes: Change[] } | undefined;

  database.onRollback(() => {
    open = undefined;
  });
  database.onCommit(() => {
    if (!open) return;
    const { time, changes } = open;
    open = undefined;
    changedAt = time;
    unannounced.push(changes);
    if (unannounced.length === 1) announceAll();
  });

  /** A listener may write too: all learn of one commit before any learns of the next. */
  function announceAll() {
    for (let changes = unannounced[0]; changes; changes = unannounced[0]) {
      for (const listener of listeners) {
        try {
          listener(changes);
        } catch (error) {
          // The change stands, so its author must not be told that it failed.
          console.error('A listener to document changes failed', error);
        }
      }
      unannounced.shift();
    }
  }

  /** The time grows even after the clock went back, so that whoever read up to one time misses nothing later. */
  function openChanges() {
    if (open) return open;
    const time = Math.max(Date.now(), changedAt + 1);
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
      const { time, changes } = openChanges();
      const after = table.replace(path, before, fields, time);
      changes.push({ path, before, after });
      return after;
    });
  }

  return {
    get changedAt() {
      return changedAt;
    },
    get: table.get,
    search: table.search,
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
