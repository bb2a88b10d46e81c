import { openDatabaseAsync, type SQLiteDatabase } from 'expo-sqlite';
import { type DocumentSnapshot, type Firestore, loadBundle, type QuerySnapshot } from 'firebase/firestore';
import { createBundle, encodeDocument } from './bundle';

/**
 * What the phone keeps of the documents for a start without network. In a browser the library does that by itself. Here
 * it only has its memory, which is filled again as the database is opened: to whoever asks, it makes no difference.
 */

/** A start has to read them all. */
const mostDocuments = 5000;
const pauseMs = 1000;

/** By path. Nothing for what is gone. */
type Changes = Map<string, string | undefined>;

/** The access of whoever is signed in. Answers that an earlier one still gives belong to somebody else. */
let current: { firestore: Firestore; userId: string } | undefined;
let changes: Changes = new Map();
let timer: ReturnType<typeof setTimeout> | undefined;
let database: Promise<SQLiteDatabase> | undefined;
let last: Promise<unknown> = Promise.resolve();

async function open(): Promise<SQLiteDatabase> {
  const opened = await openDatabaseAsync('zelfor-documents.db');
  await opened.execAsync(`
    CREATE TABLE IF NOT EXISTS documents (
      path TEXT PRIMARY KEY NOT NULL, content TEXT NOT NULL, user_id TEXT NOT NULL, kept_at INTEGER NOT NULL
    )`);
  return opened;
}

function inTurn<Result>(work: (opened: SQLiteDatabase) => Promise<Result>): Promise<Result> {
  database ??= open();
  const opened = database;
  const result = last.then(async () => work(await opened));
  last = result.catch(() => {});
  return result;
}

/** All users of a phone share the file: whoever comes next finds it empty. Call it before `firestore` is first used. */
export async function restoreDocuments(firestore: Firestore, userId: string | undefined): Promise<void> {
  clearTimeout(timer);
  changes = new Map();
  current = undefined;
  if (!userId) return;
  const kept = await inTurn(async (opened) => {
    await opened.runAsync('DELETE FROM documents WHERE user_id <> ?', userId);
    const newest = 'SELECT path FROM documents ORDER BY kept_at DESC LIMIT ?';
    await opened.runAsync(`DELETE FROM documents WHERE path NOT IN (${newest})`, mostDocuments);
    return opened.getAllAsync<{ path: string; content: string }>('SELECT path, content FROM documents');
  });
  const root = `projects/${firestore.app.options.projectId}/databases/(default)`;
  if (kept.length > 0) await loadBundle(firestore, createBundle(root, kept));
  current = { firestore, userId };
}

async function store(userId: string, changed: Changes): Promise<void> {
  await inTurn((opened) =>
    opened.withExclusiveTransactionAsync(async (transaction) => {
      for (const [path, content] of changed) {
        if (content === undefined) await transaction.runAsync('DELETE FROM documents WHERE path = ?', path);
        else {
          const values = [path, content, userId, Date.now()];
          await transaction.runAsync('INSERT OR REPLACE INTO documents VALUES (?, ?, ?, ?)', values);
        }
      }
    }),
  );
}

function note({ ref }: DocumentSnapshot, data: object | undefined): void {
  if (current?.firestore !== ref.firestore) return;
  const { userId } = current;
  if (changes.size === 0) {
    timer = setTimeout(() => {
      const changed = changes;
      changes = new Map();
      store(userId, changed).catch((error) => console.error('Documents could not be kept.', error));
    }, pauseMs);
  }
  changes.set(ref.path, data && encodeDocument(data));
}

export function keepDocument(document: DocumentSnapshot): void {
  const isUnknown = !document.exists() && document.metadata.fromCache;
  if (!isUnknown) note(document, document.data());
}

/** What leaves a result is forgotten: better a row missing without network than a room that somebody has left. */
export function keepDocuments(result: QuerySnapshot): void {
  for (const { type, doc } of result.docChanges()) note(doc, type === 'removed' ? undefined : doc.data());
}
